/*
 * Holds the sample connections of one event, one working and one broken. Their connectionId
 * repeats the id, as it does in connections made through the pages.
 */
import type { ConnectionJson } from '../../../src/repositories/connection/connection.api';

interface Connection extends ConnectionJson {
  readonly id: string;
  readonly orgId: string;
}

/** One of them has to be connected again. */
export const connections: readonly Connection[] = [
  { id: 'stageZoom', orgId: 'expo', connectionId: 'stageZoom', connectionType: 'ZOOM', name: 'stage@sample.test', isOk: true },
  { id: 'oldMeetings', orgId: 'expo', connectionId: 'oldMeetings', connectionType: 'LOGMEIN', name: 'meetings@sample.test', isOk: false },
];
