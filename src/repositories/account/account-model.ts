import { Locale } from '@core/locale/locale.api';
import { LoginVia } from '@core/session/login-via.api';
import { Country } from '@core/values/country';
import { FlagSet } from '@core/values/flag-set';
import { type EnumValue, stringEnum } from '@core/values/string-enum';
import { mediaGallery, portfolio } from '../media/media-gallery';
import { date, fileAddress, flag, list, object, oneOf, oneValueOf, optionalText, text, texts, type ValueOf } from '../json-fields';

/** Which notifications come as e-mails, too. */
export const WantEmail = stringEnum('WantEmail', ['NONE', 'NO_CHAT', 'ALL']);
export type WantEmail = EnumValue<typeof WantEmail>;

/** How long before a calendar entry the reminder comes, in minutes. */
export const ReminderNotification = stringEnum('ReminderNotification', [
  'NONE',
  'AT_START',
  'FIVE_BEFORE',
  'TEN_BEFORE',
  'THIRTY_BEFORE',
  'SIXTY_BEFORE',
]);
export type ReminderNotification = EnumValue<typeof ReminderNotification>;

export const Subscription = stringEnum('Subscription', ['FREE', 'PREMIUM', 'TEAM']);
export type Subscription = EnumValue<typeof Subscription>;

export const UseBranding = stringEnum('UseBranding', ['NO', 'YES']);
export type UseBranding = EnumValue<typeof UseBranding>;

interface ClockTime {
  readonly hour: number;
  readonly minute: number;
}

const optionalDate = (json?: number) => (json ? new Date(json) : undefined);
const clockTime = (json: ClockTime = { hour: 0, minute: 0 }) => json;
/** The hours at which somebody can be reached; the whole day when they have set none. */
export const workingDay = object({ start: clockTime, end: clockTime }, undefined, { end: { hour: 24, minute: 0 } });
const login = object({ sessionId: text, date });

/** On desktops: the inbox opens as a panel over the screen, and chats as small windows. */
const chatConfig = object({ preferPopupInbox: (json = true) => json, preferWindowChat: flag });

/** Which whitelabel editions the account may use: all of them, if it names no agency. */
const whitelabel = object({ isCompatible: flag, agencies: texts }, ({ agencies }) => ({ agencySet: FlagSet.fromArray(agencies) }), {
  isCompatible: true,
});

/** The account as its own user sees it. */
export const readAccount = object({
  accountId: text,
  profileId: text,
  firstName: text,
  lastName: text,
  email: text,
  alias: texts,
  photo: fileAddress,
  locale: (json?: string) => Locale.fromJson(json),
  loginVia: (json?: string) => LoginVia.fromJson(json),
  timezone: text,
  wantEmail: oneValueOf(WantEmail, WantEmail.ALL),
  wantReminderNotification: oneOf(ReminderNotification, ReminderNotification.TEN_BEFORE),
  digest: flag,
  calendarPass: optionalText,
  isBetaEnabled: flag,
  isFirstRunComplete: flag,
  isEmailValidated: flag,
  isPasswordSet: flag,
  orgTime: date,
  suggestConferenceCode: optionalText,
  lastJoinedOrgId: optionalText,
  lastSwitchedOrgId: optionalText,
  recentOrgIds: texts,
  recentAgencyIds: texts,
  agencyId: optionalText,
  whitelabel,
  jobTitle: text,
  companyName: text,
  location: text,
  country: oneOf(Country),
  website: text,
  useBranding: oneOf(UseBranding, UseBranding.NO),
  brandingPrimaryColor: text,
  brandingTextLeft: text,
  brandingTextRight: text,
  brandingTextFooter: text,
  brandingPhoto: fileAddress,
  wallpaper: (json = 'NONE') => json,
  isBot: flag,
  botWebhook: optionalText,
  subscription: oneOf(Subscription, Subscription.FREE),
  subscriptionStart: optionalDate,
  subscriptionEnd: optionalDate,
  paidBy: optionalText,
  ccLast4: optionalText,
  isEnabled: flag,
  workingDay,
  /** The recordings, pictures and documents that the user shows in every event. */
  gallery: mediaGallery,
  portfolio,
  history: list(login),
  chatConfig,
  /** Whether others may call the user, or write to them. */
  isReachableVideo: flag,
  isReachableChat: flag,
  atime: date,
  generatedFilesTime: date,
});

export type AccountModel = ValueOf<typeof readAccount>;
