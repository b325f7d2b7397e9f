import { ConnectionType } from '../connection/connection-type';
import { PhoneType } from './phone-type';
import type { PhoneTypeJson } from './phone.api';

/** The kinds of accounts with one of which calls of this kind take place; none for calls that need no account. */
export function connectionTypes(phoneType: PhoneType): readonly ConnectionType[] {
  if (phoneType === PhoneType.LOGMEIN) return [ConnectionType.LOGMEIN];
  return phoneType === PhoneType.ZOOM_MEETING || phoneType === PhoneType.ZOOM_WEBINAR ? [ConnectionType.ZOOM] : [];
}

/** The settings of a session's calls. They are always sent whole. */
export interface PhoneProviderJson {
  readonly phoneProviderType: PhoneTypeJson;
  readonly phoneType: PhoneTypeJson;
  readonly orgId: string;
  /** The address of calls of the kind URL. */
  readonly url?: string;
  /** Of calls that take place with an account of the event, and null while none is chosen. */
  readonly connectionId?: string | null;
  readonly isOk?: true;
}

/** With only what calls of this kind need. */
export function phoneProvider(type: PhoneType, orgId: string, url = '', connectionId: string | null = null): PhoneProviderJson {
  const phoneType = PhoneType.toJson(type);
  return {
    ...{ phoneProviderType: phoneType, phoneType, orgId },
    ...(type === PhoneType.URL && { url }),
    ...(connectionTypes(type).length > 0 && { isOk: true, connectionId }),
  };
}
