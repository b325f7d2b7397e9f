/*
 * Asks for a daily range of hours, which may run past midnight. Inside, both ends are minutes
 * counted from the midnight before the start, so an end on the next day is larger than 1440 and
 * comparing or sorting needs no special case. Times of day are converted on the way in and folded
 * back on submission. A change of the start moves the end to the right day and renews the list of
 * possible ends.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input, linkedSignal, output } from '@angular/core';
import { MatOption, MatSelect } from '@angular/material/select';
import { ClockService } from '@core/time/clock.service';
import type { TimeOfDay } from '@core/time/day.api';
import { FormFieldModule } from '@ui-kit/material/form-field';
import type { StepEvent, StepView } from '../../flow/onboard-step';
import { StepFrameComponent } from '../../frame/step-frame.component';

const DAY = 24 * 60;
const minutes = ({ hour, minute }: TimeOfDay) => 60 * hour + minute;
/**
 * Expects minutes already folded by onItsDay; 1800 would otherwise give hour 30.
 */
const timeOfDay = (minutes: number): TimeOfDay => ({ hour: Math.floor(minutes / 60), minute: minutes % 60 });
/** Times of the next day count on from midnight. An end at or before the start is one of them. */
const endAfter = (start: number, end: number) => (end > start ? end : end + DAY);
/**
 * Exactly 1440 stays as it is, so midnight as an end remains hour 24 and is not taken for the
 * start of the day.
 */
const onItsDay = (time: number) => (time > DAY ? time - DAY : time);

/** Asks at which hours the user can usually be reached. */
@Component({
  selector: 'kiv-onboard-lib-step-form-free-busy',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [FormFieldModule, MatOption, MatSelect, StepFrameComponent],
  template: `
    <kiv-onboard-lib-step-frame [view]="view()" (action)="action.emit($event)" (next)="submit()">
      <h1>{{ view().step.form.title }}</h1>
      <p i18n="@@onboard_lib.step_free_busy.desc">Your daily availabilities</p>
      <div class="times">
        <mat-form-field>
          <mat-label i18n="@@onboard_lib.step_free_busy.start">From</mat-label>
          <mat-select [value]="start()" (valueChange)="setStart($event)">
            @for (time of starts(); track time) {
              <mat-option [value]="time">{{ format(time) }}</mat-option>
            }
          </mat-select>
        </mat-form-field>
        <mat-form-field>
          <mat-label i18n="@@onboard_lib.step_free_busy.end">Until</mat-label>
          <mat-select [value]="end()" (valueChange)="end.set($event)">
            @for (time of ends(); track time) {
              <mat-option [value]="time">{{ format(time) }}</mat-option>
            }
          </mat-select>
        </mat-form-field>
      </div>
    </kiv-onboard-lib-step-frame>
  `,
  styles: `
    .times {
      display: grid;
      grid-template-columns: 1fr 1fr;
      gap: var(--mv-3);
    }
  `,
})
export class OnboardStepFreeBusyComponent {
  private readonly clock = inject(ClockService).here;

  readonly view = input.required<StepView<'OnboardFormFreeBusy'>>();
  readonly action = output<StepEvent>();

  private readonly known = computed(() => this.view().answers.workingDay);
  protected readonly start = linkedSignal(() => minutes(this.known().start));
  /**
   * From 22:00 to 6:00 gives 1320 and 360, and the end becomes 1800.
   */
  protected readonly end = linkedSignal(() => endAfter(minutes(this.known().start), minutes(this.known().end)));
  protected readonly starts = computed(() => halfHours(0, DAY - 30, this.start()));
  /**
   * From half an hour up to a full day after the start. A start at 1320 offers 1350 to 2760.
   */
  protected readonly ends = computed(() => halfHours(this.start() + 30, this.start() + DAY, this.end()));

  protected format(time: number): string {
    if (time === DAY) return $localize`:@@onboard_lib.step_free_busy.midnight:Midnight`;
    // 1800 is shown as the time at 360 minutes, with +1 for the next day.
    const text = this.clock.time({ hour: 0, minute: onItsDay(time) });
    return time > DAY ? `${text} +1` : text;
  }

  protected setStart(start: number): void {
    this.start.set(start);
    // Folds the end first, then places it anew. With an end of 1800, a start at 300 gives 360 on
    // the same day, while a start at 420 gives 1800 again.
    this.end.update((end) => endAfter(start, onItsDay(end)));
  }

  protected submit(): void {
    const workingDay = { start: timeOfDay(this.start()), end: timeOfDay(onItsDay(this.end())) };
    this.action.emit({ type: 'SUBMIT', answers: { workingDay } });
  }
}

/** With the time that is chosen now, which may lie between two half hours. */
function halfHours(from: number, to: number, chosen: number): readonly number[] {
  // 97 steps reach 2880, the end of the second day, which covers the latest end that a start can
  // have.
  const times = Array.from({ length: 97 }, (_, index) => 30 * index).filter((it) => it >= from && it <= to);
  // The set drops the chosen time if it is a half hour already. Without it in the list, the select
  // would have no option to show for its value.
  return [...new Set([...times, chosen])].sort((a, b) => a - b);
}
