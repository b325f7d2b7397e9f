import { ById, call } from '@core/requests/call';
import { reasonEnum } from '@core/requests/reason-enum';
import { stringEnum } from '@core/values/string-enum';
import type { Video } from '../media/video';

/** The streaming service behind a stream. */
export const LivestreamType = stringEnum('LivestreamType', ['MUX'], 'MUX');
export const LivestreamStatus = stringEnum('LivestreamStatus', ['BEFORE', 'LIVE', 'AFTER'], 'AFTER');

export interface LivestreamJson {
  readonly livestreamId: string;
  readonly ctime: number;
  readonly mtime: number;
  readonly livestreamType?: ReturnType<typeof LivestreamType.toJson>;
  readonly status?: ReturnType<typeof LivestreamStatus.toJson>;
  /** How the stream is played. */
  readonly video?: Video | null;
  /** For organisers, as is `stream`. */
  readonly name?: string;
  /** Where the organiser's encoder sends the pictures. */
  readonly stream?: { readonly rtmp: string; readonly key: string };
}

/** The data of a message that reports changed streams. */
export interface LivestreamChange {
  readonly orgId: string;
  readonly livestreamIds: readonly string[];
}

type ReadRequest = { readonly orgId: string; readonly livestreamIdList: readonly string[] };
type ReadReply = { readonly livestreamById: ById<LivestreamJson> };

export const livestreamApi = {
  names: { id: 'livestreamId', byId: 'livestreamById', many: 'livestreams' },
  read: call<ReadRequest, ReadReply>()({
    url: '/api/v1/livestream/read',
    log: 'Read multiple product livestreams',
    reasonEnum: reasonEnum('ReadLivestreamReason'),
    payload: ['livestreamById'],
  }),
  readSource: call<ReadRequest, ReadReply>()({
    url: '/api/v1/livestream/read/admin',
    log: 'Admin Read multiple product livestreams',
    reasonEnum: reasonEnum('AdminReadLivestreamReason'),
    payload: ['livestreamById'],
  }),
  list: call<{ readonly orgId: string }, { readonly livestreams: readonly LivestreamJson[] }>()({
    url: '/api/v1/livestream/list',
    log: 'List all product livestreams',
    reasonEnum: reasonEnum('ListLivestreamReason'),
    payload: ['livestreams'],
  }),
};
