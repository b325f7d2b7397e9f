/*
 * The sample livestreams of one event, as complete records that include the source.
 */
import type { LivestreamJson } from '../../../src/repositories/livestream/livestream.api';
import type { EntityRecord } from '../../records/entities';

/**
 * The id is stored twice: `id` is for the backend's own records, `livestreamId` for the client.
 * Both have to agree.
 */
const livestream = (id: string, orgId: string, name: string, url: string): EntityRecord<LivestreamJson> => ({
  id,
  orgId,
  livestreamId: id,
  mtime: 0,
  ctime: 0,
  livestreamType: 'MUX',
  status: 'LIVE',
  video: { url },
  name,
  stream: { rtmp: 'rtmps://ingest.sample.test/live', key: `sample-${id}` },
});

export const livestreams = [
  livestream('stage', 'expo', 'Main Stage', '/sample/media/stream/index.m3u8'),
  livestream('stageInGerman', 'expo', 'Main Stage, German interpreters', '/sample/media/stream-de/index.m3u8'),
];
