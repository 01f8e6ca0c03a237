/** A card's id as readers write it, from its bytes, which some phones give with a sign. */
export const cardOf = (bytes: number[]) => bytes.map((byte) => (byte & 255).toString(16).padStart(2, '0')).join('')
