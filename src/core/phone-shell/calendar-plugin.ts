/** Reads the calendars of the device. It must not be called while a call is running. */
export interface CalendarPlugin {
  listCalendars(): Promise<readonly DeviceCalendar[]>;
  listEventsInRange(start: Date, end: Date): Promise<readonly DeviceCalendarEntry[]>;
}

export interface DeviceCalendar {
  readonly id: string;
  readonly name: string;
}

export type DeviceCalendarEntry = IosCalendarEntry | AndroidCalendarEntry;

export interface IosCalendarEntry {
  readonly id: string;
  /** The calendar's name. */
  readonly calendar: string;
  readonly title?: string;
  readonly message?: string;
  readonly location?: string;
  /** Texts of a date and a time. */
  readonly startDate?: string;
  readonly endDate?: string;
}

export interface AndroidCalendarEntry {
  readonly id: string;
  readonly calendar_id: string;
  readonly title?: string;
  readonly eventLocation?: string;
  /** In milliseconds. */
  readonly dtstart?: number;
  readonly dtend?: number;
  readonly allDay?: boolean;
}
