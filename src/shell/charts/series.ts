/** What series mean on every chart. */
export const RED = '#E0013F'
export const BLUE = '#2196F3'
export const GREEN = '#4CAF50'

/** A chart as large as the element around it. */
export const fills = { responsive: true, maintainAspectRatio: false }

export const sumOf = (numbers: number[]) => numbers.reduce((total, number) => total + number, 0)

/** A share in whole percent; of nothing it is 0. */
export const percentOf = (part: number, whole: number) => (whole ? Math.round((part / whole) * 100) : 0)
