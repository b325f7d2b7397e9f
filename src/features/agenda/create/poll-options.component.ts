import { ChangeDetectionStrategy, Component, computed, inject, output, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormArray, FormControl, FormGroup, ReactiveFormsModule } from '@angular/forms';
import { MatButton, MatIconButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { CurrentTimeFacade } from '@core/time/current-time.facade';
import type { Period } from '@core/time/period.api';
import { isVideocall } from '@repositories/organization/event-type';
import { SlideToggleModule } from '@ui-kit/material/slide-toggle';
import { map } from 'rxjs';
import { PeriodInputComponent } from '../shared/period-input/period-input.component';
import {
  convertPeriodInputToPeriodModel,
  convertPeriodToPeriodInputModel,
  isFullDayInput,
  withFullDay,
} from '../shared/period-input/period-input';
import { EventDraftService } from './event-draft.service';
import { furtherOption } from '../times/meeting-times';

const control = (option: Period) => new FormControl(convertPeriodToPeriodInputModel(option), { nonNullable: true });

/** The times on which the participants of a new meeting can vote. All of them last equally long. The frame around it has the buttons. */
@Component({
  selector: 'kiv-create-event-lib-make-suggestions',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatButton, MatIcon, MatIconButton, PeriodInputComponent, ReactiveFormsModule, SlideToggleModule],
  templateUrl: './poll-options.component.html',
  styleUrl: './poll-options.component.scss',
})
export class PollOptionsComponent {
  private readonly draft = inject(EventDraftService);
  readonly saved = output();

  protected readonly options = new FormArray(this.draft.optionsToChange().map(control));
  protected readonly form = new FormGroup({ options: this.options });
  protected readonly duration = signal<number | undefined>(undefined);
  protected readonly now = toSignal(inject(CurrentTimeFacade).referenceDate.pipe(map(({ now }) => now)));
  protected readonly canBeFullDay = !isVideocall(this.draft.state.value.eventType);
  protected readonly removeLabel = (position: number) => $localize`:@@create_event_lib.options.remove:Remove option ${position}:position:`;
  private readonly changes = toSignal(this.options.events);
  protected readonly isFullDay = computed(() => {
    this.changes();
    return this.options.value.some(isFullDayInput);
  });
  /** For the frame's button. */
  readonly canSave = computed(() => {
    this.changes();
    return this.options.valid;
  });

  save(): void {
    this.options.markAllAsTouched();
    if (this.options.invalid) return;
    this.draft.setOptions(this.periods());
    this.saved.emit();
  }

  protected add(from: number, isSameDay: boolean): void {
    const periods = this.periods();
    this.options.push(control(furtherOption(periods, periods[from]!, isSameDay)));
    this.options.markAsDirty();
  }

  protected remove(index: number): void {
    this.options.removeAt(index);
    this.options.markAsDirty();
  }

  protected setFullDay(isFullDay: boolean): void {
    this.options.setValue(this.options.getRawValue().map((it) => withFullDay(it, isFullDay)));
    this.options.markAsDirty();
  }

  private periods(): readonly Period[] {
    return this.options.getRawValue().map(convertPeriodInputToPeriodModel);
  }
}
