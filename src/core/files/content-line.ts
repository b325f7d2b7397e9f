const MAX_OCTETS = 75;

/** A line of a calendar file or a vCard. Its value has one or more parts; long lines continue on the next, after a space. */
export function contentLine(name: string, ...parts: readonly string[]): string {
  const value = parts.map((part) => part.replace(/[\\;,]/g, '\\$&').replace(/\r\n?|\n/g, '\\n')).join(';');
  const encoder = new TextEncoder();
  let [line, octets] = ['', 0];
  for (const character of `${name}:${value}`) {
    const { length } = encoder.encode(character);
    if (octets + length > MAX_OCTETS) [line, octets] = [`${line}\r\n `, 1];
    line += character;
    octets += length;
  }
  return `${line}\r\n`;
}
