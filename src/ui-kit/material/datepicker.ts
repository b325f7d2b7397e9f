import { inject, Injectable, LOCALE_ID, type Provider } from '@angular/core';
import { DateAdapter, MAT_DATE_FORMATS, MAT_DATE_LOCALE, type MatDateFormats } from '@angular/material/core';
import { MatDatepickerIntl } from '@angular/material/datepicker';
import { DateFnsAdapter, MAT_DATE_FNS_FORMATS } from '@angular/material-date-fns-adapter';
import { Day } from '@core/time/day.api';
// eslint-disable-next-line no-restricted-syntax -- `parse` sets the fields of a `FieldDate`
import { isValid, type Locale, parse } from 'date-fns';
import { de } from 'date-fns/locale/de';
import { enGB } from 'date-fns/locale/en-GB';
import { enUS } from 'date-fns/locale/en-US';
import { es } from 'date-fns/locale/es';
import { fr } from 'date-fns/locale/fr';
import { pt } from 'date-fns/locale/pt';
import { fieldOf, utcDate } from '../period-select/field-date';

const locales: Readonly<Record<string, Locale>> = { de, es, fr, 'pt-PT': pt };

/** American times, but not American dates, as everywhere. */
const en: Locale = { ...enUS, formatLong: { ...enUS.formatLong, date: enGB.formatLong.date } };

/**
 * For the `providers` of a component with `MatDatepickerModule` or `MatTimepickerModule`, so that they use the user's language.
 * Providers of a module or a route do not reach the calendar, since it opens in an overlay.
 */
export function provideDatepicker(): Provider[] {
  return [
    { provide: MAT_DATE_LOCALE, useFactory: () => locales[inject(LOCALE_ID)] ?? en },
    { provide: DateAdapter, useClass: FieldDateAdapter },
    { provide: MAT_DATE_FORMATS, useFactory: () => formats(inject<Locale>(MAT_DATE_LOCALE)) },
    { provide: MatDatepickerIntl, useFactory: () => Object.assign(new MatDatepickerIntl(), texts) },
  ];
}

/** The first year with four digits. */
const FIRST_YEAR = 1000;

/**
 * Makes each `FieldDate` that a field or a calendar gives. It knows only the formats below: the adapter of the library first takes a text for an ISO
 * date, in which "31" is a century. "17/03/202" is on its way to another year.
 */
@Injectable()
class FieldDateAdapter extends DateFnsAdapter {
  override clone(date: Date): Date {
    return utcDate(date);
  }

  override createDate(year: number, month: number, date: number): Date {
    return utcDate(Date.UTC(year, month, date));
  }

  override today(): Date {
    return fieldOf(Day.today()) as unknown as Date;
  }

  override parse(value: unknown, formats: string | string[]): Date | null {
    const date = this.read(String(value ?? ''), formats);
    return date && date.getUTCFullYear() < FIRST_YEAR ? this.invalid() : date;
  }

  /** Also "2230", "10:30pm" and "10 p.m.". Three digits are on their way to four. */
  override parseTime(value: unknown, formats: string | string[]): Date | null {
    const text = String(value ?? '').trim();
    return this.read(text.replace(/^(\d\d)(\d\d)$/, '$1:$2').replace(/\s*([ap])\.?m\.?$/i, ' $1m'), formats);
  }

  private read(text: string, formats: string | string[]): Date | null {
    if (!text) return null;
    const dates = [formats].flat().map((it) => parse(text, it, this.today(), { locale: this.locale }));
    return dates.find(isValid) ?? this.invalid();
  }
}

/** Parses two-digit years, and in every language 24-hour times and hours alone. */
function formats(locale: Locale): MatDateFormats {
  const shortYear = (locale.formatLong.date({ width: 'short' }) as string).replace(/y+/, 'yy');
  return { ...MAT_DATE_FNS_FORMATS, parse: { dateInput: [shortYear, 'P', 'yyyy-MM-dd'], timeInput: ['p', 'HH:mm', 'h a', 'H'] } };
}

const texts: Partial<MatDatepickerIntl> = {
  calendarLabel: $localize`:@@time_lib.calendar.label:Calendar`,
  openCalendarLabel: $localize`:@@time_lib.calendar.open:Open the calendar`,
  closeCalendarLabel: $localize`:@@time_lib.calendar.close:Close the calendar`,
  prevMonthLabel: $localize`:@@time_lib.calendar.previous_month:Previous month`,
  nextMonthLabel: $localize`:@@time_lib.calendar.next_month:Next month`,
  prevYearLabel: $localize`:@@time_lib.calendar.previous_year:Previous year`,
  nextYearLabel: $localize`:@@time_lib.calendar.next_year:Next year`,
  prevMultiYearLabel: $localize`:@@time_lib.calendar.previous_years:Previous years`,
  nextMultiYearLabel: $localize`:@@time_lib.calendar.next_years:Next years`,
  switchToMonthViewLabel: $localize`:@@time_lib.calendar.choose_day:Choose a day`,
  switchToMultiYearViewLabel: $localize`:@@time_lib.calendar.choose_year:Choose month and year`,
};
