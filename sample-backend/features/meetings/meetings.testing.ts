import { channelApi } from '../../../src/core/push/channel.api';
import type { Call } from '../../../src/core/requests/call';
import { HOUR } from '../../../src/core/time/time-units';
import { ballotApi, type VoteJson } from '../../../src/repositories/ballot/ballot.api';
import { chatApi } from '../../../src/repositories/chat/chat.api';
import type { AddressBookEntryJson } from '../../../src/repositories/contact/contact.api';
import { type MembershipChange, membershipJson } from '../../../src/repositories/contact/membership';
import { eventApi, type EventCreation } from '../../../src/repositories/event/event.api';
import { filofaxApi } from '../../../src/repositories/filofax/filofax.api';
import { clock, type SampleBackend } from '../../fixtures';

export const withBen = 'PAIR-anna-ben';

export const entry = (accountId: string | null, email: string | null = null): AddressBookEntryJson => ({
  ...{ accountId, email, firstName: '', lastName: '', source: 'MIVORA' },
});

/** Begins in so many hours. */
export const inHours = (hours: number) => ({ start: clock.now() + hours * HOUR, end: clock.now() + (hours + 1) * HOUR });

/** A lunch of Anna and Ben in an hour, as it is or with changes. */
export const lunch = (changes: Partial<EventCreation> = {}): EventCreation => ({
  ...{ progressId: '1', eventType: 'EventType.GENERIC', originChatId: withBen, name: 'Lunch', note: '', place: '', address: '' },
  periodCollection: { periods: [inHours(1)] },
  dueDate: inHours(1).start,
  ...{ photo: null, permission: 'CLOSED', newGroupName: null, participant: [entry('anna'), entry('ben')], admins: [] },
  ...changes,
});

/** Somebody who meets others, in a session of their own. */
export async function as(backend: SampleBackend, name: string) {
  const headers = await backend.as(name);
  const post = <Req extends object, Rep extends object, R extends string>(call: Call<Req, Rep, string, R>, request: NoInfer<Req>) =>
    backend.post(call, request, headers);
  const me = {
    headers,
    post,
    /** The event as the user receives it, or the reason for the refusal. */
    read: async (eventId: string) => {
      const reply = await post(eventApi.read, { eventIdList: [eventId], source: false });
      const answer = reply.success ? reply.eventById[eventId] : undefined;
      return answer?.success ? answer.model : answer?.reason;
    },
    calendar: async () => {
      const filofax = await post(filofaxApi.read, {});
      return filofax.success ? filofax.events : [];
    },
    /** Returns the id of the meeting, or why there is none. */
    arrange: async (changes?: Partial<EventCreation>) => {
      const reply = await post(eventApi.createGeneric, lunch(changes));
      return reply.success ? reply.eventId : reply.reason;
    },
    changePeople: (eventId: string, change: MembershipChange) => post(eventApi.membership, { eventId, ...membershipJson(change) }),
    ballot: async (eventId: string) => {
      const reply = await post(ballotApi.read, { eventIdList: [eventId] });
      const answer = reply.success ? reply.ballotById[eventId] : undefined;
      return answer?.success ? answer.model : undefined;
    },
    vote: async (eventId: string, ...votes: readonly VoteJson[]) => {
      const { roaster = [] } = (await me.ballot(eventId)) ?? {};
      return post(ballotApi.vote, { eventId, ballotType: 'PERIOD', roasterJson: roaster, votes });
    },
    /** What the latest messages of a chat are, the oldest first. */
    latest: async (chatId: string, limit: number) => {
      const reply = await post(chatApi.blurbs, { chatId, cursor: null, blurbType: null, limit });
      return reply.success ? reply.chat.blurbs.map(({ blurbType, accountId }) => `${accountId} ${blurbType}`) : reply.reason;
    },
    /** The messages that wait for this session. */
    news: async () => (await post(channelApi.heartbeat, { progressId: '' })).channel ?? [],
  };
  await me.news(); // begins the session
  return me;
}
