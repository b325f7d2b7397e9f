import { inject, Injectable, InjectionToken } from '@angular/core';
import type { Deployment } from './deployment.api';
import { readAppConfig } from './read-app-config';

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

export const APP_CONFIG = new InjectionToken<ConfigService>('APP_CONFIG', { factory: readAppConfig });
