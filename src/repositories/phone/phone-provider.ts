import { ConnectionType } from '../connection/connection-type';
import { PhoneType } from './phone-type';

/** The kinds of accounts with one of which calls of this kind take place; none for calls that need no account. */
export function connectionTypes(phoneType: PhoneType): readonly ConnectionType[] {
  if (phoneType === PhoneType.LOGMEIN) return [ConnectionType.LOGMEIN];
  return phoneType === PhoneType.ZOOM_MEETING || phoneType === PhoneType.ZOOM_WEBINAR ? [ConnectionType.ZOOM] : [];
}

/** The settings of a session's calls (`phoneProvider`), with only what calls of this kind need. */
export function phoneProvider(phoneType: PhoneType, url = '', connectionId?: string) {
  return {
    url: phoneType === PhoneType.URL ? url : '',
    connectionId: connectionTypes(phoneType).length ? connectionId : undefined,
  };
}
