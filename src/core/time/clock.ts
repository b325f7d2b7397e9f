import { tzName } from '@date-fns/tz/tzName';
import { tzOffset } from '@date-fns/tz/tzOffset';
import { Day, type TimeOfDay } from './day.api';
import { minuteAt, shownAt } from './home-zone';
import type { Period } from './period.api';
import { DAY, MINUTE } from './time-units';

type Looks = Readonly<Record<string, Intl.DateTimeFormatOptions>>;

const times = {
  time: { timeStyle: 'short' },
  exactTime: { timeStyle: 'medium' },
} satisfies Looks;

/** What stands beside other parts of a date, or where these are known. */
const parts = {
  weekday: { weekday: 'short' },
  longWeekday: { weekday: 'long' },
  weekdayAndNumber: { weekday: 'short', day: 'numeric' },
  month: { month: 'short' },
  monthAndYear: { month: 'short', year: 'numeric' },
  longMonthAndYear: { month: 'long', year: 'numeric' },
} satisfies Looks;

const dates = {
  ...parts,
  day: { weekday: 'long', day: 'numeric', month: 'short', year: 'numeric' },
  dayInTable: { weekday: 'short', day: 'numeric', month: 'short', year: 'numeric' },
  dayInList: { weekday: 'short', day: 'numeric', month: 'short' },
  shortDay: { day: 'numeric', month: 'short' },
  date: { day: 'numeric', month: 'short', year: 'numeric' },
  longDate: { dateStyle: 'long' },
  dayOfThisYear: { weekday: 'long', day: 'numeric', month: 'long' },
  dayOfOtherYears: { weekday: 'long', day: 'numeric', month: 'long', year: 'numeric' },
} satisfies Looks;

/** What ends by then, in minutes since midnight, ends in the night and belongs to the evening before. */
export const MORNING = 6 * 60;

/** In minutes: the day on which the clocks go forward. */
const SHORTEST_DAY = 23 * 60;

/** Making a format takes long. All write in UTC, so that one set serves every time zone. */
const formats = new Map<string, Intl.DateTimeFormat>();

/** Whether the clocks of a time zone go back in a night around that day. Lists ask for thousands of times. */
const nights = new Map<string, boolean>();

/** Of each time zone and offset. */
const zoneNames = new Map<string, string>();

/** Texts of `times`. Browsers take up to 0.4 ms to write a range, and lists have many equal ones. */
const ranges = new Map<string, string>();
const CACHE_SIZE = 1000;

/**
 * Writes days and times in the user's language, as the clocks of a time zone show them. Each format is for one purpose, and has its look in
 * English beside it. A `Day` is the same in every time zone.
 */
export class Clock {
  constructor(
    /** As in "Europe/Berlin". */
    readonly timezone: string,
    readonly language: string,
    /** The device's time zone. Times of another one name theirs. */
    private readonly home = timezone,
  ) {}

  /** The clock of another time zone. */
  in(timezone: string): Clock {
    return new Clock(timezone, this.language, this.home);
  }

  /** Times include a word such as "AM", and so need more space. */
  get hasDayPeriod(): boolean {
    return !!this.format('time').resolvedOptions().hour12;
  }

  /** Times name their zone, and so need more space. */
  get isAway(): boolean {
    return !!this.named('', new Date());
  }

  /** "10:45 AM", and "2:30 AM GMT+1" in the night that has this hour twice. */
  time(time: Date | TimeOfDay): string {
    const format = this.format('time');
    if (!(time instanceof Date)) return format.format(Date.UTC(2000, 0, 1, time.hour, time.minute));
    return [format.format(this.inUtc(time)), this.zoneOfTwice(time)].filter(Boolean).join(' ');
  }

  /** "10:45:07 AM" */
  exactTime(instant: Date): string {
    return this.format('exactTime').format(this.inUtc(instant));
  }

