import type { Deployment, LoginProvider } from '../config/deployment.api';

/** How an account logs in. Deployments add their own providers, so any name is valid; `loginProviders` lists the usable ones. */
export type LoginVia = `LoginVia.${string}`;

export const LoginVia = {
  NONE: 'LoginVia.NONE',
  PASSWORD: 'LoginVia.PASSWORD',
  LINK: 'LoginVia.LINK',
  GOOGLE: 'LoginVia.GOOGLE',
  APPLE: 'LoginVia.APPLE',
  FACEBOOK: 'LoginVia.FACEBOOK',
  LINKEDIN: 'LoginVia.LINKEDIN',
  MSGRAPH2: 'LoginVia.MSGRAPH2',
  ZEVODAZOVOD: 'LoginVia.ZEVODAZOVOD',

  /** Reads "GOOGLE" and "LoginVia.GOOGLE"; an invalid value reads as NONE. */
  fromJson: (json: unknown): LoginVia => `LoginVia.${typeof json === 'string' && json ? bareName(json) : 'NONE'}`,
  toJson: (loginVia: LoginVia): string => bareName(loginVia),
} as const;

function bareName(name: string): string {
  return name.replace(/^LoginVia\./, '');
}

const everywhere: Deployment['loginProviders'] = {
  APPLE: { name: 'Apple', key: 'apple' },
  FACEBOOK: { name: 'Facebook', key: 'facebook' },
  GOOGLE: { name: 'Google', key: 'google' },
  LINKEDIN: { name: 'Linkedin', key: 'linkedin' },
  MSGRAPH2: { name: 'Microsoft', key: 'msgraph2' },
};

/** The outside providers of a deployment. The other ways to log in, such as PASSWORD, are not among them. */
export function loginProviders(deployment: Pick<Deployment, 'loginProviders'>): ReadonlyMap<LoginVia, LoginProvider> {
  const providers = Object.entries({ ...everywhere, ...deployment.loginProviders });
  return new Map(providers.map(([name, provider]) => [LoginVia.fromJson(name), provider]));
}
