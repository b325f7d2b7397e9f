/** Breaks a text into lines between its words. Only a word that is longer than a line is broken itself. */
export function wrapText(text: string, maxLength: number): string {
  const pieces = text.split(/\s+/).flatMap((word) => word.match(new RegExp(`.{1,${maxLength}}`, 'gu')) ?? []);
  return pieces.reduce((lines, piece) => {
    const line = lines.slice(lines.lastIndexOf('\n') + 1);
    return !lines ? piece : lines + (line.length + 1 + piece.length > maxLength ? '\n' : ' ') + piece;
  }, '');
}
