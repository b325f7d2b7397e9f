/*
 * Opens a long form in a dialog, as an edit, as an edit that gets refused, or for a new session.
 * The section passes a small description of the case as dialog data; the form component injects it
 * and derives from it the initial values, the title and the answer to saving. The contributors
 * have a component of their own, which works on a group that belongs to the outer form, so one
 * form group holds the whole input. The backend is replaced by an observable that answers after a
 * second.
 */
import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { MatCheckbox } from '@angular/material/checkbox';
import { MAT_DIALOG_DATA } from '@angular/material/dialog';
import { MatOption, MatSelect } from '@angular/material/select';
import { type Period, TimedPeriod } from '@core/time/period.api';
import { DialogService } from '@ui-kit/dialogs/dialog.service';
import { FormFieldModule } from '@ui-kit/material/form-field';
import { PeriodSelectComponent } from '@ui-kit/period-select/period-select.component';
import { FormSegmentComponent } from '@ui-kit/segmented-form/form-segment.component';
import { longFormDialog, SegmentedFormComponent } from '@ui-kit/segmented-form/segmented-form.component';
import { delay, of } from 'rxjs';
import { at } from '../samples/events';
import { SampleComponent } from './sample.component';

/**
 * The data that open hands to the dialog and SessionFormSample reads back.
 */
interface Session {
  /**
   * Decides between empty and filled fields, whether the session starts as published, and whether
   * there is a button to delete it.
   */
  readonly isNew: boolean;
  /**
   * The answer to saving. If it is left out, saving yields undefined.
   */
  readonly refusal?: string;
}

/**
 * With nonNullable, a reset returns to the initial value instead of null, and the type of the
 * value stays string.
 */
const text = (value: string) => new FormControl(value, { nonNullable: true });
/**
 * As above, but an empty string makes the control invalid, and with it the groups around it.
 */
const needed = (value: string) => new FormControl(value, { nonNullable: true, validators: Validators.required });

/**
 * A function, because each dialog needs controls of its own; a shared group would carry the input
 * of one dialog into the next. Its return type also types the input of ContributorsSample, so a
 * control added here is known there.
 */
const makeContributors = () => new FormGroup({ speakers: needed(''), moderator: text(''), partner: text('') });

/**
 * A formControlName looks for its group no further than the host of its own component. The
 * template therefore binds the group again instead of relying on the form outside. The host has
 * display: contents, so that the fields take part in the layout of the segment as if they stood in
 * it directly.
 */
