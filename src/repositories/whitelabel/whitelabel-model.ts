/*
 * Turns the JSON of a branded edition into a typed model. The field map converts the raw keys, a
 * second function derives the brightness of the background and the side of the switcher from them,
 * and `whitelabelModel` runs both. That last step also fills in a conference code from the
 * deployment, looked up by agency id, if the edition has none.
 */
import type { Deployment } from '@core/config/deployment.api';
import { LoginVia } from '@core/session/login-via.api';
import { isLightColor } from '@core/values/colors';
import { type EnumValue, stringEnum } from '@core/values/string-enum';
import { date, fileAddress, flag, object, oneOf, optionalText, text, type ValueOf } from '../json-fields';

/** How the user gets from one event to the next. */
export const NetworkSwitcherMode = stringEnum('NetworkSwitcherMode', ['DEFAULT'], 'DEFAULT');
export type NetworkSwitcherMode = EnumValue<typeof NetworkSwitcherMode>;

/**
 * Trims the address and turns a blank one into undefined, so that '  ' counts as absent, just like
 * a missing key.
 */
const address = (json?: string) => json?.trim() || undefined;

export const readWhitelabel = object(
  {
    agencyId: text,
    name: text,
    mtime: date,
    logo: fileAddress,
    icon64: fileAddress,
    iconIOS: fileAddress,
    iconAndroid: fileAddress,
    splashscreen: fileAddress,
    background: fileAddress,
    headerBackground: fileAddress,
    primaryColor: optionalText,
    foregroundColor: optionalText,
    backgroundColor: optionalText,
    loginBtnText: optionalText,
    loginBtnBackground: optionalText,
    isCustomLogin: flag,
    loginHelp: optionalText,
    // A missing or empty value means login by password, and does not reach `fromJson`.
    loginVia: (json?: string) => (json ? LoginVia.fromJson(json) : LoginVia.PASSWORD),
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
  ({ backgroundColor, switcherIsLeft }) => ({
    backgroundIsLight: !backgroundColor || isLightColor(backgroundColor),
    switcherPosition: switcherIsLeft ? ('LEFT' as const) : ('RIGHT' as const),
  }),
);

/** The branded edition of an agency. */
export type WhitelabelModel = ValueOf<typeof readWhitelabel>;

export function whitelabelModel(json: object, { fallbackConferenceCodes }: Pick<Deployment, 'fallbackConferenceCodes'>): WhitelabelModel {
  const fields = readWhitelabel(json, '');
  // The edition's own code wins. An empty code has become undefined by now, so `??` replaces it
  // too: with { townway: 'EXPO' }, '' gives 'EXPO' and 'FAIR' stays. An agency without an entry
  // keeps undefined.
  return { ...fields, conferenceCode: fields.conferenceCode ?? fallbackConferenceCodes[fields.agencyId] };
}
