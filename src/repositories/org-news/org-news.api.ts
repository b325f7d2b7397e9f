/*
 * Declares the calls behind two counts for an event: its posts, and those that the user has seen.
 * Both records have the same shape and are keyed by `orgId`, so one model can serve both. Only the
 * seen count can be updated, and the update replies with the new record under the same key as a
 * read.
 */
import { call } from '@core/requests/call';
import { reasonEnum } from '@core/requests/reason-enum';

interface InOrg {
  readonly orgId: string;
}

/** A number of posts of an event. */
export interface PostCountJson extends InOrg {
  readonly mtime: number;
  readonly posts: number;
}

/** How many posts there are. */
export const orgNewsApi = {
  names: { id: 'orgId', one: 'news' },
  read: call<InOrg, { readonly news: PostCountJson }>()({
    url: '/api/v1/org/news/read',
    log: 'Count posts',
    reasonEnum: reasonEnum('ReadOrgNewsReason'),
    payload: ['news'],
  }),
};

/** How many of them the user has seen. */
export const seenNewsApi = {
  names: { id: 'orgId', one: 'seen' },
  read: call<InOrg, { readonly seen: PostCountJson }>()({
    url: '/api/v1/org/news/seen/read',
    log: 'Count seen posts',
    reasonEnum: reasonEnum('ReadSeenOrgNewsReason'),
    payload: ['seen'],
  }),
  update: call<InOrg & { readonly posts: number }, { readonly seen: PostCountJson }>()({
    url: '/api/v1/org/news/seen/update',
    log: 'Mark posts as seen',
    reasonEnum: reasonEnum('UpdateSeenOrgNewsReason'),
    payload: ['seen'],
  }),
};
