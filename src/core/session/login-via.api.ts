import { EnumValue, stringEnum } from '../values/string-enum';

/** How an account logs in. A provider that this version does not know reads as NONE. */
export const LoginVia = stringEnum(
  'LoginVia',
  ['NONE', 'PASSWORD', 'LINK', 'GOOGLE', 'APPLE', 'FACEBOOK', 'LINKEDIN', 'MSGRAPH2', 'ZEVODAZOVOD'],
  'NONE',
);
export type LoginVia = EnumValue<typeof LoginVia>;

const displayNames: Partial<Record<LoginVia, string>> = {
  [LoginVia.APPLE]: 'Apple',
  [LoginVia.FACEBOOK]: 'Facebook',
  [LoginVia.GOOGLE]: 'Google',
  [LoginVia.LINKEDIN]: 'Linkedin',
  [LoginVia.MSGRAPH2]: 'Microsoft',
};

/** The name of an outside provider that users can log in with; the other ways to log in have none. */
export function loginViaDisplayName(loginVia: LoginVia): string | undefined {
  return displayNames[loginVia];
}
