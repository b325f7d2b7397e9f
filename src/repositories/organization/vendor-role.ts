import { type EnumValue, stringEnum } from '@core/values/string-enum';

export const VendorRole = stringEnum('VendorRole', ['EXHIBITOR', 'SPONSOR', 'NETWORKING_TABLE']);
export type VendorRole = EnumValue<typeof VendorRole>;

/** Whose exhibitors have a craft. Backends write it like "EXHIBITOR" or "VendorRole.EXHIBITOR", and get it back as it came. */
export function roleOfCraft({ vendorRoleId }: { readonly vendorRoleId: string }): VendorRole | undefined {
  return VendorRole.fromJsonOr(vendorRoleId, undefined);
}
