import { inject, Injectable, InjectionToken } from '@angular/core';

/** What this build is and where its backend is: fixed for the life of the page. An address that is not set is the empty text. */
@Injectable({ providedIn: 'root', useFactory: () => inject(APP_CONFIG) })
export abstract class ConfigService {
  abstract readonly version: string;
  /** Grows with every release; the backend names the lowest number that it still serves. */
  abstract readonly versionInt: number;
  abstract readonly isDebug: boolean;
  abstract readonly target: 'web' | 'android' | 'ios';
  abstract readonly isNativeShell: boolean;
  /** Empty when the page's own origin serves the backend; `AbsoluteUrlService` makes whole addresses. */
  abstract readonly backendServer: string;
  /** Stands before "/go/" links. */
  abstract readonly frontendServer: string;
  abstract readonly pushStream: string;
  abstract readonly serviceworkerJs: string;
  abstract readonly sentryDsn: string;
  abstract readonly stripePublicKey: string;
  abstract readonly supportEmail: string;
  abstract readonly appleStoreUrl: string;
  abstract readonly googleStoreUrl: string;
  /** The settings of a whitelabel edition that is built into the page. */
  abstract readonly whitelabel?: object;
}

export const APP_CONFIG = new InjectionToken<ConfigService>('APP_CONFIG', { factory: () => readAppConfig() });

/** Session storage: "prod", "qa" or an address points this tab at another backend than the page names. */
export const BACKEND_CHOICE_KEY = 'Mivora-backend';

/** Reads the attributes `data-mivora-…` of the hosting page. */
export function readAppConfig(): ConfigService {
  const page = document.querySelector<HTMLElement>('meta[name="application-name"]')?.dataset ?? {};
  const text = (name: string): string => page[`mivora${name}`] ?? '';
  const target = text('Target');
  const choice = sessionStorage.getItem(BACKEND_CHOICE_KEY);
  const choices: Record<string, string> = { prod: text('BackendProd'), qa: text('BackendQa') };

  return {
    version: text('Version'),
    versionInt: Number(text('VersionInt')),
    isDebug: text('Debug') === 'true',
    target: target === 'android' || target === 'ios' ? target : 'web',
    isNativeShell: target === 'android' || target === 'ios',
    backendServer: choice ? (choices[choice] ?? choice) : text('BackendServer'),
    frontendServer: text('FrontendServer'),
    pushStream: text('PushStream'),
    serviceworkerJs: text('Serviceworker'),
    sentryDsn: text('Sentry'),
    stripePublicKey: text('Stripe'),
    supportEmail: text('SupportEmail') || 'support@mivora.test',
    appleStoreUrl: text('AppleStore'),
    googleStoreUrl: text('GoogleStore'),
    whitelabel: text('Whitelabel') ? JSON.parse(text('Whitelabel')) : undefined,
  };
}