  /** "10:00 – 10:45 AM", "All day", and with a second date where it is needed: "8:00 PM – Thu, 18 Jun, 3:00 PM" */
  times(period: Period): string {
    const { start, end } = period;
    if (this.isLong(period)) return `${this.time(start)} – ${this.dayInList(end)}, ${this.time(end)}`;
    if (this.isAllDay(period)) return $localize`:@@agenda-lib.list.calendar_event.all_day:All day`;
    const twice = this.zoneOfTwice(start) ?? this.zoneOfTwice(end);
    const isOverChange = twice && this.zone(start) !== this.zone(end);
    if (isOverChange || !this.dayOf(start).equals(this.dayOf(end))) return this.unorderedTimes(start, end);
    const key = `${this.language} ${this.minute(start)} ${this.minute(end)}`;
    let text = ranges.get(key);
    if (text === undefined) {
      if (ranges.size >= CACHE_SIZE) ranges.clear();
      text = this.format('time').formatRange(this.inUtc(start), this.inUtc(end));
      ranges.set(key, text);
    }
    return twice ? `${text} ${twice}` : text;
  }

  /** In headings, and where there is room: "Wednesday, 17 Jun 2026" */
  day(day: Day | Date): string {
    return this.write('day', day);
  }

  /** In a list of what is near: "Wed, 17 Jun" */
  dayInList(day: Day | Date, last = day): string {
    return this.write('dayInList', day, last);
  }

  /** In a table whose rows may be years apart: "Wed, 17 Jun 2026" */
  dayInTable(day: Day | Date): string {
    return this.write('dayInTable', day);
  }

  /** Where there is little room: "17 Jun" */
  shortDay(day: Day | Date): string {
    return this.write('shortDay', day);
  }

  /** The same with the year, if that is not today's: "17 Jun 2027" */
  shortDate(day: Day, today: Day): string {
    return day.year === today.year ? this.shortDay(day) : this.date(day);
  }

  /** "17 Jun 2026", or "17 – 19 Jun 2026" */
  date(day: Day | Date, last = day): string {
    return this.write('date', day, last);
  }

  /** In a sentence, or beside the times of a session or meeting: "17 June 2026" */
  longDate(day: Day | Date, last = day): string {
    return this.write('longDate', day, last);
  }

  /** "17 Jun 2026, 10:45 AM" */
  dateAndTime(instant: Date): string {
    return `${this.date(instant)}, ${this.time(instant)}`;
  }

  /** The same where no heading names the zone: "17 Jun 2026, 10:45 AM (GMT+2)" */
  dateTimeAndZone(instant: Date): string {
    return this.named(this.dateAndTime(instant), instant);
  }

  /** Over a day's times: "Wednesday, 17 Jun 2026 (GMT+2)" */
  heading(day: Day): string {
    return this.named(this.day(day), day);
  }

  /** "Wed, 17 Jun, 2:00 – 2:30 PM", and without times for whole days. */
  period(period: Period): string {
    if (this.isAllDay(period)) return this.dayInList(...this.daysOf(period));
    return `${this.dayInList(period.start)}, ${this.times(period)}`;
  }

  /** Briefly, when something has happened: "10:45 AM", in the six days before "Tue", else "11 Mar", and "11 Mar 2025" in another year. */
  past(instant: Date, now: Date): string {
    const [day, today] = [this.dayOf(instant), this.dayOf(now)];
    const age = today.daysSince(day);
    if (age <= 0) return this.time(instant);
    if (age < 7) return this.part('weekday', day);
    return this.shortDate(day, today);
  }

  /** "Today", "Yesterday", "Wednesday, 11 March" and, of another year, "Tuesday, 11 March 2025" */
  pastDay(day: Day, today: Day): string {
    const days = day.daysSince(today);
    const text =
      days === 0 || days === -1
        ? new Intl.RelativeTimeFormat(this.language, { numeric: 'auto' }).format(days, 'day')
        : this.write(day.year === today.year ? 'dayOfThisYear' : 'dayOfOtherYears', day);
    return text.charAt(0).toUpperCase() + text.slice(1);
  }

