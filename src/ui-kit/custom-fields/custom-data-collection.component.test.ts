/*
 * Runs the custom fields component in a host form with a text, a number and a checkbox field. The
 * tests type into the real inputs and look at both sides: what the inputs show and what the host's
 * control holds, including its errors. The host's category decides whether the number field is
 * shown, and a flag on the host lifts the duty to answer.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { type ComponentFixture, TestBed } from '@angular/core/testing';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { CustomDataCollection } from '@repositories/organization/custom-field/custom-data';
import { CustomFieldCollection } from '@repositories/organization/custom-field/custom-field';
import { fakeResizeObserver } from '../layout/content-size.testing';
import { CustomDataCollectionComponent } from './custom-data-collection.component';

/**
 * The limits matter to the tests below: a required badge of at most 8 characters, seats from 1 to
 * 4 for the category guest alone, and a lunch box that is ticked by default.
 */
const customFields = CustomFieldCollection.fromJson([
  { type: 'BookingStringField', customId: 'badge', label: 'Name on badge', default: '', required: true, multiline: false, maxlen: 8 },
  {
    type: 'BookingIntegerField',
    customId: 'seats',
    label: 'Seats',
    default: 1,
    required: false,
    range: [1, 4],
    filter: { category: ['guest'] },
  },
  { type: 'BookingCheckboxField', customId: 'lunch', label: 'Lunch', default: true, description: '<b>Soup</b>' },
]);

@Component({
  imports: [CustomDataCollectionComponent, ReactiveFormsModule],
  template:
    '<kiv-custom-field-lib-custom-data-collection [fieldInit]="fieldInit" [formControl]="control" [ignoreRequired]="isOrganiser" />',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class HostComponent {
  category = 'guest';
  isOrganiser = false;
  readonly control = new FormControl(CustomDataCollection.fromJson([{ customId: 'badge', value: 'Anna' }]), { nonNullable: true });
  /**
   * Reads the category at each call, so a new category takes effect the next time the form sets a
   * value.
   */
  readonly fieldInit = (data: CustomDataCollection) => customFields.view('booking', data, { category: this.category });
}

describe('CustomDataCollectionComponent', () => {
  let fixture: ComponentFixture<HostComponent>;
  let host: HostComponent;
  const inputs = () => [...(fixture.nativeElement as HTMLElement).querySelectorAll('input')];
  const values = () => inputs().map((input) => (input.type === 'checkbox' ? input.checked : input.value));
  // Setting the value from code fires no event, so the input event that Angular listens for is
  // sent by hand.
  const type = async (input: HTMLInputElement | undefined, value: string) => {
    input!.value = value;
    input!.dispatchEvent(new Event('input'));
    await fixture.whenStable();
  };

  beforeEach(async () => {
    fakeResizeObserver();
    fixture = TestBed.createComponent(HostComponent);
    host = fixture.componentInstance;
    await fixture.whenStable();
  });

  it('shows answers and defaults, and hands over only what was answered', async () => {
    // The control holds nothing but the badge at this point; 1 and true are the defaults of the
    // other two fields.
    expect(values()).toEqual(['Anna', '1', true]);
    await type(inputs()[1], '3');
    // Lunch is shown ticked, so one click makes the answer false.
    inputs()[2]!.click();
    expect(host.control.value.toJson()).toEqual([
      { customId: 'badge', value: 'Anna' },
      { customId: 'seats', value: 3 },
      { customId: 'lunch', value: false },
    ]);
  });

  it('labels each input, and shows help that has no markup as text', () => {
    expect(inputs().map((input) => input.labels?.[0]?.textContent)).toEqual(['Name on badge', 'Seats', 'Lunch']);
    // The tags turn up in the text content, which means they were shown literally and not rendered
    // as bold.
    expect((fixture.nativeElement as HTMLElement).querySelector('.help')?.textContent?.trim()).toBe('<b>Soup</b>');
  });

  it('keeps the inputs of fields that stay, and says nothing of what the form itself sets', async () => {
    const [badge, , lunch] = inputs();
    // This alone changes nothing on the page. The setValue below makes the component work out its
    // fields again, and seats drops out because it is meant for guests.
    host.category = 'press';
    const changes = vi.fn();
    host.control.valueChanges.subscribe(changes);
    host.control.setValue(host.control.value.with({ customId: 'badge', value: 'Ben' }));
    await fixture.whenStable();
    expect(inputs()).toEqual([badge, lunch]);
    expect(values()).toEqual(['Ben', true]);
    // The one call comes from setValue itself. If the component reported the values it fills in,
    // there would be more.
    expect(changes).toHaveBeenCalledTimes(1);
  });

  it('lets organisers leave out what others have to answer, within its limits', async () => {
    // Starts over with a new host, because ignoreRequired must have its value before the component
    // is first rendered and must not change later.
    fixture = TestBed.createComponent(HostComponent);
    host = fixture.componentInstance;
    host.isOrganiser = true;
    await fixture.whenStable();
    expect(fixture.nativeElement.querySelector('label.required')).toBeNull();
    await type(inputs()[0], '');
    expect(host.control.valid).toBe(true);
    // These 15 characters exceed the limit of 8, which holds for organisers as well.
    await type(inputs()[0], 'Anna Wintermoor');
    expect(host.control.valid).toBe(false);
  });

  // Each row gives the index of the input, the text typed, the id expected among the errors and
  // the message. 1.5 lies within 1 to 4 and is refused for not being whole.
  it.each([
    [0, '', 'badge', 'Please fill in this field'],
    [0, 'Anna Wintermoor', 'badge', 'Please enter at most 8 characters'],
    [1, '5', 'seats', 'Please enter a whole number from 1 to 4'],
    [1, '1.5', 'seats', 'Please enter a whole number from 1 to 4'],
  ])('makes the form invalid, and says why when it is sent: input %i with "%s"', async (index, value, customId, message) => {
    await type(inputs()[index], value);
    expect(Object.keys(host.control.errors ?? {})).toEqual([customId]);
    const error = () => (fixture.nativeElement as HTMLElement).querySelector('mat-error')?.textContent?.trim();
    // The control is invalid already, but the message waits until the field is touched.
    expect(error()).toBeUndefined();
    // Marks the outer control, as sending a form does; the component has to pass this on to its
    // inner fields.
    host.control.markAllAsTouched();
    await fixture.whenStable();
    expect(error()).toBe(message);
  });
});
