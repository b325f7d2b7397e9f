import { redact } from './redact';

/** Maps each console method to its log level, as a bare name of `LogLevel`. */
const levels = { debug: 'DEBUG', info: 'INFO', log: 'DEFAULT', warn: 'WARN', error: 'ERROR' } as const;
type Method = keyof typeof levels;

export interface ConsoleLine {
  readonly level: (typeof levels)[Method];
  readonly date: Date;
  readonly message: string;
}

export interface ConsoleLogStore {
  /** The lines captured since the last `clear()`, oldest first. */
  list(): readonly ConsoleLine[];
  clear(): void;
  /** Hands every new line to the callback. */
  onLine(callback: (line: ConsoleLine) => void): void;
}

declare global {
  /** Captures the console from before the application starts. */
  var consoleLogStore: ConsoleLogStore | undefined;
}

const maxLines = 1_000;
const maxLength = 4_000;
const maxValues = 19;

/** Patches the console to write each line as one string without secrets, and to keep it in the returned store. */
export function captureConsole(target: Pick<Console, Method>): ConsoleLogStore {
  let lines: ConsoleLine[] = [];
  const callbacks: ((line: ConsoleLine) => void)[] = [];

  for (const method of Object.keys(levels) as Method[]) {
    const write = target[method].bind(target);
    target[method] = (...values: unknown[]) => {
      const message = redact(values.map(toText).join(' '));
      write(message);
      const line = { level: levels[method], date: new Date(), message: message.slice(0, maxLength) };
      lines = [...lines.slice(1 - maxLines), line];
      callbacks.forEach((callback) => callback(line));
    };
  }
  return {
    list: () => lines,
    clear: () => void (lines = []),
    onLine: (callback) => void callbacks.push(callback),
  };
}

/** Objects as JSON, without repetitions, and cut after the first values: a line needs kinds and ids, no whole entities. */
function toText(value: unknown): string {
  const seen = new Set<unknown>();
  let count = 0;
  const visit = (_: string, part: unknown): unknown => {
    if (++count > maxValues) return undefined;
    const plain = toPlain(part);
    if (typeof plain !== 'object' || plain === null) return plain;
    if (seen.has(plain)) return '[Circular]';
    seen.add(plain);
    return plain;
  };
  try {
    const plain = toPlain(value);
    if (typeof plain !== 'object') return String(plain);
    const json = JSON.stringify(plain, visit);
    return count > maxValues ? `${json} (${count - maxValues} values discarded)` : json;
  } catch {
    return Object.prototype.toString.call(value); // logging must never throw
  }
}

/** Converts errors to their stack, and ids, dates and URLs to strings. */
function toPlain(value: unknown): unknown {
  if (value instanceof Error) return value.stack?.includes(value.message) ? value.stack : `${value}\n${value.stack}`;
  if (typeof value !== 'object' || value === null || Array.isArray(value)) return value;
  return value.toString === Object.prototype.toString ? value : String(value);
}

globalThis.consoleLogStore = captureConsole(console);