  part(part: keyof typeof parts, day: Day | Date): string {
    return this.write(part, day);
  }

  /** Of a period, the first day. */
  dayOf(time: Date | Period): Day {
    return time instanceof Date ? Day.fromDate(time, this.timezone) : time.daysIn(this.timezone)[0];
  }

  /** The first and the last day on which a period is listed. */
  daysOf(period: Period): readonly [first: Day, last: Day] {
    const days = period.daysIn(this.timezone);
    const [first, last] = days;
    if (!period.isTimed || last.daysSince(first) !== 1) return days;
    const end = this.minute(period.end);
    const endsInNight = this.dayOf(period.end).equals(last) && end <= MORNING && end < this.minute(period.start);
    return endsInNight ? [first, first] : days;
  }

  /** Whether it is listed on several days. */
  isLong(period: Period): boolean {
    const [first, last] = this.daysOf(period);
    return !first.equals(last);
  }

  /** Whether it fills its days, from midnight to midnight. */
  isAllDay(period: Period): boolean {
    if (!period.isTimed || period.duration < SHORTEST_DAY) return !period.isTimed;
    const [first, last] = period.daysIn(this.timezone);
    return +first.startDate(this.timezone) === +period.start && +last.endDate(this.timezone) === +period.end;
  }

  /** Since midnight. */
  minute(instant: Date): number {
    return minuteAt(instant, this.timezone);
  }

  /** The instant at which it shows this time, in minutes since midnight: see `Day.instantAt`. */
  instantAt(day: Day, minute: number, after?: Date): Date {
    return day.instantAt(minute, this.timezone, after);
  }

  /** Both instants at which it shows this time, in the night that has it twice. */
  bothInstantsAt(day: Day, minute: number): readonly [first: Date, second: Date] | undefined {
    const first = this.instantAt(day, minute);
    const second = this.instantAt(day, minute, first);
    return second > first ? [first, second] : undefined;
  }

  /** Whether it then shows its time for the second time in a night. */
  isSecond(instant: Date): boolean {
    const [, second] = this.bothInstantsAt(this.dayOf(instant), this.minute(instant)) ?? [];
    return !!second && instant >= second;
  }

  /**
   * "GMT+2", or "PDT", as it is called then: the offset changes with the season. Of the day on which it does, "GMT+1, from 3:00 AM GMT+2". Of a
   * period whose end is in the other season, "GMT+1, at the end GMT+2".
   */
  zone(time: Day | Date | Period): string {
    if (!(time instanceof Date)) {
      const [before, after] = this.boundsOf(time).map((it) => this.zone(it));
      if (before === after) return after!;
      return time instanceof Day
        ? $localize`:@@clock.zone_changes:${before}:before:, from ${this.timeOfChange(time)}:time: ${after}:after:`
        : $localize`:@@clock.zone_changes_within:${before}:before:, at the end ${after}:after:`;
    }
    const key = `${this.timezone} ${tzOffset(this.timezone, time)}`;
    let name = zoneNames.get(key);
    if (name === undefined) zoneNames.set(key, (name = tzName(this.timezone, time, 'short')));
    return name;
  }

  /**
   * The name of the zone if the other clock shows another time then. Whoever shows such a time names its zone, and that of a period beside both its
   * times.
   */
  zoneUnlike(other: Clock, time: Day | Date | Period): string | undefined {
    return this.boundsOf(time).every((it) => tzOffset(this.timezone, it) === tzOffset(other.timezone, it)) ? undefined : this.zone(time);
  }

  /**
   * A text with times of this clock, followed by its zone if the device shows other times on that day: "2:00 – 2:30 PM (GMT+2)". Times that come twice
   * in a night name theirs already.
   */
  named(text: string, time: Day | Date | Period): string {
    const zone = this.zoneMissingIn(text, time);
    return zone ? `${text} (${zone})` : text;
  }

  /** The same zone, to write it beside the text. */
  zoneMissingIn(text: string, time: Day | Date | Period): string | undefined {
    const zone = this.zoneUnlike(this.in(this.home), time);
    return zone && this.boundsOf(time).every((it) => text.includes(this.zone(it))) ? undefined : zone;
  }

