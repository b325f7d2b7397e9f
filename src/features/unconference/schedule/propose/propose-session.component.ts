import { ChangeDetectionStrategy, Component, effect, inject, untracked } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import { MAT_DIALOG_DATA } from '@angular/material/dialog';
import { MatSelectModule } from '@angular/material/select';
import type { OrgFormatId } from '@core/ids/org-ids';
import { TranslatedText } from '@core/locale/translated-text.api';
import { DialogComponent } from '@ui-kit/dialogs/dialog.component';
import { RenderedMarkdownComponent } from '@ui-kit/markdown/rendered-markdown.component';
import { FormFieldModule } from '@ui-kit/material/form-field';
import { SegmentedFormComponent } from '@ui-kit/segmented-form/segmented-form.component';
import { TranslatedTextareaComponent, TranslatedTextInputComponent } from '@ui-kit/translated-text/translated-text-inputs';
import { type ProposeSessionView, ProposeSessionViewModel } from './propose-session.view-model';

/** The dialog in which a participant proposes a session. It closes with `true` once the backend has the session. */
@Component({
  selector: 'kiv-unconference-lib-schedule-create-dialog',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    DialogComponent,
    FormFieldModule,
    MatSelectModule,
    ReactiveFormsModule,
    RenderedMarkdownComponent,
    SegmentedFormComponent,
    TranslatedTextareaComponent,
    TranslatedTextInputComponent,
  ],
  providers: [ProposeSessionViewModel],
  templateUrl: './propose-session.component.html',
  styleUrl: './propose-session.component.scss',
})
export class ProposeSessionComponent {
  private readonly viewModel = inject(ProposeSessionViewModel);
  protected readonly view = toSignal(this.viewModel.view);

  protected readonly title = $localize`:@@unconference_lib.schedule_create.title:Propose a session`;
  protected readonly proposeLabel = $localize`:@@unconference_lib.schedule_create.submit:Propose`;
  protected readonly minutes = (count: number) => $localize`:@@unconference_lib.schedule_create.minutes:${count}:count: minutes`;

  protected readonly form = new FormGroup({
    name: new FormControl(TranslatedText.makeEmpty(), {
      nonNullable: true,
      validators: ({ value }) => ((value as TranslatedText).trim().isEmpty() ? { required: true } : null),
    }),
    description: new FormControl(TranslatedText.makeEmpty(), { nonNullable: true }),
    startTime: new FormControl(0, { nonNullable: true, validators: Validators.min(1) }),
    duration: new FormControl(0, { nonNullable: true }),
    limit: new FormControl(0, { nonNullable: true, validators: [Validators.required, Validators.pattern('[1-9][0-9]*')] }),
  });

  protected readonly propose = () => this.viewModel.propose(this.form.getRawValue());

  constructor() {
    this.viewModel.params.set({ orgFormatId: inject<OrgFormatId>(MAT_DIALOG_DATA) });
    effect(() => {
      const view = this.view();
      if (view) untracked(() => this.preselect(view));
    });
  }

  private preselect({ startTimes, duration, limit, isLimitEditable }: ProposeSessionView): void {
    const { startTime, limit: limitControl } = this.form.controls;
    if (this.form.pristine) {
      this.form.patchValue({ duration, limit });
      if (!isLimitEditable) limitControl.disable(); // and needs no valid value
    }
    // Also when the chosen time has passed meanwhile.
    if (!startTimes.some(({ time }) => time === startTime.value)) startTime.setValue(startTimes[0]?.time ?? 0);
  }
}
