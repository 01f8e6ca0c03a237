/** A port of the browser's Web Serial API, which TypeScript's own types lack. */
export interface SerialPort {
  open(options: { baudRate: number }): Promise<void>
  close(): Promise<void>
  forget(): Promise<void>
  getInfo(): { usbProductId?: number; usbVendorId?: number }
  writable: WritableStream<Uint8Array> | null
}
interface Serial {
  getPorts(): Promise<SerialPort[]>
  requestPort(): Promise<SerialPort>
}

export const serial = () => (navigator as { serial?: Serial }).serial

async function send(port: SerialPort, bytes: number[]) {
  const writer = port.writable!.getWriter()
  try {
    await writer.write(new Uint8Array(bytes))
    await writer.close()
  } finally {
    writer.releaseLock() // a port can't be closed while a writer holds it
  }
}

/** A drawer springs open when it receives a byte. If that fails, no error is shown, since the sale itself went well. */
export async function openDrawer(port: SerialPort) {
  try {
    await port.open({ baudRate: 9600 })
    await send(port, [1]).finally(() => port.close())
  } catch {
    // staff can open the drawer with its key
  }
}
