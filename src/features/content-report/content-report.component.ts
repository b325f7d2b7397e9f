/*
 * Holds the form of a report and hands what was entered to its view model. The component has no
 * button: the frame around it reads `canSubmit` and `view`, calls `submit` and listens to
 * `reported`. The content to report goes to the view model through its params.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { outputFromObservable, toSignal } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import { MatRadioButton, MatRadioGroup } from '@angular/material/radio';
import { type ReportedContent, Violation } from '@repositories/content-report/content-report.api';
import { FormFieldModule } from '@ui-kit/material/form-field';
import { map } from 'rxjs';
import { ContentReportViewModel } from './content-report.view-model';

/**
 * The texts are resolved when this module is loaded, so the translations must be there before.
 */
const violations: readonly (readonly [Violation, string])[] = [
  [Violation.SPAM, $localize`:@@content_report_lib.violation.spam:Spam or advertising`],
  [Violation.INSULT, $localize`:@@content_report_lib.violation.insult:Insults or discrimination`],
  [Violation.THREAT, $localize`:@@content_report_lib.violation.threat:Threats or violence`],
  [Violation.SEXUAL, $localize`:@@content_report_lib.violation.sexual:Sexual content`],
  [Violation.FRAUD, $localize`:@@content_report_lib.violation.fraud:Fraud, or a false name`],
  [Violation.OTHER, $localize`:@@content_report_lib.violation.other:Something else`],
];

/** Asks what is wrong with a message, a post or a person's profile. The frame around it has the button. */
@Component({
  selector: 'kiv-content-report-lib',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [FormFieldModule, MatRadioButton, MatRadioGroup, ReactiveFormsModule],
  providers: [ContentReportViewModel],
  templateUrl: './content-report.component.html',
  styleUrl: './content-report.component.scss',
})
export class ContentReportComponent {
  /**
   * Stays above `reported` and `view`, as fields are initialised in order and both need it.
   */
  private readonly viewModel = inject(ContentReportViewModel);
  readonly content = input.required<ReportedContent>();
  readonly reported = outputFromObservable(this.viewModel.reported);

  protected readonly violations = violations;
  readonly view = toSignal(this.viewModel.view, { requireSync: true });
  /**
   * Null means that nothing is chosen yet and keeps the form invalid. The message may stay empty.
   */
  protected readonly form = new FormGroup({
    violation: new FormControl<Violation | null>(null, Validators.required),
    message: new FormControl('', { nonNullable: true }),
  });
  /**
   * statusChanges does not emit the status at the start. The initial false fits, as no violation
   * is chosen then.
   */
  private readonly isValid = toSignal(this.form.statusChanges.pipe(map((status) => status === 'VALID')), { initialValue: false });
  /**
   * False while a report is being sent, so that the frame does not offer to send it twice.
   */
  readonly canSubmit = computed(() => this.isValid() && !this.view().inProgress);

  constructor() {
    // Passed as a function, since a required input throws if it is read in the constructor.
    this.viewModel.params.bind(() => ({ content: this.content() }));
  }

  submit(): void {
    const { violation, message } = this.form.getRawValue();
    // Without a choice nothing is sent. The check also narrows the type from null.
    if (violation) this.viewModel.handle({ type: 'SUBMIT', violation, message });
  }
}
