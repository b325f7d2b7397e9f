import { EnumValue, stringEnum } from '@core/values/string-enum';

/** The settings of the organiser console to which links can lead. */
export const OrgAdminActionTarget = stringEnum('OrgAdminActionTarget', [
  'ORG_NAME',
  'NETWORK_PHOTO',
  'NETWORK_TEASER_IMAGE',
  'NETWORK_BACKGROUND_IMAGE',
  'NETWORK_LOGO',
  'NETWORK_SPLASHSCREEN',
  'NETWORK_EMAIL_BANNER',
]);
export type OrgAdminActionTarget = EnumValue<typeof OrgAdminActionTarget>;
