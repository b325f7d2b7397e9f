import { type EnumValue, stringEnum } from '@core/values/string-enum';

/**
 * The tabs of an event. A new one is a line here, another in `org-menu-items.ts`, which says who has it, and a way to its screen in
 * `OrgMenuRouteService`; phones have its icon from `tileIcon`. The kind of its detail screens, in `route-states.ts`, names it among its `tabs`.
 * `AvailableOrgMenuService` has the tabs of a user.
 */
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
