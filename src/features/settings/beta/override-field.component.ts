/*
 * Wraps a control of the parent in a small form and hands its text back when the form is
 * submitted. The default value of the control is the baseline: the button works only while the
 * text differs from it and is valid. Progress and errors come back through `state`.
 */
import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { type FormControl, ReactiveFormsModule } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import type { ActionState } from '@core/view-model/user-action';
import { FormFieldModule } from '@ui-kit/material/form-field';

/** One field with a button, which works once the text has been changed. */
@Component({
  selector: 'kiv-settings-lib-override-field',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [FormFieldModule, MatButton, ReactiveFormsModule],
  template: `
    <form (submit)="$event.preventDefault(); submit()">
      <mat-form-field hideRequiredMarker>
        <mat-label>{{ label() }}</mat-label>
        <input matInput type="text" autocapitalize="off" autocomplete="off" spellcheck="false" [formControl]="control()" />
        <mat-hint>{{ hint() }}</mat-hint>
        <mat-error>{{ hint() }}</mat-error>
      </mat-form-field>
      <button matButton="tonal" disabledInteractive [disabled]="!canSubmit()" [attr.aria-busy]="state()?.inProgress">{{ button() }}</button>
      @if (state()?.error; as error) {
        <p class="mv-error-note" role="alert">{{ error }}</p>
      }
    </form>
  `,
  styleUrl: '../field-form.scss',
})
export class OverrideFieldComponent {
  /**
   * Belongs to the parent, which also sets its validators and default value.
   */
  readonly control = input.required<FormControl<string>>();
  readonly label = input.required<string>();
  readonly button = input.required<string>();
  /** What the text has to look like. */
  readonly hint = input<string>();
  /**
   * May be left out, and then neither progress nor an error is shown.
   */
  readonly state = input<ActionState>();
  readonly save = output<string>();

  /**
   * With the default "qa", typing "prod" allows saving and typing "qa" again takes that back.
   */
  protected canSubmit(): boolean {
    const { value, defaultValue, valid } = this.control();
    return value !== defaultValue && valid;
  }

  protected submit(): void {
    // A button with `disabledInteractive` has no native `disabled` attribute, so the form can
    // still be submitted and the test is needed here too.
    if (!this.canSubmit()) return;
    this.control().markAsPristine(); // it leads away from the page
    this.save.emit(this.control().value.trim());
  }
}
