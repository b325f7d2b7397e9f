import { tzOffset } from '@date-fns/tz/tzOffset';
import { MINUTE } from './time-units';

const parts = ['FullYear', 'Month', 'Date', 'Day', 'Hours', 'Minutes'] as const;

/**
 * Keeps the local times of `Date` in this time zone until the page is loaded anew, also when the device is now in another one. All days and
 * times that the page holds were made there, and those that are entered would not fit them.
 */
export function keepLocalTimes(zone: string): void {
  const { Date: NativeDate } = globalThis;
  const offset = (time: number) => tzOffset(zone, new NativeDate(time)) * MINUTE;
  /** A date whose fields in UTC are the local ones, and back. */
  const toFields = (date: Date) => new NativeDate(date.getTime() + offset(date.getTime()));
  const fromFields = (fields: number) => fields - offset(fields - offset(fields));

  const methods: Record<string, (this: Date, ...values: [number]) => number> = {};
  methods['getTimezoneOffset'] = function () {
    return -offset(this.getTime()) / MINUTE;
  };
  for (const part of parts) {
    methods[`get${part}`] = function () {
      return toFields(this)[`getUTC${part}`]();
    };
    if (part === 'Day') continue;
    methods[`set${part}`] = function (...values) {
      return this.setTime(fromFields(toFields(this)[`setUTC${part}`](...values)));
    };
  }
  Object.assign(NativeDate.prototype, methods);
  globalThis.Date = new Proxy(NativeDate, {
    construct: (type, args: [number, number], subtype) =>
      Reflect.construct(type, args.length > 1 ? [fromFields(NativeDate.UTC(...args))] : args, subtype) as Date,
  });
}
