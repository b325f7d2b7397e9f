/*
 * Pins the bodies of both ballot requests. The store has no options for this meeting, so
 * roasterJson is empty, and a NONE is sent as it is.
 */
import { get, wireFormat } from '../wire-format.testing';
import { PeriodBallotService, Vote } from './period-ballot.service';

wireFormat([
  [
    '/api/v1/ballot/reject',
    () => get(PeriodBallotService).reject('talk', 'Sorry'),
    { eventId: 'talk', ballotType: 'PERIOD', rejectionReason: '', personalMessage: 'Sorry' },
  ],
  [
    '/api/v1/ballot/vote',
    () => get(PeriodBallotService).vote('talk', [Vote.YES, Vote.NONE]),
    { eventId: 'talk', ballotType: 'PERIOD', roasterJson: [], votes: ['YES', 'NONE'] },
  ],
]);
