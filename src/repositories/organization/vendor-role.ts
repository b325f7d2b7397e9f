import { EnumValue, stringEnum } from '@core/values/string-enum';

export const VendorRole = stringEnum('VendorRole', ['EXHIBITOR', 'SPONSOR', 'NETWORKING_TABLE']);
export type VendorRole = EnumValue<typeof VendorRole>;
