import { log } from '../log/logger';
import type { DeviceKeys } from '../storage/storage-keys';
import { Locale } from './locale.api';

// Runs before Angular is loaded, so nothing here may import it.

export interface LocaleInfo {
  readonly locale: Locale;
  /** The start URL specified this locale. */
  readonly isForced: boolean;
  /** No locale was specified, so this is the default. */
  readonly isDefault: boolean;
}

const STORAGE_KEY: DeviceKeys['DEVICE'] = 'Mivora-locale';
const localeInQuery = /^#\/(?:ngx-signin|landing\/home|onboard\/(?:login|register|reset|verify)|link|org).*?locale=([^&]+)/i;
const localeInPath = /#\/(?:ngx-signin\/)?(?:onboard|hyperlink)\/([^/]+)/i;

let info: LocaleInfo | undefined;

/** Determined on the first call, and then fixed for the life of the page. */
export function currentLocaleInfo(): LocaleInfo {
  return (info ??= chooseLocale(readStoredLocale(), location.hash, location.search));
}

export function setLocaleInfo(changed: LocaleInfo): void {
  info = changed;
}

/** `query` holds what the user has chosen where the device keeps nothing, see `LoginLocaleService`. */
export function chooseLocale(stored: Locale | undefined, hash: string, query = ''): LocaleInfo {
  const chosen = stored ?? Locale.getValueOrUndefined(new URLSearchParams(query).get('locale'));
  if (chosen) return { locale: chosen, isForced: false, isDefault: false };
  const [, name] = localeInQuery.exec(hash) ?? localeInPath.exec(hash) ?? [];
  const forced = Locale.getValueOrUndefined(name?.toUpperCase());
  return { locale: forced ?? Locale.EN_US, isForced: !!forced, isDefault: !forced };
}

/** Returns whether the locale could be stored. */
export function storeLocale(locale: Locale): boolean {
  try {
    localStorage.removeItem(STORAGE_KEY); // or it would stay, where nothing more can be stored
    localStorage.setItem(STORAGE_KEY, Locale.getName(locale));
    return true;
  } catch (error) {
    log.warn('cannot store the locale:', `${error}`);
    return false;
  }
}

export function readStoredLocale(): Locale | undefined {
  try {
    const name = localStorage.getItem(STORAGE_KEY);
    return name === null ? undefined : Locale.getValue(name);
  } catch (error) {
    log.error('stored locale ignored:', `${error}`);
    return undefined;
  }
}
