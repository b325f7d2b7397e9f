/*
 * Sends key presses to a closed select inside a form field and reads after each one whether the
 * list is open and which value the host holds. The presses build on each other, so their order
 * matters.
 */
import { ChangeDetectionStrategy, Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { MatSelectModule } from '@angular/material/select';
import { FormFieldModule } from './form-field';

@Component({
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [FormFieldModule, MatSelectModule],
  template: `
    <mat-form-field>
      <mat-select [value]="format()" (valueChange)="format.set($event)">
        @for (it of ['talk', 'workshop']; track it) {
          <mat-option [value]="it">{{ it }}</mat-option>
        }
      </mat-select>
    </mat-form-field>
  `,
})
class HostComponent {
  readonly format = signal('talk');
}

it('changes its value only by Enter in the open list', async () => {
  const fixture = TestBed.createComponent(HostComponent);
  await fixture.whenStable();
  const select = (fixture.nativeElement as HTMLElement).querySelector<HTMLElement>('mat-select')!;
  const press = async (key: string, keyCode: number) => {
    // Material's key handling reads the deprecated keyCode, while the directive reads key, so both
    // are given.
    select.dispatchEvent(new KeyboardEvent('keydown', { key, keyCode, bubbles: true, cancelable: true }));
    await fixture.whenStable();
    return [select.getAttribute('aria-expanded'), fixture.componentInstance.format()];
  };
  // The first arrow only opens the list, the second moves to "workshop" without choosing it, and
  // Enter chooses it and closes the list.
  expect(await press('ArrowDown', 40)).toEqual(['true', 'talk']);
  expect(await press('ArrowDown', 40)).toEqual(['true', 'talk']);
  expect(await press('Enter', 13)).toEqual(['false', 'workshop']);
});
