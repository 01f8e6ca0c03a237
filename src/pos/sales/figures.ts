/** How a figure has changed since the period before. */
export function trendOf(value: number, former: number) {
  const difference = value - former
  return {
    isUp: difference >= 0,
    difference,
    percent: `${difference >= 0 ? '+' : ''}${value && former ? Math.round((difference / Math.abs(former)) * 100) : 0}%`,
  }
}

export const averageOf = (value: number, count: number) => (count ? value / count : 0)
