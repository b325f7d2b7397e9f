import { type EnumValue, stringEnum } from '@core/values/string-enum';

/** What the backend's sample links are for. */
export const SampleHyperlinkType = stringEnum('SampleHyperlinkType', [
  'PASSWORD_RESET',
  'EMAIL_VALIDATION',
  'TICKET',
  'REQUEST_PRIMARY_EMAIL',
]);
export type SampleHyperlinkType = EnumValue<typeof SampleHyperlinkType>;

/** Links into an event. */
export const SampleDeepLinkType = stringEnum('SampleDeepLinkType', [
  'ORG_SCHEDULE',
  'ORG_PARTICIPANTS',
  'ORG_EXHIBITORS',
  'ORG_SPONSORS',
  'ORG_UNCONFERENCE_VIDEO',
  'ORG_MAP',
  'ORG_ONBOARD',
  'ORG_PROFILE',
  'ORG_PROFILE_MEET',
  'ORG_PROFILE_CHAT',
  'LECTURE_INFO',
  'LECTURE_ENROLL',
  'LECTURE_UNENROLL',
  'POST_VIEW',
  'TRIAL_VIDEO',
  'PHONE_EXT_ID_GENERATE',
  'PHONE_EXT_ID_JOIN',
  'PHONE_PROFILE_ID',
  'AUTH_LOGOUT',
  'AUTH_DIFFERENT_ORG',
  'AUTH_ORG_PARTICIPANT',
  'AUTH_LOGOUT_PARTICIPANT',
]);
export type SampleDeepLinkType = EnumValue<typeof SampleDeepLinkType>;

/** Ways into an event for people without an account. */
export const SampleAnonymousType = stringEnum('SampleAnonymousType', [
  'ORG_ANON',
  'KIOSK',
  'HARBOUR_SUMMIT',
  'WITHOUT_MAIN_MENU',
  'WITHOUT_ORG_MENU',
  'DEEP_LINK_WITHOUT_ORG_MENU',
  'LOGOUT_ORG_ANON',
  'LOGIN_ORG_ANON',
  'LOGIN_DEEP_LINK',
  'LOGOUT_TICKET_ORG_ANON',
  'LOGIN_TICKET_ORG_ANON',
  'LOGOUT_ORG_MEMBER',
  'LOGIN_ORG_MEMBER',
]);
export type SampleAnonymousType = EnumValue<typeof SampleAnonymousType>;
