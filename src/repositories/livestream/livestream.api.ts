import { type ById, call } from '@core/requests/call';
import { reasonEnum } from '@core/requests/reason-enum';
import type { EmbeddedVideoJson } from '../media/video';

/** A video that an event's organisers send from an encoder while it is recorded. */
export interface LivestreamJson {
  readonly livestreamId: string;
  readonly mtime: number;
  readonly video?: EmbeddedVideoJson | null;
  /** For organisers, as all that follows. */
  readonly name?: string;
  /** Where the encoder sends it, and the secret by which it may. */
  readonly stream?: { readonly rtmp: string; readonly key: string };
}

type ReadRequest = { readonly orgId: string; readonly livestreamIdList: readonly string[] };
type ReadReply = { readonly livestreamById: ById<LivestreamJson> };

const ReadLivestreamReason = reasonEnum('ReadLivestreamReason');

export const livestreamApi = {
  names: { id: 'livestreamId', byId: 'livestreamById', many: 'livestreams' },
  read: call<ReadRequest, ReadReply>()({
    url: '/api/v1/livestream/read',
    log: 'Read livestreams',
    reasonEnum: ReadLivestreamReason,
    payload: ['livestreamById'],
  }),
  readSource: call<ReadRequest, ReadReply>()({
    url: '/api/v1/livestream/read/admin',
    log: 'Read livestreams as an organiser',
    reasonEnum: ReadLivestreamReason,
    payload: ['livestreamById'],
  }),
  list: call<{ readonly orgId: string }, { readonly livestreams: readonly LivestreamJson[] }>()({
    url: '/api/v1/livestream/list',
    log: 'List livestreams',
    reasonEnum: reasonEnum('ListLivestreamReason'),
    payload: ['livestreams'],
  }),
};
