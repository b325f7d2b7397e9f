import type { ConfigService } from './config.service';

/** The host name of the server that holds meetings. */
export function meetingHost({ meetingServer, libraries }: Pick<ConfigService, 'meetingServer' | 'libraries'>): string {
  return meetingServer || new URL(libraries?.['jitsi']?.url ?? '', document.baseURI).host;
}
