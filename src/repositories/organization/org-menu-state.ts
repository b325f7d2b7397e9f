import { type EnumValue, stringEnum } from '@core/values/string-enum';

/** The tabs of an organisation's menu. */
export const OrgMenuState = stringEnum('OrgMenuState', [
  'PARTICIPANTS',
  'MATCHES',
  'NOW_LIVE',
  'LECTURES',
  'SPONSORS',
  'VENDORS',
  'VIP_SPOT',
  'PRODUCT',
  'POST',
  'INFO',
  'MAP',
  'PHONE_UNCONFERENCE',
  'MEET',
  'ADMIN',
  'HOME',
  'GROUP',
  'PROPOSALS',
  'UNCONFERENCE',
]);
export type OrgMenuState = EnumValue<typeof OrgMenuState>;
