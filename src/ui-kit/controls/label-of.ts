/** Tells equal buttons in a list apart, as in "Chat: Ben Adeyami". */
export function labelOf(label: string, name: string): string {
  return $localize`:@@common_lib.label_of:${label}:LABEL:: ${name}:NAME:`;
}
