/*
 * Collects the fields of a new session in a reactive form and hands them to a view model that each
 * instance provides for itself. The constructor passes the dialog's data to the view model before
 * anything else, because the view and the initial period are both derived from it. Two effects
 * then keep the form in step, one with the usual type that the view brings, the other with the
 * chosen type. `save` reads the whole form, together with a flag that the click handlers set
 * beforehand.
 */
import { ChangeDetectionStrategy, Component, computed, effect, inject, untracked } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { MAT_DIALOG_DATA } from '@angular/material/dialog';
import { MatIcon } from '@angular/material/icon';
import { MatSelectModule } from '@angular/material/select';
import { TranslatedText } from '@core/locale/translated-text.api';
import type { Period } from '@core/time/period.api';
import { FormFieldModule } from '@ui-kit/material/form-field';
import { PeriodSelectComponent } from '@ui-kit/period-select/period-select.component';
import { SegmentedFormComponent } from '@ui-kit/segmented-form/segmented-form.component';
import { TranslatedTextInputComponent } from '@ui-kit/translated-text/translated-text-inputs';
import { type LectureTypeOption, lectureTypes } from '../../lecture-type/lecture-type';
import { type NewSessionParams, NewSessionViewModel } from './new-session.view-model';

/** The form for a new session, beside its place on the grid. */
@Component({
  selector: 'kiv-lecture-table-lib-new-lecture-form-dialog',
  imports: [
    FormFieldModule,
    MatButton,
    MatIcon,
    MatSelectModule,
    PeriodSelectComponent,
    ReactiveFormsModule,
    SegmentedFormComponent,
    TranslatedTextInputComponent,
  ],
  providers: [NewSessionViewModel],
  templateUrl: './new-session.component.html',
  styleUrl: './new-session.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class NewSessionComponent {
  private readonly viewModel = inject(NewSessionViewModel);
  protected readonly view = toSignal(this.viewModel.view);
  protected readonly types = lectureTypes;
  protected readonly title = $localize`:@@lecture_table_lib.lecture_form.header.new:New lecture`;

  /**
   * An empty string in `format` or `roomId` means none; the view model turns it into null.
   */
  protected readonly form = new FormGroup({
    name: new FormControl(TranslatedText.makeEmpty(), {
      nonNullable: true,
      // The text is trimmed first, so a name of nothing but spaces fails as `required` too.
      validators: ({ value }) => ((value as TranslatedText).trim().isEmpty() ? { required: true } : null),
    }),
    isPublished: new FormControl(false, { nonNullable: true }),
    format: new FormControl('', { nonNullable: true }),
    type: new FormControl<LectureTypeOption>('HYBRID', { nonNullable: true }),
    speedDateDuration: new FormControl(5, { nonNullable: true, validators: [Validators.required, Validators.min(1)] }),
    roomId: new FormControl('', { nonNullable: true }),
    period: new FormControl<Period | null>(null, Validators.required),
  });
  /**
   * `valueChanges` does not emit the value a control already has, so the initial value is given
   * separately, here and for `type`.
   */
  private readonly name = toSignal(this.form.controls.name.valueChanges, { initialValue: this.form.controls.name.value });
  protected readonly shownName = computed(() => this.name().getTranslation(this.viewModel.userLocale));
  protected readonly type = toSignal(this.form.controls.type.valueChanges, { initialValue: this.form.controls.type.value });
  private opensPage = false;

  /**
   * `getRawValue` includes disabled controls, so `speedDateDuration` is there for every type,
   * whereas `value` would leave it out. The period is non-null only in a valid form, so this must
   * not run before validation has passed.
   */
  protected readonly save = () => {
    const { period, ...session } = this.form.getRawValue();
    return this.viewModel.save({ ...session, period: period! }, this.opensPage);
  };

  constructor() {
    const params = inject<NewSessionParams>(MAT_DIALOG_DATA);
    this.viewModel.params.set(params);
    // Has to follow the setting of the params, from which `initialPeriod` computes its result.
    this.form.patchValue({ roomId: params.orgRoomId?.roomId ?? '', period: this.viewModel.initialPeriod() });
    effect(() => {
      const usualType = this.view()?.usualType;
      // `setValue` leaves the control pristine, so a later view can still replace the type until
      // the user has changed it. `untracked` keeps whatever is read during that change from
      // becoming a dependency of the effect.
      if (usualType) untracked(() => this.form.controls.type.pristine && this.form.controls.type.setValue(usualType));
    });
    effect(() => {
      const { speedDateDuration } = this.form.controls;
      // Also runs at the start, when the type is still 'HYBRID', so the duration begins disabled.
      if (this.type() === 'SPEED_DATE') speedDateDuration.enable();
      else speedDateDuration.disable(); // and needs no valid value
    });
  }

  /** For a click on any other button; Enter in a field counts as one on "Save". */
  protected saveOnly(): void {
    // Clears what `saveAndOpen` may have left behind when its attempt failed and the form stayed
    // open.
    this.opensPage = false;
  }

  protected saveAndOpen(event: Event): void {
    event.stopPropagation();
    this.opensPage = true;
    // The flag is set before this, since the submit event fires during the call. Unlike
    // `submit()`, `requestSubmit()` does fire that event.
    (event.currentTarget as HTMLButtonElement).form?.requestSubmit();
  }
}
