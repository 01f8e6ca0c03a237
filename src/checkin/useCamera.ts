import { onBeforeUnmount, ref, shallowRef } from 'vue'
import { storage } from '@/platform/storage'

const CHOSEN = 'preferredCameraScanner'

/** The chosen camera, or another one if it is gone or in use. Browsers don't follow a mere wish for one ("ideal"). */
async function cameraOf(id: string | undefined) {
  const open = (video: MediaTrackConstraints | true) => navigator.mediaDevices.getUserMedia({ video })
  if (!id) return open(true)
  return open({ deviceId: { exact: id } }).catch((error: DOMException) => {
    if (error.name === 'NotAllowedError') throw error // asking again would only annoy
    return open(true)
  })
}

/** One of the device's cameras. The one that a person chose is used again the next time. */
export function useCamera() {
  const cameras = shallowRef<MediaDeviceInfo[]>([])
  const current = ref(storage.get<string>(CHOSEN))
  const stream = shallowRef<MediaStream>()
  const failed = ref(false)
  let newest = 0

  const stop = (opened = stream.value) => opened?.getTracks().forEach((track) => track.stop())

  async function open() {
    const request = ++newest
    stop()
    stream.value = undefined
    failed.value = false
    try {
      const opened = await cameraOf(current.value)
      if (request !== newest) return stop(opened)
      stream.value = opened
      current.value = opened.getVideoTracks()[0]?.getSettings().deviceId
      const devices = await navigator.mediaDevices.enumerateDevices() // they have no names until a camera is on
      cameras.value = devices.filter(({ kind }) => kind === 'videoinput')
    } catch {
      if (request === newest) failed.value = true
    }
  }

  open()
  onBeforeUnmount(() => {
    newest++ // a camera that opens after this is turned off at once
    stop()
  })

  return {
    cameras,
    current,
    stream,
    failed,
    open,
    choose(id: string) {
      current.value = storage.set(CHOSEN, id)
      open()
    },
  }
}
