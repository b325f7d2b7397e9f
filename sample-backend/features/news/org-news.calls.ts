/*
 * Tells how many posts an event has and how many of them an account has seen. What is kept for an
 * account is a time, not a number, so deleting a seen post lowers its count and a later post still
 * counts as new. Each call gets its times through the same function, which also refuses those who
 * may not enter.
 */
import { orgNewsApi, type PostCountJson, seenNewsApi } from '../../../src/repositories/org-news/org-news.api';
import { recordsIn } from '../../records/entities';
import { clock } from '../../server/clock';
import { type Caller, on, refuse } from '../../server/protocol';
import { mayEnter, memberId } from '../../records/event-access';

/** The posts of an event that an account has seen: those up to a time. */
export interface SeenNews {
  readonly id: string;
  readonly until: number;
}

/** The times of an event's posts, the oldest first. */
function times(caller: Caller, orgId: string): readonly number[] {
  if (!mayEnter(caller, orgId)) throw refuse('FORBIDDEN');
  return recordsIn(caller.world.post, orgId)
    .map(({ ctime }) => ctime)
    .sort((a, b) => a - b);
}

function count(orgId: string, posts: readonly number[]): PostCountJson {
  return { orgId, mtime: clock.now(), posts: posts.length };
}

on(orgNewsApi.read, ['LOGIN', 'ORG_ANON'], ({ orgId }, caller) => ({ news: count(orgId, times(caller, orgId)) }));

on(seenNewsApi.read, ['LOGIN'], ({ orgId }, caller) => {
  // Without a record the time is 0, so no post counts as seen.
  const { until = 0 } = caller.world.seenNews.get(memberId(orgId, caller.account.id)) ?? {};
  return {
    seen: count(
      orgId,
      times(caller, orgId).filter((it) => it <= until),
    ),
  };
});

/** What was seen stays seen. */
on(seenNewsApi.update, ['LOGIN'], ({ orgId, posts }, caller) => {
  if (!Number.isInteger(posts) || posts < 0) return refuse('BAD_REQUEST');
  const all = times(caller, orgId);
  const id = memberId(orgId, caller.account.id);
  // Turns a number into the time of the last post it covers. With posts at 10, 20 and 30, a 2
  // gives 20, a 9 is capped to 30, and a 0 finds nothing and gives 0. The larger of this and the
  // stored time wins.
  const until = Math.max(all[Math.min(posts, all.length) - 1] ?? 0, caller.world.seenNews.get(id)?.until ?? 0);
  caller.world.seenNews.set(id, { id, until });
  return {
    seen: count(
      orgId,
      all.filter((it) => it <= until),
    ),
  };
});
