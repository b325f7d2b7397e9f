/*
 * Checks the times that somebody proposes for a meeting and turns them into the fields that the
 * meeting then stores. The times are checked first, and the deadline only if there are several,
 * since a single time is fixed without a vote. Whole days are judged in the time zone of the
 * caller's account. Refusals are thrown, so nothing is returned for times that fail.
 */
import { Period, type PeriodJson } from '../../../src/core/time/period.api';
import type { EventCreation } from '../../../src/repositories/event/event.api';
import { isTooLongForCall } from '../../../src/repositories/event/meeting-rules';
import { EventType, isVideocall } from '../../../src/repositories/organization/event-type';
import { latestStart, rangeOf } from '../../records/period-range';
import { clock } from '../../server/clock';
import { type Caller, refuse } from '../../server/protocol';
import { zoneOf } from '../accounts/own-account';
import { refuseWith } from '../../records/refuse-with';
import { systemTexts as texts } from '../../world/words';
import { refusePast } from './meeting-access';
import { keyOf } from './meeting-state';
import type { Meeting } from './meetings.data';

/**
 * The fields that depend on each other: either period is set, or periodCollection, dueDate and
 * votes are.
 */
type Times = Pick<Meeting, 'period' | 'periodCollection' | 'dueDate' | 'votes' | 'timezone'>;

/** What a meeting has after its times were proposed: one is fixed, several are voted on. Whoever proposes them has time at each. */
export function proposed(
  caller: Caller,
  eventType: string,
  { periodCollection, dueDate }: Pick<EventCreation, 'periodCollection' | 'dueDate'>,
): Times {
  const { periods } = periodCollection;
  checkTimes(caller, eventType, periods);
  const timezone = zoneOf(caller.account);
  // The undefined fields are written out so that spreading the result over a meeting also clears
  // an earlier poll. A dueDate sent along is ignored.
  if (periods.length === 1) return { timezone, period: periods[0], periodCollection: undefined, dueDate: undefined, votes: undefined };
  checkDueDate(caller, periods, dueDate);
  return { timezone, period: undefined, periodCollection, dueDate, votes: { [caller.account.id]: periods.map(() => 'YES' as const) } };
}

/** Refuses times at which nobody can meet. Those in `held` may be over, because a vote on them has begun earlier. */
export function checkTimes(caller: Caller, eventType: string, periods: readonly PeriodJson[], held: readonly PeriodJson[] = []): void {
  const read = periods.map((it) => Period.fromJson(it));
  // Refuses an empty list and repeated times: two periods with the same key give a set of 1, less
  // than 2.
  if (!read.length || new Set(read.map(({ key }) => key)).size < read.length) throw refuse('BAD_REQUEST');
  if (isVideocall(EventType.fromJson(eventType)) && read.some(isTooLongForCall))
    throw refuseWith(
      caller,
      texts(
        'Video call cannot be longer than 6 hours.',
        'Ein Videoanruf kann nicht länger als 6 Stunden dauern.',
        'Un appel vidéo ne peut pas durer plus de 6 heures.',
        'Una videollamada no puede durar más de 6 horas.',
        'Uma videochamada não pode durar mais de 6 horas.',
      ),
    );
  const known = held.map(keyOf);
  // A period that ends at this very moment is past; one that has begun but not ended is not.
  const isPast = (period: PeriodJson) => rangeOf(period, zoneOf(caller.account)).end.getTime() <= clock.now();
  if (periods.some((it) => isPast(it) && !known.includes(keyOf(it)))) throw refusePast(caller);
}

/** Forms keep some minutes more, because a request takes its time. */
export function checkDueDate(caller: Caller, periods: readonly PeriodJson[], dueDate: number): void {
  if (dueDate <= clock.now())
    throw refuseWith(
      caller,
      texts(
        'There is no time left to vote. Choose a later one.',
        'So bleibt keine Zeit zum Abstimmen. Wählen Sie eine spätere.',
        'Il ne reste plus de temps pour voter. Choisissez une heure plus tardive.',
        'No queda tiempo para votar. Elige una hora posterior.',
        'Não resta tempo para votar. Escolha uma hora mais tarde.',
      ),
    );
  // Only the latest start counts: with times in 5 and 6 hours, a deadline in exactly 6 hours
  // passes, even though the first has begun by then. An empty list would make the maximum minus
  // infinity and refuse any deadline.
  const latest = periods.map((it) => latestStart(it, zoneOf(caller.account)));
  if (dueDate > Math.max(...latest))
    throw refuseWith(
      caller,
      texts(
        'The vote has to end before the last time begins.',
        'Die Abstimmung muss vor der letzten Zeit enden.',
        'Le vote doit se terminer avant le début du dernier horaire.',
        'La votación debe terminar antes de que empiece el último horario.',
        'A votação tem de terminar antes do início do último horário.',
      ),
    );
}
