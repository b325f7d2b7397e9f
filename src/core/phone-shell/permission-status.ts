import { type EnumValue, stringEnum } from '../values/string-enum';

/** The status of an operating system permission. */
export const PermissionStatus = stringEnum('PermissionStatus', [
  'NOT_REQUESTED',
  'DENIED_ONCE', // the app may ask again
  'DENIED_ALWAYS', // only the system's settings can change it
  'RESTRICTED', // by a device policy or parental controls
  'GRANTED',
  'GRANTED_WHEN_IN_USE',
]);
export type PermissionStatus = EnumValue<typeof PermissionStatus>;

/** Reads a state of the phone shell's plugins. */
export function permissionStatusOf(state: string): PermissionStatus {
  const status = PermissionStatus.getValueOrUndefined(state);
  if (!status) throw new Error(`unknown status: ${state}`);
  return status;
}
