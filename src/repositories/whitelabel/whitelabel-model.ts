import { LoginVia } from '@core/session/login-via.api';
import { isLightColor } from '@core/values/colors';
import { EnumValue, stringEnum } from '@core/values/string-enum';
import { date, flag, object, oneOf, optionalText, text, ValueOf } from '../organization/json-fields';

/** How the user gets from one event to the next. */
export const NetworkSwitcherMode = stringEnum('NetworkSwitcherMode', ['DEFAULT', 'HIDDEN'], 'DEFAULT');
export type NetworkSwitcherMode = EnumValue<typeof NetworkSwitcherMode>;

/** Codes to join with, by agency, for editions that were made without one. */
const fallbackConferenceCodes: Readonly<Record<string, string>> = { townway: 'EXPO' };

const address = (json?: string) => json?.trim() || undefined;

export const whitelabelFields = object(
  {
    agencyId: text,
    name: text,
    mtime: date,
    logo: optionalText,
    icon64: optionalText,
    iconIOS: optionalText,
    iconAndroid: optionalText,
    splashscreen: optionalText,
    background: optionalText,
    headerBackground: optionalText,
    primaryColor: optionalText,
    foregroundColor: optionalText,
    backgroundColor: optionalText,
    loginBtnText: optionalText,
    loginBtnBackground: optionalText,
    isCustomLogin: flag,
    loginHelp: optionalText,
    loginVia: (json?: string) => LoginVia.fromOptionalJson(json) ?? LoginVia.PASSWORD,
    loginButton: text,
    loginOrgId: optionalText,
    /** The network switcher sits on the left; else on the right. */
    switcherIsLeft: flag,
    networkSwitcher: oneOf(NetworkSwitcherMode, NetworkSwitcherMode.DEFAULT),
    privacyPolicyUrl: address,
    termsAndConditionsUrl: address,
    appleStoreUrl: address,
    googleStoreUrl: address,
    conferenceCode: optionalText,
  },
  ({ agencyId, backgroundColor, conferenceCode, switcherIsLeft }) => ({
    backgroundIsLight: !backgroundColor || isLightColor(backgroundColor),
    conferenceCode: conferenceCode ?? fallbackConferenceCodes[agencyId],
    switcherPosition: switcherIsLeft ? ('LEFT' as const) : ('RIGHT' as const),
  }),
);

/** The branded edition of an agency. */
export type WhitelabelModel = ValueOf<typeof whitelabelFields>;
