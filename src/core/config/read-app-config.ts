import { parseUrl } from '../links/safe-address';
import type { DeviceKeys } from '../storage/storage-keys';
import type { ConfigService } from './config.service';

/** Reads the attributes `data-mivora-…` of the hosting page. A backend chosen for this tab overrides them. */
export function readAppConfig(): ConfigService {
  const { text, server } = readPage();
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
    helpContentServer: server('HelpContentServer'),
    pushStream: text('PushStream'),
    onlineMatchServer: text('OnlineMatchServer'),
    meetingServer: text('MeetingServer'),
    serviceworkerJs: text('Serviceworker'),
    notificationTapped: text('NotificationTapped'),
    sentryDsn: text('Sentry'),
    stripePublicKey: text('Stripe'),
    supportEmail: text('SupportEmail') || 'support@mivora.test',
    website: server('Website') || 'https://www.mivora.test',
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

/** The `backendServer` of the configuration, for code that has no injector. */
export function readBackendServer(): string {
  const { server } = readPage();
  return chosenBackend({ prod: server('BackendProd'), qa: server('BackendQa') }).backendServer ?? server('BackendServer');
}

function readPage() {
  // The sample backend's tests read records without a page.
  const page = globalThis.document?.querySelector<HTMLElement>('meta[name="application-name"]')?.dataset ?? {};
  const text = (name: string): string => page[`mivora${name}`] ?? '';
  return { text, server: (name: string): string => serverAt(text(name)) };
}

/** Session storage: "prod", "qa" or a URL points this tab at another backend, with its Firebase project. */
export const BACKEND_CHOICE_KEY: DeviceKeys['TAB'] = 'Mivora-backend';

function chosenBackend(servers: { readonly prod: string; readonly qa: string }): Partial<ConfigService> {
  const choice = storedBackendChoice();
  if (!choice) return {};
  if (choice === 'prod' || choice === 'qa') return { backendServer: servers[choice], firebaseProject: choice };
  return { backendServer: serverAt(choice), firebaseProject: 'dev' };
}

/** As browsers write it, so that it can be compared with the origin of an address. Paths begin with the slash that it ends with there. */
function serverAt(address: string): string {
  return (parseUrl(address)?.href ?? address).replace(/\/+$/, '');
}

export function storedBackendChoice(): string | null {
  try {
    return sessionStorage.getItem(BACKEND_CHOICE_KEY);
  } catch {
    return null; // storage is switched off
  }
}
