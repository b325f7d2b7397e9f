/*
 * Tests the time zone field through a host with a real form control, as forms use it. `open`
 * renders the host and returns helpers that type into the input and read the offered options. The
 * tests then compare what is typed with the control's value, its errors and the list.
 */
import { TestBed } from '@angular/core/testing';
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { TimezoneSelectComponent } from './timezone-select.component';

@Component({
  imports: [ReactiveFormsModule, TimezoneSelectComponent],
  template: `<kiv-org-admin-config-lib-timezone-select [formControl]="control" />`,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class Host {
  /**
   * Starts with a valid zone, so that each test sees what replaces it.
   */
  readonly control = new FormControl('Europe/Berlin');
}

describe('the field for a time zone', () => {
  async function open() {
    const fixture = TestBed.createComponent(Host);
    fixture.detectChanges();
    await fixture.whenStable(); // the field shows its value only then
    const field = (fixture.nativeElement as HTMLElement).querySelector('input')!;
    const type = (text: string) => {
      // Focus opens the autocomplete's panel; its options are not rendered while it is closed.
      field.dispatchEvent(new Event('focusin'));
      field.value = text;
      field.dispatchEvent(new Event('input'));
      fixture.detectChanges();
    };
    // Searches the whole document, because the panel is rendered in an overlay outside the host's
    // element.
    const offered = () => [...document.querySelectorAll('mat-option')].map((it) => it.textContent!.trim());
    return { control: fixture.componentInstance.control, field, type, offered };
  }

  it.each([
    ['new york', '', 'America/New York'],
    ['europe/LISBON', 'Europe/Lisbon', 'Europe/Lisbon'],
  ])('finds %s', async (text, value, option) => {
    const { control, type, offered } = await open();
    type(text);
    // Part of a name is no choice: "new york" empties the value though the zone is offered. A
    // complete name counts in any case and yields the zone's own spelling.
    expect(control.value).toBe(value);
    expect(control.valid).toBe(!!value);
    expect(offered()).toContain(option);
  });

  it('needs a zone, and ignores an empty one that the form sets', async () => {
    const { control, field, type } = await open();
    control.setValue('');
    // The autocomplete writes to its input in a microtask, so a wrongly accepted empty value would
    // show only after this.
    await Promise.resolve();
    expect(field.value).toBe('Europe/Berlin');
    type('');
    expect(control.errors).toEqual({ noTimezoneSelected: true });
  });

  it('keeps a stored name that the browser does not list', async () => {
    const { control, type } = await open();
    control.setValue('Asia/Kolkata');
    // The typed name differs in case from the stored one, and the value must come back as it was
    // stored.
    type('asia/kolkata');
    expect(control.value).toBe('Asia/Kolkata');
  });
});
