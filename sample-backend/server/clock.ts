let offset = 0;

/** The time of the sample backend: that of the machine, unless a test has set another. */
export const clock = {
  now: (): number => Date.now() + offset,

  /** Sets the current time. The clock keeps running from there. */
  set(time: number): void {
    offset = time - Date.now();
  },

  /** By how many milliseconds it is ahead of the machine's. */
  get offset(): number {
    return offset;
  },
};
