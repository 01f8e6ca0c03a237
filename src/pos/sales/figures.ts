/** A figure against that of the period before. */
export function trendOf(value: number, former: number) {
  const difference = value - former
  return {
    isUp: difference >= 0,
    difference: difference.toFixed(2),
    percent: `${difference >= 0 ? '+' : ''}${value && former ? Math.round((difference / Math.abs(former)) * 100) : 0}%`,
  }
}

export const averageOf = (value: number, count: number) => (count ? (value / count).toFixed(2) : '0')
