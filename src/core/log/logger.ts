/* eslint-disable no-console -- the one place that writes to it */

/** Writes a line to the console, where the log store keeps it for error reports. Log kinds and ids, never contents: `redact` does not find all. */
export const log = {
  debug: (...values: unknown[]): void => console.debug(...values),
  info: (...values: unknown[]): void => console.info(...values),
  warn: (...values: unknown[]): void => console.warn(...values),
  error: (...values: unknown[]): void => console.error(...values),
};