  /** The zone of a time that the clocks show twice in its night, which tells one from the other. */
  private zoneOfTwice(instant: Date): string | undefined {
    const date = Math.floor(instant.getTime() / DAY);
    const key = `${this.timezone} ${date}`;
    let goesBack = nights.get(key);
    if (goesBack === undefined) {
      const [before, after] = [date - 1, date + 2].map((it) => tzOffset(this.timezone, new Date(it * DAY)));
      nights.set(key, (goesBack = before! > after!));
    }
    if (!goesBack) return undefined;
    return this.bothInstantsAt(this.dayOf(instant), this.minute(instant)) && this.zone(instant);
  }

  private boundsOf(time: Day | Date | Period): readonly [first: Date, last: Date] {
    if (time instanceof Date) return [time, time];
    if (!(time instanceof Day)) return [time.start, time.end];
    return [time.startDate(this.timezone), new Date(time.endDate(this.timezone).getTime() - 1)];
  }

  /** When the clocks have changed on that day: "3:00 AM", whether they go from 2:00 to 3:00 or back, but "11:00 PM" if they go back at midnight. */
  private timeOfChange(day: Day): string {
    let [before, after] = this.boundsOf(day).map(Number) as [number, number];
    const [old, now] = [before, after].map((it) => tzOffset(this.timezone, new Date(it)));
    while (after - before > 1) {
      const middle = Math.floor((before + after) / 2);
      if (tzOffset(this.timezone, new Date(middle)) === old) before = middle;
      else after = middle;
    }
    const later = after + Math.max(old!, now!) * MINUTE;
    return this.format('time').format(later % DAY ? later : after + now! * MINUTE);
  }

  /** With what the language puts between and after two times, as in "22:30–01:00 Uhr". Browsers would add dates, or write equal times once. */
  private unorderedTimes(start: Date, end: Date): string {
    const texts = { startRange: this.time(start), endRange: this.time(end) };
    return this.format('time')
      .formatRangeToParts(0, DAY / 2)
      .flatMap(({ source, value }, i, parts) => {
        if (source !== 'shared') return source === parts[i - 1]?.source ? [] : texts[source];
        return i === parts.length - 1 && this.zoneOfTwice(end) ? [] : value; // no "Uhr" behind a zone
      })
      .join('');
  }

  private write(look: keyof typeof dates, day: Day | Date, last = day): string {
    const format = this.format(look);
    return day === last ? format.format(this.inUtc(day)) : format.formatRange(this.inUtc(day), this.inUtc(last));
  }

  /** The instant at which clocks in UTC show the same. */
  private inUtc(time: Day | Date): number {
    return time instanceof Day ? time.valueOf() : shownAt(time, this.timezone);
  }

  private format(look: keyof typeof dates | keyof typeof times): Intl.DateTimeFormat {
    const key = `${this.language} ${look}`;
    let format = formats.get(key);
    if (!format) {
      const options: Intl.DateTimeFormatOptions = { ...dates, ...times }[look];
      // American times, but not American dates: these have the month first.
      const language = look in dates && /^en/i.test(this.language) ? 'en-001' : this.language;
      const make = (changes?: Intl.DateTimeFormatOptions) => new Intl.DateTimeFormat(language, { ...options, ...changes, timeZone: 'UTC' });
      format = make();
      if (options.month === 'short') {
        const written = format.formatToParts(0);
        // Beside words, as in "30 de diciembre de 2026", nobody shortens the month.
        if (written.some(({ type, value }) => type === 'literal' && /\p{L}/u.test(value))) format = make({ month: 'long' });
        // Some languages have a number in its place: "01/01/2027", not "1/01/2027".
        else if (options.day && written.some(({ type, value }) => type === 'month' && /^\d/.test(value))) format = make({ day: '2-digit' });
      }
      formats.set(key, format);
    }
    return format;
  }
}
