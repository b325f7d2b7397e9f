import { MINUTE, SECOND } from '../../../src/core/time/time-units';
import type { StateMessage } from '../../../src/features/speed-date/match-server.api';
import { newId } from '../../records/entities';
import type { Session } from '../programme/sessions.data';

/** A round ends this long before the next one begins. */
const BREAK = 15 * SECOND;
/** Who comes when less of a round is left talks until the end of the next one. */
const SHORTEST_TALK = 20 * SECOND;
/** How long the place of somebody is kept whose connection is lost. */
const LONGEST_ABSENCE = 20 * SECOND;

interface Talk {
  readonly matchId: string;
  readonly clients: readonly string[];
  readonly until: number;
}

interface Person {
  readonly clientId: string;
  /** Those with whom the person has talked. */
  readonly met: Set<string>;
  talk?: Talk;
  goneSince?: number;
}

/** The people of one speed date. Who waits is paired with somebody new as soon as there is one, until the speed date ends. */
export class League {
  private readonly people = new Map<string, Person>();

  /** `readSession` has the session as it is now: organisers may change its end. `mayMeet` says no of two people if one of them has blocked the other. */
  constructor(
    private readonly readSession: () => Session,
    private readonly mayMeet: (one: string, other: string) => boolean,
  ) {}

  private get session(): Session {
    return this.readSession();
  }

  /** Somebody who comes back after a lost connection keeps their place. */
  join(clientId: string, now: number): void {
    const known = this.people.get(clientId);
    if (known?.goneSince) known.goneSince = undefined;
    else this.people.set(clientId, { clientId, met: new Set() });
    this.follow(now);
  }

  /** The connection is lost. */
  lose(clientId: string, now: number): void {
    const person = this.people.get(clientId);
    if (person) person.goneSince = now;
  }

  leave(clientId: string, now: number): void {
    this.people.delete(clientId);
    this.follow(now);
  }

  /** Ends and begins talks. */
  follow(now: number): void {
    for (const { clientId, goneSince } of this.people.values())
      if (goneSince && goneSince + LONGEST_ABSENCE <= now) this.people.delete(clientId);
    for (const person of this.people.values()) {
      const { talk } = person;
      if (talk && (talk.until <= now || !talk.clients.every((it) => this.people.has(it)))) person.talk = undefined;
    }
    const { period, eventState } = this.session;
    if (eventState === 'CANCELED' || now < period.start || now > period.end - SHORTEST_TALK) return;

    const isFree = ({ talk, goneSince }: Person) => !talk && !goneSince;
    const people = [...this.people.values()];
    for (const person of people) {
      const isNew = ({ clientId, met }: Person) => !met.has(person.clientId) && !person.met.has(clientId);
      const partner = people.find((it) => it !== person && isFree(it) && isNew(it) && this.mayMeet(person.clientId, it.clientId));
      if (isFree(person) && partner) this.pair(person, partner, now);
    }
  }

  stateOf(clientId: string, now: number): Pick<StateMessage, 'league' | 'match'> {
    const talk = this.people.get(clientId)?.talk;
    const next = this.nextRound(now);
    const { start, end } = this.session.period;
    return {
      league: { period: { start, end }, roundDuration: this.roundLength / MINUTE, scheduled: !talk && next ? textOf(next) : undefined },
      match: talk && { matchId: talk.matchId, clients: talk.clients, score: {}, until: textOf(talk.until) },
    };
  }

  private pair(person: Person, partner: Person, now: number): void {
    const { end } = this.session.period;
    const roundEnd = (this.nextRound(now) ?? end) - BREAK;
    const until = Math.min(roundEnd < now + SHORTEST_TALK ? roundEnd + this.roundLength : roundEnd, end);
    const talk = { matchId: newId(), clients: [person.clientId, partner.clientId], until };
    for (const it of [person, partner]) it.talk = talk;
    person.met.add(partner.clientId);
    partner.met.add(person.clientId);
  }

  private get roundLength(): number {
    return (this.session.speedDate?.duration ?? 1) * MINUTE;
  }

  /** The first round begins with the session, and none after its end. */
  private nextRound(now: number): number | undefined {
    const { start, end } = this.session.period;
    const round = now < start ? 0 : Math.floor((now - start) / this.roundLength) + 1;
    const next = start + round * this.roundLength;
    return next < end ? next : undefined;
  }
}

function textOf(time: number): string {
  return new Date(time).toISOString();
}
