/**
 * Tests of every kind start at this moment, a Wednesday morning during the sample event. Their clock runs on from there. To skip a wait, or to let
 * the time stand still, take `page.clock`, or fake timers. Who jumps over hours in a browser has to move the sample backend's `clock` as well: the
 * app takes the time from each answer.
 */
export const testStart = Date.parse('2026-06-17T11:10+02:00');
export const testTimeZone = 'Europe/Berlin';

/** Shifts `Date` by this many milliseconds; timers are not affected. Also injected into pages, so it must not use outer variables. */
export function shiftDate(offset: number): void {
  const realNow = Date.now;
  const now = (Date.now = () => realNow() + offset);
  globalThis.Date = new Proxy(Date, { construct: (type, args, subtype) => Reflect.construct(type, args.length ? args : [now()], subtype) });
}
