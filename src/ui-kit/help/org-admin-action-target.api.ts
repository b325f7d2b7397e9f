import { linkTargets } from '@core/hyperlinks/hyperlink.api';
import { type EnumValue, stringEnum } from '@core/values/string-enum';

/** The settings of the organiser console to which links can lead. */
export const OrgAdminActionTarget = stringEnum('OrgAdminActionTarget', linkTargets.ORG_ADMIN);
export type OrgAdminActionTarget = EnumValue<typeof OrgAdminActionTarget>;