@Component({
  selector: 'mv-contributors-sample',
  imports: [FormFieldModule, ReactiveFormsModule],
  template: `
    <ng-container [formGroup]="form()">
      <mat-form-field>
        <mat-label>Speakers</mat-label>
        <input matInput formControlName="speakers" />
        <mat-hint>As they should stand in the programme</mat-hint>
        <mat-error>Please name at least one speaker</mat-error>
      </mat-form-field>
      <mat-form-field><mat-label>Moderator</mat-label><input matInput formControlName="moderator" /></mat-form-field>
      <mat-form-field><mat-label>Associated partner</mat-label><input matInput formControlName="partner" /></mat-form-field>
    </ng-container>
  `,
  styles: ':host { display: contents }',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class ContributorsSample {
  /**
   * Required, so the template can read it without a check for undefined. The group stays owned by
   * the caller, and edits made here show up in its form at once.
   */
  readonly form = input.required<ReturnType<typeof makeContributors>>();
}

/**
 * Segments with a formGroupName resolve their controls inside that nested group, which is why
 * "name" can occur in both basic and room. The segments for contributors and website have none:
 * the first passes its group on as an input, the second binds its control directly.
 */
@Component({
  imports: [
    ContributorsSample,
    FormFieldModule,
    FormSegmentComponent,
    MatButton,
    MatCheckbox,
    MatOption,
    MatSelect,
    PeriodSelectComponent,
    ReactiveFormsModule,
    SegmentedFormComponent,
  ],
  template: `
    <kiv-segmented-form
      [label]="session.isNew ? 'New session' : 'Session'"
      [name]="form.controls.basic.value.name ?? ''"
      [formGroup]="form"
      [isNew]="session.isNew"
      [publish]="form.controls.isPublished"
      [save]="save"
    >
      <kiv-form-segment label="Basic data" formGroupName="basic">
        <mat-form-field>
          <mat-label>Name</mat-label>
          <input matInput formControlName="name" />
          <mat-error>Please give the session a name</mat-error>
        </mat-form-field>
        <mat-form-field>
          <mat-label>Format</mat-label>
          <mat-select formControlName="format">
            @for (format of ['Keynote', 'Talk', 'Panel', 'Workshop']; track format) {
              <mat-option [value]="format">{{ format }}</mat-option>
            }
          </mat-select>
        </mat-form-field>
        <kiv-time-lib-period-select formControlName="period" timezone="Europe/Berlin" />
      </kiv-form-segment>
      <kiv-form-segment label="Contributors"><mv-contributors-sample [form]="form.controls.contributors" /></kiv-form-segment>
      <kiv-form-segment label="Information" formGroupName="information">
        <mat-form-field>
          <mat-label>Description</mat-label>
          <textarea matInput rows="8" formControlName="description"></textarea>
        </mat-form-field>
      </kiv-form-segment>
      <kiv-form-segment label="Room and seats" formGroupName="room">
        <mat-form-field><mat-label>Room</mat-label><input matInput formControlName="name" /></mat-form-field>
        <mat-form-field>
          <mat-label>Seats</mat-label>
          <input matInput type="number" formControlName="seats" />
          <mat-error>Please enter at least one seat</mat-error>
        </mat-form-field>
      </kiv-form-segment>
      <kiv-form-segment label="Website">
        <mat-checkbox [formControl]="form.controls.isPublic">Show the session on the event's website</mat-checkbox>
      </kiv-form-segment>
      @if (!session.isNew) {
        <button slot="actions" matButton type="button">Delete</button>
      }
    </kiv-segmented-form>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class SessionFormSample {
  /**
   * Has to stay above form, whose initialisers read it. The token is untyped, so the type given
   * here is a promise that only the parameter type of open keeps.
   */
  protected readonly session = inject<Session>(MAT_DIALOG_DATA);
  /**
   * A new session starts with an empty name and no period, and since the name is needed, the form
   * is invalid at first. An existing one starts filled and published. Room and seats are the same
   * for both; 0 seats fail the minimum of 1, the given 24 pass.
   */
  protected readonly form = new FormGroup({
    isPublished: new FormControl(!this.session.isNew, { nonNullable: true }),
    basic: new FormGroup({
      name: needed(this.session.isNew ? '' : 'Build a kerb plan in ninety minutes'),
      format: text(this.session.isNew ? '' : 'Workshop'),
      period: new FormControl<Period | null>(this.session.isNew ? null : TimedPeriod.fromStartDate(new Date(at(1, 10, 45)), 90)),
    }),
    contributors: makeContributors(),
    information: new FormGroup({ description: text('') }),
    room: new FormGroup({ name: text('Aspen'), seats: new FormControl(24, Validators.min(1)) }),
    isPublic: new FormControl(true),
  });
  /**
   * An arrow function, because the template passes it on as a value and it must keep its this.
   * Each call emits the refusal, or undefined, after one second.
   */
  protected readonly save = () => of(this.session.refusal).pipe(delay(1000));

  constructor() {
    // The shared factory leaves the speakers empty, so an existing session gets them afterwards.
    // patchValue touches only the controls it names; setValue would throw here, as the other
    // groups are absent.
    if (!this.session.isNew) this.form.patchValue({ contributors: { speakers: 'Ingrid Solheim, Peter Aldous' } });
  }
}

@Component({
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatButton, SampleComponent],
  template: `
    <mv-sample caption="It closes when the backend has said yes, and asks before it throws away what was typed">
      <div class="abreast">
        <button matButton="outlined" (click)="open({ isNew: false })">Edit a session</button>
        <button
          matButton="outlined"
          (click)="open({ isNew: false, refusal: 'The room is taken at that time. Your changes are still here.' })"
        >
          Edit it, refused
        </button>
        <button matButton="outlined" (click)="open({ isNew: true })">New session</button>
      </div>
    </mv-sample>
  `,
})
export class FormsSection {
  private readonly dialog = inject(DialogService);

  /**
   * The data comes after the spread, so it wins over a data entry in the shared settings.
   */
  protected open(data: Session): void {
    this.dialog.open(SessionFormSample, { ...longFormDialog, data });
  }
}
