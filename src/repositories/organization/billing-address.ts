/*
 * Builds a reader for billing addresses from one table of fields. The types of the model and of
 * the JSON are derived from the same table, so a new field reaches all three together.
 */
import { Country } from '@core/values/country';
import { type EnumValue, stringEnum } from '@core/values/string-enum';
import { flag, type JsonOf, object, oneOf, text, type ValueOf } from '../json-fields';

/** NONE: there is no address; PAID: an invoice is sent there. */
export const BillingAddressType = stringEnum('BillingAddressType', ['NONE', 'PAID', 'COMPANY']);
export type BillingAddressType = EnumValue<typeof BillingAddressType>;

/**
 * The second argument of oneOf replaces a missing or unknown value: the country 'XX' is read as
 * Country.DE.
 */
const fields = object({
  billingAddressType: oneOf(BillingAddressType, BillingAddressType.NONE),
  street: text,
  companyName: text,
  costCenter: text,
  zipCode: text,
  city: text,
  country: oneOf(Country, Country.DE),
  phone: text,
  wantHardcopy: flag,
});
export type BillingAddress = ValueOf<typeof fields>;
export type BillingAddressJson = JsonOf<typeof fields>;

export function billingAddress(json?: BillingAddressJson): BillingAddress {
  return fields(json, '');
}
