/*
 * Puts the counter as a hint into a form field, changes the length with and without focus, and
 * compares what reaches a mocked announcer. At the end it checks what the live region of the hints
 * leaves for screen readers.
 */
import { LiveAnnouncer } from '@angular/cdk/a11y';
import { ChangeDetectionStrategy, Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormFieldModule } from './form-field';
import { TextLengthComponent } from './text-length.component';

@Component({
  imports: [FormFieldModule, TextLengthComponent],
  template: `
    <mat-form-field hintLabel="On the doors">
      <input matInput />
      <mat-hint align="end"><mv-text-length [length]="length()" [of]="30" /></mat-hint>
    </mat-form-field>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class HostComponent {
  readonly length = signal(25);
}

it('tells screen readers the length of a text only when the user pauses near its end', async () => {
  // Only these two are faked, so that the pause passes at once.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  const announce = vi.spyOn(TestBed.inject(LiveAnnouncer), 'announce').mockResolvedValue();
  const fixture = TestBed.createComponent(HostComponent);
  const element = fixture.nativeElement as HTMLElement;
  document.body.append(element);
  const grow = (length: number) => {
    fixture.componentInstance.length.set(length);
    fixture.detectChanges();
  };
  // Only 4 characters are left, but the field has no focus, so nothing is said.
  grow(26);
  vi.runAllTimers();
  element.querySelector('input')!.focus();
  // Now it has the focus, but 18 characters are left, more than 10.
  grow(12);
  vi.runAllTimers();
  expect(announce).not.toHaveBeenCalled();

  // With 8, 7 and 6 left, each step clears the timer of the one before, so only 24 is announced.
  [22, 23, 24].forEach(grow);
  vi.runAllTimers();
  expect(announce.mock.calls).toEqual([['24 of 30 characters']]);
  expect(element.textContent).toContain('24 / 30');
  const live = element.querySelector('[aria-live]')!;
  live.querySelectorAll('[aria-hidden=true]').forEach((hidden) => hidden.remove());
  expect(live.textContent.trim()).toBe('On the doors');
  vi.useRealTimers();
});
