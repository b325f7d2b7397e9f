import type { CreditConfigJson, CreditJson } from '../../../src/repositories/credit/credit.api';
import { recordsIn } from '../../records/entities';
import type { Person } from '../people/people.data';
import { seatId } from './seats';
import type { Session } from '../programme/sessions.data';
import type { World } from '../../world';

/** The credits that an event grants its participants, and the prices of seats and ratings. */
export type CreditConfig = CreditConfigJson & { readonly id: string };

/** At the Harbour Summit, everybody can take part in ten sessions. */
export const seatCredits: CreditConfig = { id: 'summit', mtime: 0, enrollment: { initial: { amount: 10 }, price: { amount: 1 } } };

type Price = NonNullable<Session['price']>;

/** The first amount that is set; in each price, one for the person's ticket precedes the general one. */
function amountFor({ tickets }: Person, ...prices: readonly (Price | null | undefined)[]): number | undefined {
  const amounts = prices.flatMap((price) => [...(tickets ?? []).map((ticket) => price?.byTicket?.[ticket]), price?.amount]);
  return amounts.find((it) => it !== undefined && it !== null);
}

export function creditOf(world: World, person: Person): CreditJson {
  const { orgId, profileId } = person;
  const { mtime = 0, enrollment, voteVendor } = world.creditConfig.get(orgId) ?? {};
  const budget = (initial: number | undefined, spent: readonly number[]) =>
    initial === undefined ? {} : { initial, remaining: initial - spent.reduce((a, b) => a + b, 0) };

  const taken = recordsIn(world.session, orgId).filter((it) => world.seat.get(seatId(it.eventId, profileId))?.state === 'ENROLLED');
  const scores = recordsIn(world.exhibitor, orgId).map((it) => it.visits?.[profileId]?.rating?.score ?? 0);
  return {
    mtime,
    enrollment: budget(
      amountFor(person, enrollment?.initial),
      taken.map((it) => priceOf(world, it, person)),
    ),
    voteVendor: budget(
      amountFor(person, voteVendor?.initial),
      scores.map((score) => creditsFor(world, orgId, score)),
    ),
  };
}

/** What a rating of an exhibitor costs. Its score arrives as a whole percentage of the most that can be given. */
export function creditsFor({ event }: World, orgId: string, score = 0): number {
  return Math.round(score * (event.get(orgId)?.vendorRating?.limit ?? 0));
}

/** What a seat in the session costs. */
export function priceOf(world: World, { orgId, price }: Session, person: Person): number {
  return amountFor(person, price, world.creditConfig.get(orgId)?.enrollment?.price) ?? 0;
}
