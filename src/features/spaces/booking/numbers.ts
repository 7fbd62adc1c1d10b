/** Null where nothing is typed, NaN for what isn't a number of that kind. */
type Typed = number | null;

export const parseCount = (typed: string) => parse(typed.trim(), /^\d+$/);

/** With a comma or a point before at most two decimals. */
export const parseAmount = (typed: string) => parse(typed.trim().replace(',', '.'), /^\d+(\.\d{1,2})?$/);

function parse(text: string, shape: RegExp): Typed {
  if (!text) return null;
  return shape.test(text) ? Number(text) : NaN;
}
