/** Whether both are the same address, however they were typed. */
export function isSameEmail(one: string | undefined, other: string | undefined): boolean {
  return !!one && one.trim().toLowerCase() === other?.trim().toLowerCase();
}
