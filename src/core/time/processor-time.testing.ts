/** Of Node.js, which runs the tests. */
declare const process: { cpuUsage(): { readonly user: number } };

/** How many milliseconds a function works. Unlike the time that passes, this does not depend on what else the machine does. */
export function processorTime(run: () => void): number {
  const before = process.cpuUsage().user;
  run();
  return (process.cpuUsage().user - before) / 1000;
}
