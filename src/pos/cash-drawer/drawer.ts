/** A serial port as browsers have it that let pages use them; the types of the standard library lack it. */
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
    writer.releaseLock() // or the port couldn't be closed
  }
}

/** A drawer springs open when it receives a byte. One that can't be reached stays shut: the sale has gone well. */
export async function openDrawer(port: SerialPort) {
  try {
    await port.open({ baudRate: 9600 })
    await send(port, [1]).finally(() => port.close())
  } catch {
    // somebody opens it by its key
  }
}
