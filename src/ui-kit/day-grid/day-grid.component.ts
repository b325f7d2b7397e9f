import {
  afterNextRender,
  ChangeDetectionStrategy,
  Component,
  computed,
  type ElementRef,
  inject,
  Injector,
  input,
  output,
  signal,
  viewChild,
} from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MatIconButton } from '@angular/material/button';
import { DateAdapter } from '@angular/material/core';
import { MatDatepickerIntl } from '@angular/material/datepicker';
import { MatIcon } from '@angular/material/icon';
import { hasModifierKey } from '@angular/cdk/keycodes';
import { ClockService } from '@core/time/clock.service';
import { CurrentTimeFacade } from '@core/time/current-time.facade';
import type { Day } from '@core/time/day.api';
import type { Period } from '@core/time/period.api';
import { map } from 'rxjs';
import { labelOf } from '../controls/label-of';
import { provideDatepicker } from '../material/datepicker';
import { boxesOf, cellAt, dayByKey, monthOf, weeksOf } from './day-grid';

export interface DaySpan {
  readonly startDay: Day;
  readonly endDay: Day;
}

/** In the direction in which it was drawn. */
interface Drawn {
  readonly from: Day;
  readonly to: Day;
}

/** A month on which days are chosen by pressing them and, if `allowMultiDays`, several in a row by dragging. The owner keeps what is chosen. */
@Component({
  selector: 'kiv-day-multiselect',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatIcon, MatIconButton],
  providers: [provideDatepicker()],
  templateUrl: './day-grid.component.html',
  styleUrl: './day-grid.component.scss',
})
export class DayGridComponent {
  /** Marks the days on which these periods begin. Those of several whole days show as a box over their days. */
  readonly chosen = input<readonly Period[]>([]);
  readonly allowMultiDays = input(false);
  /** Days on which the user has something planned get a mark. */
  readonly isPlanned = input<(day: Day) => boolean>(() => false);

  /** A day was pressed, whether it is chosen or not. It may also lie in a chosen period of several days. */
  readonly daySelect = output<Day>();
  /** At least two days were drawn, whether they are chosen or not. */
  readonly multiDaySelect = output<DaySpan>();

  private readonly injector = inject(Injector);
  private readonly dates = inject<DateAdapter<Date>>(DateAdapter);
  private readonly clock = inject(ClockService).here;
  private readonly area = viewChild.required<ElementRef<HTMLElement>>('area');
  protected readonly texts = inject(MatDatepickerIntl);

  private readonly firstWeekday = this.dates.getFirstDayOfWeek();
  protected readonly weekdays = this.dates.getDayOfWeekNames('short').map((name, weekday, names) => {
    const shown = (weekday + this.firstWeekday) % names.length;
    return { name: names[shown]!, fullName: this.dates.getDayOfWeekNames('long')[shown]! };
  });

  protected readonly today = toSignal(inject(CurrentTimeFacade).referenceDate.pipe(map(({ now }) => this.clock.dayOf(now))), {
    requireSync: true,
    equal: (a, b) => a.equals(b),
  });
  protected readonly month = signal(monthOf(this.today()));
  protected readonly monthName = computed(() => this.clock.part('longMonthAndYear', this.month()));
  protected readonly isFirstMonth = computed(() => !this.month().isLaterThan(this.today()));
  protected readonly focused = signal(this.today());
  /** The one day that the Tab key reaches. */
  protected readonly current = computed(() => this.orToday(this.focused()));

  /** What the user is drawing, by pointer or keyboard. */
  private readonly drawn = signal<Drawn | undefined>(undefined);
  /** Where the pointer went down. */
  private pressed?: Day;
  /** The pointer has left that day, so the click that follows means nothing. */
  private isDrag = false;

  private readonly days = computed(() => weeksOf(this.month(), this.firstWeekday));
  protected readonly weeks = computed(() => this.days().map((days) => ({ key: days[0]!.key, cells: days.map((day) => this.cell(day)) })));
  protected readonly boxes = computed(() => {
    const first = this.days()[0]![0]!;
    const cells = ({ startDay, endDay }: DaySpan) => ({ first: startDay.daysSince(first), last: endDay.daysSince(first) });
    const drawn = this.drawn();
    return boxesOf([...this.chosen().filter(isSpan).map(cells), ...(drawn ? [{ ...cells(inOrder(drawn)), isDrawn: true }] : [])]);
  });
  /** Says with each step what the keyboard has drawn so far. */
  protected readonly drawnLabel = computed(() => {
    const drawn = this.drawn();
    if (!drawn || drawn.from.equals(drawn.to)) return undefined;
    const { startDay, endDay } = inOrder(drawn);
    const isChosen = this.chosen().some((it) => isSpan(it) && it.startDay.equals(startDay) && it.endDay.equals(endDay));
    return labelOf(this.clock.date(startDay, endDay), actionOn(isChosen ? 1 : 0));
  });

