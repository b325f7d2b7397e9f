/*
 * Builds the sample livestreams of the event `expo`. They share one server and one video, so that
 * only the id, the name and the key differ, and `livestreamId` repeats the record's `id`.
 */
import type { LivestreamJson } from '../../../src/repositories/livestream/livestream.api';
import type { EntityRecord } from '../../records/entities';
import { stageVideo } from './rooms.data';

const server = 'rtmps://live.sample.test:443/app';

/** What the organisers send from an encoder, by the `livestreamId` of rooms. */
export const livestreams: readonly EntityRecord<LivestreamJson>[] = [
  { id: 'stage', name: 'Main Stage, camera 1', stream: { rtmp: server, key: 'sample-stage-7f3a-91c2' } },
  { id: 'world', name: 'World Stream', stream: { rtmp: server, key: 'sample-world-b04e-5d18' } },
].map((it) => ({ ...it, orgId: 'expo', livestreamId: it.id, mtime: 0, video: stageVideo }));
