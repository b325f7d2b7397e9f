/** From so many rows on, a jump to the last page takes the backend too long. */
const LARGE = 10_000;

/** The indexes of the pages that a pager offers, at most seven; undefined is a gap. */
export function offeredPages(current: number, pageSize: number, total: number): readonly (number | undefined)[] {
  const last = Math.max(Math.ceil(total / pageSize) - 1, 0);
  const first = Math.max(Math.min(current - 1, last - 3), 0);
  const middle = [0, 1, 2, 3].map((i) => first + i).filter((page) => page <= last);
  const before = first > 1 ? [0, undefined] : first === 1 ? [0] : [];
  const end = middle.at(-1)!;
  if (end === last) return [...before, ...middle];
  const after = total >= LARGE ? [undefined] : end === last - 1 ? [last] : [undefined, last];
  return [...before, ...middle, ...after];
}
