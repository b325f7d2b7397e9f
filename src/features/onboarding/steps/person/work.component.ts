import { ChangeDetectionStrategy, Component, input, type OnInit, output } from '@angular/core';
import { FormControl, FormGroup, ReactiveFormsModule } from '@angular/forms';
import { FormFieldModule } from '@ui-kit/material/form-field';
import type { StepEvent, StepView } from '../../flow/onboard-step';
import { StepFrameComponent } from '../../frame/step-frame.component';

const text = () => new FormControl('', { nonNullable: true });

@Component({
  selector: 'kiv-onboard-lib-step-work',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [FormFieldModule, ReactiveFormsModule, StepFrameComponent],
  template: `
    <kiv-onboard-lib-step-frame [view]="view()" (action)="action.emit($event)" (next)="submit()">
      <h1 i18n="@@onboard_lib.step_work.title">What do you do?</h1>
      <p i18n="@@onboard_lib.step_work.text">Others see at a glance what you could talk about.</p>
      <ng-container [formGroup]="form">
        <mat-form-field>
          <mat-label i18n="@@onboard_lib.step_work.job_title">Job title</mat-label>
          <input matInput formControlName="jobTitle" autocomplete="organization-title" />
        </mat-form-field>
        <mat-form-field>
          <mat-label i18n="@@onboard_lib.step_work.company">Company or organisation</mat-label>
          <input matInput formControlName="companyName" autocomplete="organization" />
        </mat-form-field>
        <mat-form-field>
          <mat-label i18n="@@onboard_lib.step_work.location">City</mat-label>
          <input matInput formControlName="location" autocomplete="address-level2" />
        </mat-form-field>
      </ng-container>
    </kiv-onboard-lib-step-frame>
  `,
})
export class OnboardStepWorkComponent implements OnInit {
  readonly view = input.required<StepView<'WORK'>>();
  readonly action = output<StepEvent>();

  protected readonly form = new FormGroup({ jobTitle: text(), companyName: text(), location: text() });

  ngOnInit(): void {
    this.form.setValue(this.view().answers.work);
  }

  protected submit(): void {
    const { jobTitle, companyName, location } = this.form.getRawValue();
    const work = { jobTitle: jobTitle.trim(), companyName: companyName.trim(), location: location.trim() };
    this.action.emit({ type: 'SUBMIT', answers: { work } });
  }
}
