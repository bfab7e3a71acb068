/** Adds as money is counted: 0.1 and 0.2 make 0.3. */
export const addAmounts = (amounts: (string | number | null | undefined)[]) =>
  amounts.reduce<number>((cents, amount) => cents + Math.round((Number(amount) || 0) * 100), 0) / 100
