/*
 * Runs LogService on a console captured by captureConsole, whose five methods all end in one mock.
 * A test writes through target and reads back through the service. Lines wait in the store until
 * list() polls them into the service's entries, while toJson() reads those entries without
 * polling, so its result is empty until list() has run.
 */
import { TestBed } from '@angular/core/testing';
import { OrgEventId } from '../ids/org-ids';
import { captureConsole } from './console-log-store';
import { LogLevel } from './log-level';
import { LogService } from './log.service';

describe('LogService', () => {
  const output = vi.fn();
  let target: Parameters<typeof captureConsole>[0];
  let service: LogService;

  beforeEach(() => {
    output.mockClear();
    target = { debug: output, info: output, log: output, warn: output, error: output };
    // The service reads this global once, in a field initializer, so the stub must be in place
    // before the inject below.
    vi.stubGlobal('consoleLogStore', captureConsole(target));
    service = TestBed.inject(LogService);
  });
  afterEach(() => vi.unstubAllGlobals());

  const messages = () => service.list().map(({ message }) => message);

  it('keeps every line with its level and time', () => {
    // The clock stands at 1000 only while the lines are written, so the expected date is that of
    // the capture, not of the later list().
    vi.useFakeTimers({ now: 1000 });
    target.debug('a', 1);
    target.log('b');
    vi.useRealTimers();
    expect(service.toJson()).toEqual([]);
    expect(service.list().map(({ level }) => level)).toEqual([LogLevel.DEBUG, LogLevel.DEFAULT]);
    expect(service.toJson()[0]).toEqual({ level: 'DEBUG', date: 1000, message: 'a 1' });
  });

  it('answers earlier lines again until it is cleared, and loses none in between', () => {
    target.info('a');
    expect(messages()).toEqual(['a']);
    target.info('b');
    expect(messages()).toEqual(['a', 'b']);
    target.info('c');
    // 'c' still waits in the store here: clear() drops only 'a' and 'b', and the next list()
    // fetches 'c'.
    service.clear();
    expect(messages()).toEqual(['c']);
  });

  it('shows secrets neither in the console nor in the log', () => {
    target.warn('reply', { jwt: 'SECRET' }, new URL('https://x.test/?otp=SECRET'), new Error('token=SECRET'));
    expect(`${output.mock.calls} ${messages()}`).not.toContain('SECRET');
  });

  it('writes objects as a reader needs them', () => {
    const circular = { self: {} };
    circular.self = circular;
    const error = new Error('broken');
    target.error([OrgEventId.make('org', 'event')], { error }, circular, null, undefined);
    expect(messages()[0]).toMatch(/^\["org-event"\] \{"error":"Error: broken.*\} \{"self":"\[Circular\]"\} null undefined$/);
  });

  it('writes the first values of a large object, and how many it left out', () => {
    // Of the 30 fields, f0 to f17 are kept, which makes 18 and leaves 12 to be counted as
    // discarded.
    const entity = Object.fromEntries(Array.from({ length: 30 }, (_, i) => [`f${i}`, i]));
    target.info(entity);
    expect(messages()[0]).toMatch(/^\{"f0":0,.*"f17":17\} \(12 values discarded\)$/);
  });

  it('never breaks the code that logs', () => {
    // JSON.stringify throws on a BigInt, so the line has to fall back to the object's plain string
    // form.
    target.info({ size: 1n });
    expect(messages()).toEqual(['[object Object]']);
  });

  it('forgets the oldest lines of a long run', () => {
    // 1,500 lines stay below the service's own limit of 5,000, so it is the store that cuts them
    // to 1,000.
    for (let i = 0; i < 1_500; i++) target.log(i);
    expect(messages()).toHaveLength(1_000);
    expect(messages().at(-1)).toBe('1499');
  });

  it('works without a captured console', () => {
    vi.stubGlobal('consoleLogStore', undefined);
    const error = vi.spyOn(console, 'error').mockReturnValue();
    // beforeEach has already created the service with a store; without the reset, inject would
    // return that instance and log no error.
    TestBed.resetTestingModule();
    service = TestBed.inject(LogService);
    expect(error).toHaveBeenCalledOnce();
    expect(service.list()).toEqual([]);
    error.mockRestore();
  });
});
