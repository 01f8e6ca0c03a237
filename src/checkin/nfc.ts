/** Writes a card's id as card readers do, as a hexadecimal number. Some phones give its bytes as negative numbers. */
export const cardOf = (bytes: number[]) => bytes.map((byte) => (byte & 255).toString(16).padStart(2, '0')).join('')
