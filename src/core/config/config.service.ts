import { inject, Injectable, InjectionToken } from '@angular/core';
import type { Deployment } from './deployment.api';

/** The settings of this build and its backend; fixed for the life of the page. A URL that is not set is the empty string. */
@Injectable({ providedIn: 'root', useFactory: () => inject(APP_CONFIG) })
export abstract class ConfigService {
  abstract readonly version: string;
  /** Increases with every release; the backend reports the lowest number that it still supports. */
  abstract readonly versionInt: number;
  abstract readonly isDebug: boolean;
  abstract readonly target: 'web' | 'android' | 'ios';
  abstract readonly isNativeShell: boolean;
  /** Empty when the page's own origin serves the backend; `AbsoluteUrlService` makes absolute URLs. */
  abstract readonly backendServer: string;
  /** The prefix of "/go/" links. */
  abstract readonly frontendServer: string;
  /** The content service that holds the help of the console; empty when it shares the page's own origin. */
  abstract readonly helpContentServer: string;
  abstract readonly pushStream: string;
  /** The server that pairs the people of speed dates. */
  abstract readonly onlineMatchServer: string;
  /** The host with the video rooms of speed dates, as in "meet.example.com"; empty when it is the one that has the `jitsi` script. */
  abstract readonly meetingServer: string;
  abstract readonly serviceworkerJs: string;
  /** For developers: a link token that the app handles as if a notification with it had been tapped to start the app. */
  abstract readonly notificationTapped: string;
  abstract readonly sentryDsn: string;
  abstract readonly stripePublicKey: string;
  abstract readonly supportEmail: string;
  /** The product's own web site, which has the legal pages. */
  abstract readonly website: string;
  abstract readonly appleStoreUrl: string;
  abstract readonly googleStoreUrl: string;
  /** The scripts of `LazyLoadService`. With `integrity` ("sha384-…") the browser takes only that very file. */
  abstract readonly libraries?: Readonly<Record<string, { readonly url: string; readonly integrity?: string }>>;
  /** The MapLibre style of geographic maps. Without one they have a plain background. */
  abstract readonly mapStyle: string;
  /** Sent to the style's own server as `access_token`, if there is one. */
  abstract readonly mapToken: string;
  /** The settings of a whitelabel edition that is built into the page. */
  abstract readonly whitelabel?: object;
  /** The settings for single customers; read them with `inject(DEPLOYMENT)`. */
  abstract readonly deployment?: Partial<Deployment>;
  /** Which of the Firebase projects belongs to the backend. */
  abstract readonly firebaseProject: string;
  /** The Firebase projects by their name; none in a build without Firebase. */
  abstract readonly firebase?: Readonly<Record<string, FirebaseConfig>>;
}

export interface FirebaseConfig {
  readonly messagingSenderId: string;
  readonly projectId: string;
  readonly appId: string;
  readonly apiKey: string;
  readonly authDomain: string;
  readonly databaseURL: string;
  readonly storageBucket: string;
}

export const APP_CONFIG = new InjectionToken<ConfigService>('APP_CONFIG', { factory: () => readAppConfig() });

/** Reads the attributes `data-mivora-…` of the hosting page. A backend chosen for this tab overrides them. */
export function readAppConfig(): ConfigService {
  const page = document.querySelector<HTMLElement>('meta[name="application-name"]')?.dataset ?? {};
  const text = (name: string): string => page[`mivora${name}`] ?? '';
  const server = (name: string): string => withoutSlash(text(name));
  const json = (name: string) => (text(name) ? JSON.parse(text(name)) : undefined);
  const target = text('Target');
  const isNativeShell = target === 'android' || target === 'ios';

  return {
    version: text('Version'),
    versionInt: Number(text('VersionInt')),
    isDebug: text('Debug') === 'true',
    target: isNativeShell ? target : 'web',
    isNativeShell,
    backendServer: server('BackendServer'),
    frontendServer: server('FrontendServer'),
    helpContentServer: text('HelpContentServer'),
    pushStream: text('PushStream'),
    onlineMatchServer: text('OnlineMatchServer'),
    meetingServer: text('MeetingServer'),
    serviceworkerJs: text('Serviceworker'),
    notificationTapped: text('NotificationTapped'),
    sentryDsn: text('Sentry'),
    stripePublicKey: text('Stripe'),
    supportEmail: text('SupportEmail') || 'support@mivora.test',
    website: text('Website') || 'https://www.mivora.test',
    appleStoreUrl: text('AppleStore'),
    googleStoreUrl: text('GoogleStore'),
    libraries: json('Libraries'),
    mapStyle: text('MapStyle'),
    mapToken: text('MapToken'),
    whitelabel: json('Whitelabel'),
    deployment: json('Deployment'),
    firebaseProject: text('FirebaseProject'),
    firebase: json('Firebase'),
    ...chosenBackend({ prod: server('BackendProd'), qa: server('BackendQa') }),
  };
}

/** Session storage: "prod", "qa" or a URL points this tab at another backend, with its Firebase project. */
export const BACKEND_CHOICE_KEY = 'Mivora-backend';

function chosenBackend(servers: { readonly prod: string; readonly qa: string }): Partial<ConfigService> {
  const choice = storedBackendChoice();
  if (!choice) return {};
  if (choice === 'prod' || choice === 'qa') return { backendServer: servers[choice], firebaseProject: choice };
  return { backendServer: withoutSlash(choice), firebaseProject: 'dev' };
}

/** Paths begin with one. */
function withoutSlash(server: string): string {
  return server.replace(/\/+$/, '');
}

export function storedBackendChoice(): string | null {
  try {
    return sessionStorage.getItem(BACKEND_CHOICE_KEY);
  } catch {
    return null; // storage is switched off
  }
}
