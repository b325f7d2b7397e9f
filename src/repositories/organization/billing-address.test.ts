/*
 * Checks that billingAddress falls back to Germany, both for the unknown code 'XX' and without any
 * JSON.
 */
import { Country } from '@core/values/country';
import { billingAddress } from './billing-address';

it('reads a billing address without a known country as German', () => {
  const address = billingAddress({ billingAddressType: 'PAID', city: 'Kiel', country: 'XX' as 'DE' });
  expect([address.country, billingAddress().country]).toEqual([Country.DE, Country.DE]);
});
