/** A month, "YYYY-MM", as it is shown: "12/2026". */
export const monthText = (month: string) => `${month.slice(5)}/${month.slice(0, 4)}`
