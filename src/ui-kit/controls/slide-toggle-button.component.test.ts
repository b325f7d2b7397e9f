/*
 * Checks the toggle button inside a real reactive form, in both directions. A press has to reach
 * the control, a value set on the control has to show in aria-checked, and a disabled control has
 * to ignore presses. The host is OnPush, so each step waits for the fixture to settle before
 * reading the DOM.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { SlideToggleButtonComponent } from './slide-toggle-button.component';

@Component({
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [ReactiveFormsModule, SlideToggleButtonComponent],
  template: `<kiv-slide-toggle-button ariaLabel="Whole month" [formControl]="control" />`,
})
class HostComponent {
  readonly control = new FormControl(false);
}

it('follows its control, and flips it when pressed', async () => {
  const fixture = TestBed.createComponent(HostComponent);
  const { control } = fixture.componentInstance;
  await fixture.whenStable();
  const toggle = (fixture.nativeElement as HTMLElement).querySelector<HTMLElement>('[role=switch]')!;

  toggle.click();
  await fixture.whenStable();
  expect([control.value, toggle.ariaChecked]).toEqual([true, 'true']);

  control.setValue(false);
  await fixture.whenStable();
  expect(toggle.ariaChecked).toBe('false');

  // The value is false by now, so a press that got through would turn it to true.
  control.disable();
  await fixture.whenStable();
  toggle.click();
  expect(control.value).toBe(false);
});
