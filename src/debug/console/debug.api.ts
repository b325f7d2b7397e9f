import { call } from '@core/requests/call';
import { reasonEnum } from '@core/requests/reason-enum';

export const debugApi = {
  /** Takes back somebody's votes on the time of a meeting. */
  unvote: call<{ readonly eventId: string; readonly accountId: string }>()({
    url: '/api/v1/debug/unvote',
    log: 'Undo vote',
    reasonEnum: reasonEnum('UnvoteReason'),
  }),
};
