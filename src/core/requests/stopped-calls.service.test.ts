/*
 * Plays sequences of calls against `StoppedCallsService` and checks what it reports after the last
 * one. A fake clock spaces the calls, as the service also judges by age. Counts carry over between
 * the `seen` calls of one test.
 */
import { MINUTE, SECOND } from '../time/time-units';
import { StoppedCallsService } from './stopped-calls.service';

describe('StoppedCallsService', () => {
  let service: StoppedCallsService;
  /** Calls to these addresses end one after the other, each a second after the one before. A "-" stands for no answer, a "!" for a failure. */
  const seen = (calls: string): boolean => {
    for (const call of calls.split(' ')) {
      vi.advanceTimersByTime(SECOND);
      service.ended(call.replace(/[-!]/, ''), !call.startsWith('-'), call.startsWith('!'));
    }
    return service.areStopped.value;
  };

  beforeEach(() => {
    vi.useFakeTimers();
    service = new StoppedCallsService();
  });
  afterEach(() => vi.useRealTimers());

  // An answer adds one to each loss not yet counted: in the first row `visitors` goes 0, 1, 2, 3
  // and passes the limit of 2. In the last row its own answers reset it, so it never gets beyond
  // 1.
  it.each([
    { name: 'one call gets no answer while others do', calls: '-visitors room -visitors chat -visitors room', areStopped: true },
    { name: 'another one fails in the backend', calls: '-visitors !room -visitors !chat -visitors !room chat', areStopped: false },
    { name: 'the backend has recovered', calls: '-visitors !room -visitors !chat -visitors !room chat room', areStopped: true },
    { name: 'nothing gets an answer', calls: '-visitors -room -visitors -chat -visitors -room -visitors room', areStopped: false },
    {
      name: 'each gets lost now and then',
      calls: '-visitors room -room visitors -visitors room visitors -visitors room',
      areStopped: false,
    },
  ])('says $areStopped when $name', ({ calls, areStopped }) => {
    expect(seen(calls)).toBe(areStopped);
  });

  it('no longer speaks of a call that gets an answer, or that nobody sends any more', () => {
    expect(seen('-visitors room -visitors room -visitors room')).toBe(true);
    expect(seen('visitors')).toBe(false);
    expect(seen('-visitors room -visitors room -visitors room')).toBe(true);
    // The count is still 3, but the loss is now older than 70 seconds. The call to `room` is
    // needed because only `ended` works out the state again.
    vi.advanceTimersByTime(2 * MINUTE);
    expect(seen('room')).toBe(false);
  });
});
