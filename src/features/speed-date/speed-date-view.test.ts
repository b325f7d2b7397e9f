import { ReferenceDate } from '@core/time/reference-date';
import { MINUTE, SECOND } from '@core/time/time-units';
import { TimedPeriod } from '@core/time/period.api';
import { EventState } from '@repositories/event/event-readers';
import type { LectureModel } from '@repositories/lecture/lecture.service';
import type { StateMessage } from './match-server.api';
import { partnerAt, type Progress, speedDateScreen } from './speed-date-view';

const start = new Date('2026-06-17T09:00:00Z');
const period = TimedPeriod.fromStartDate(start, 45);
const lecture = { isNormal: () => true, period, speedDate: { isEnabled: true, duration: 5 } } as LectureModel;
const missing = { isNormal: () => false, isSpecialNetwork: () => false, isSpecialPermission: () => false } as LectureModel;

const league = { period: period.toJson(), roundDuration: 5 };
const match = { matchId: 'm', clients: ['anna', 'ben'], score: {}, until: '2026-06-17T09:05:00Z' };
const state = (fields: Partial<StateMessage>): Progress => ({ cmd: 'state', serverTime: '', clientId: 'anna', leagueId: 'l', ...fields });
const goAway = (reason: string): Progress => ({ cmd: 'go-away', serverTime: '', reason, message: '' });

it.each<[string, Progress, object]>([
  ['nothing yet', 'CONNECTING', { state: 'CONNECTING' }],
  ['no league', state({}), { state: 'CONNECTING' }],
  ['a match', state({ league, match }), { state: 'IN_CALL', matchId: 'm', until: new Date(match.until) }],
  ['the first round', state({ league: { ...league, scheduled: start.toISOString() } }), { state: 'BEFORE_START' }],
  ['a later round', state({ league: { ...league, scheduled: '2026-06-17T09:01:00Z' } }), { state: 'WAIT_TURN' }],
  ['no further round', state({ league }), { state: 'WAIT_TURN' }],
  ['that the user is there twice', goAway('DUPLICATE_CLIENT_ID'), { state: 'ERROR', message: expect.stringContaining('already') }],
  ['an unknown reason', goAway('FULL_MOON'), { state: 'ERROR', message: expect.stringContaining('cannot') }],
  ['nothing, as the user is a visitor', 'VISITOR', { state: 'CLOSED' }],
  ['that there is no video', 'NO_VIDEO', { state: 'ERROR', message: expect.stringContaining('video') }],
])('shows a speed date of which the match server says %s', (_, progress, expected) => {
  expect(speedDateScreen(lecture, progress, new ReferenceDate(start))).toMatchObject(expected);
});

it('has ended only at its end', () => {
  expect(speedDateScreen(lecture, state({ league }), new ReferenceDate(period.end))).toEqual({ state: 'FINISHED' });
});

it('ends for those who wait when the session is cancelled, and for the others after their talk', () => {
  const cancelled = { isNormal: () => true, period, eventState: EventState.CANCELED } as LectureModel;
  const scheduled = '2026-06-17T09:01:00Z';
  const stateWith = (fields: Partial<StateMessage>) => speedDateScreen(cancelled, state(fields), new ReferenceDate(start)).state;
  expect(stateWith({ league: { ...league, scheduled } })).toBe('FINISHED');
  expect(stateWith({ league, match })).toBe('IN_CALL');
});

it('lets people wait for the beginning inside', () => {
  const before = new ReferenceDate(new Date(start.getTime() - 2.5 * MINUTE));
  const screen = speedDateScreen(lecture, state({ league: { ...league, scheduled: start.toISOString() } }), before);
  expect(screen).toEqual({ state: 'BEFORE_START', waitingRoom: { duration: 5, startsIn: 3 * MINUTE, canEnter: false } });
});

it('says that a session cannot be shown, instead of connecting for ever', () => {
  expect(speedDateScreen(missing, 'CONNECTING', new ReferenceDate(start))).toMatchObject({ state: 'ERROR' });
});

it.each([
  [
    ['anna', 'ben'],
    ['ben', 'ben', 'ben'],
  ],
  [
    ['ben', 'anna', 'vera'],
    ['ben', 'vera', 'ben'],
  ],
  [['anna'], [undefined, undefined, undefined]],
])('of %j, Anna sees %j, for ten seconds each', (clients, expected) => {
  const progress = state({ league, match: { ...match, clients } });
  expect([0, 10, 20].map((seconds) => partnerAt(progress, 'anna', new Date(start.getTime() + seconds * SECOND)))).toEqual(expected);
});
