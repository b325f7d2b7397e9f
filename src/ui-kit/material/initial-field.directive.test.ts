/*
 * Runs a required, empty field through two rounds of focus and blur in a real form field, and
 * looks each time whether the error is rendered.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormControl, ReactiveFormsModule, Validators } from '@angular/forms';
import { FormFieldModule } from './form-field';

@Component({
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [FormFieldModule, ReactiveFormsModule],
  template: `
    <mat-form-field>
      <input matInput cdkFocusInitial [formControl]="subject" />
      <mat-error>!</mat-error>
    </mat-form-field>
  `,
})
class FormComponent {
  readonly subject = new FormControl('', Validators.required);
}

it('complains only about those who come back to a field that had the focus from the start', async () => {
  const fixture = TestBed.createComponent(FormComponent);
  const element = fixture.nativeElement as HTMLElement;
  // Only an element in the document can take the focus.
  document.body.append(element);
  await fixture.whenStable();
  const field = element.querySelector('input')!;
  const pass = async () => {
    field.focus();
    field.blur();
    await fixture.whenStable();
    return !!element.querySelector('mat-error');
  };
  // The rounds run one after the other. In each, blur makes the control touched; only in the first
  // does the focusout that follows make it untouched again.
  expect([await pass(), await pass()]).toEqual([false, true]);
});
