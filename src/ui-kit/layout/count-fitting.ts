/** How many items of these widths fit in a row. If not all do, the row also needs space for the ellipsis. */
export function countFitting(widths: readonly number[], room: number, ellipsisWidth: number): number {
  let end = 0;
  const ends = widths.map((width) => (end += width));
  return end <= room ? widths.length : ends.filter((itsEnd) => itsEnd + ellipsisWidth <= room).length;
}