  protected turn(months: number): void {
    const month = this.month().monthsLater(months);
    if (month.isEarlierThan(monthOf(this.today()))) return;
    this.month.set(month);
    this.focused.set(month);
  }

  /** Also called for Enter and Space, and after a drag. */
  protected press(day: Day, { detail }: MouseEvent): void {
    const isKey = detail === 0;
    if (isKey) this.select(this.drawn() ?? { from: day, to: day });
    else if (!this.isDrag) this.select({ from: day, to: day });
  }

  protected key(event: KeyboardEvent): void {
    if (hasModifierKey(event, 'altKey', 'ctrlKey', 'metaKey')) return;
    if (event.key === 'Escape' && this.drawn()) {
      event.stopPropagation(); // a dialog around it stays open
      return this.stop();
    }
    const from = this.current();
    const target = dayByKey(event.key, from, this.firstWeekday);
    if (!target) return;
    event.preventDefault();
    const to = this.orToday(target);
    this.drawn.set(event.shiftKey && this.allowMultiDays() ? { from: this.drawn()?.from ?? from, to } : undefined);
    this.month.set(monthOf(to));
    this.focused.set(to);
    afterNextRender(
      { write: () => this.area().nativeElement.querySelector<HTMLElement>('[tabindex="0"]')?.focus() },
      { injector: this.injector },
    );
  }

  protected pointerDown(event: PointerEvent): void {
    this.stop();
    this.isDrag = false;
    const day = this.dayAt(event);
    if (!this.allowMultiDays() || !event.isPrimary || event.button !== 0 || !day || this.isPast(day)) return;
    this.pressed = day;
    // On the day and not on the grid, since the click goes to whatever has the pointer.
    (event.target as Element).setPointerCapture(event.pointerId);
  }

  protected pointerMove(event: PointerEvent): void {
    if (!this.pressed) return;
    const day = this.dayAt(event);
    if (!this.isDrag && day?.equals(this.pressed)) return;
    this.isDrag = true;
    if (!day) this.stop();
    else if (!this.isPast(day)) this.drawn.set({ from: this.pressed, to: day });
  }

  protected pointerUp(event: PointerEvent): void {
    const day = this.dayAt(event);
    if (this.pressed && this.isDrag && day && !this.isPast(day)) this.select({ from: this.pressed, to: day });
    this.stop();
  }

  protected stop(): void {
    this.pressed = undefined;
    this.drawn.set(undefined);
  }

  /** What was drawn by keyboard ends when the user goes elsewhere. */
  protected leave({ relatedTarget }: FocusEvent): void {
    if (relatedTarget && !this.area().nativeElement.contains(relatedTarget as Node)) this.stop();
  }

  private select(drawn: Drawn): void {
    const span = inOrder(drawn);
    this.stop();
    if (span.startDay.equals(span.endDay)) this.daySelect.emit(span.startDay);
    else this.multiDaySelect.emit(span);
  }

  private cell(day: Day) {
    const isPast = this.isPast(day);
    const isPlanned = !isPast && this.isPlanned()(day);
    const chosen = this.chosen().filter((it) =>
      isSpan(it) ? !day.isEarlierThan(it.startDay) && !day.isLaterThan(it.endDay) : it.startDay.equals(day),
    );
    const planned = $localize`:@@day_grid.planned:you have something planned`;
    const name = this.clock.day(day) + (isPlanned ? `, ${planned}` : '');
    return {
      day,
      isPast,
      isPlanned,
      isOfMonth: day.month === this.month().month,
      isToday: day.equals(this.today()),
      isMarked: chosen.some((it) => !isSpan(it)),
      isChosen: chosen.length > 0,
      label: isPast ? name : labelOf(name, actionOn(chosen.length)),
    };
  }

  private orToday(day: Day): Day {
    return this.isPast(day) ? this.today() : day;
  }

  private isPast(day: Day): boolean {
    return day.isEarlierThan(this.today());
  }

  private dayAt({ clientX, clientY }: PointerEvent): Day | undefined {
    const box = this.area().nativeElement.getBoundingClientRect();
    const cell = cellAt(clientX - box.left, clientY - box.top, box);
    return cell === undefined ? undefined : this.days().flat()[cell];
  }
}

function isSpan(period: Period): boolean {
  return !period.isTimed && !period.isSingleDay();
}

function inOrder({ from, to }: Drawn): DaySpan {
  return from.isLaterThan(to) ? { startDay: to, endDay: from } : { startDay: from, endDay: to };
}

/** What pressing a day does that has been suggested so many times. */
function actionOn(suggestions: number): string {
  if (suggestions > 1) return $localize`:@@day_grid.show_suggestions:Show suggestions`;
  return suggestions ? $localize`:@@day_grid.remove_suggestion:Remove suggestion` : $localize`:@@day_grid.make_suggestion:Make suggestion`;
}
