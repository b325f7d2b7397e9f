/**
 * How many things of these widths have room in a row. Unless all have, the row also holds the ellipsis behind which the
 * others go.
 */
export function countFitting(widths: readonly number[], room: number, ellipsisWidth: number): number {
  let end = 0;
  const ends = widths.map((width) => (end += width));
  return end <= room ? widths.length : ends.filter((itsEnd) => itsEnd + ellipsisWidth <= room).length;
}
