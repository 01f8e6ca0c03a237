const ALPHABET = 'ABCDEFGHIJKLMNOPQRSTUVWXYZ234567'
const PERIOD = 30

function bytesOf(base32: string) {
  const bits = [...base32.toUpperCase().replace(/=+$/, '')]
    .map((letter) => ALPHABET.indexOf(letter).toString(2).padStart(5, '0'))
    .join('')
  return Uint8Array.from(bits.match(/.{8}/g) ?? [], (byte) => Number.parseInt(byte, 2))
}

/** The one-time password of a moment (RFC 6238), six digits long. `seconds` count from 1970. */
export async function totp(secret: string, seconds: number): Promise<string> {
  const counter = new DataView(new ArrayBuffer(8))
  counter.setBigUint64(0, BigInt(Math.floor(seconds / PERIOD)))
  const algorithm = { name: 'HMAC', hash: 'SHA-1' }
  const key = await crypto.subtle.importKey('raw', bytesOf(secret), algorithm, false, ['sign'])
  const hash = new DataView(await crypto.subtle.sign('HMAC', key, counter))
  const code = hash.getUint32(hash.getUint8(19) & 15) & 0x7fffffff
  return String(code % 1_000_000).padStart(6, '0')
}
