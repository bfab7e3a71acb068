/** -1 when the first version is lower, 1 when it is higher, 0 when both are equal. */
export function compareVersions(first: string | number = '0', second: string | number = '0') {
  const [a, b] = [first, second].map((version) => String(version).split('.').map(Number)) as [number[], number[]]
  for (let index = 0; index < Math.max(a.length, b.length); index++) {
    const difference = (a[index] ?? 0) - (b[index] ?? 0)
    if (difference) return difference < 0 ? -1 : 1
  }
  return 0
}
