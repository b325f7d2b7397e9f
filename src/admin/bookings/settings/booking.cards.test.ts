/*
 * Checks the declaration of the booking form card without drawing it. Most cases build an event
 * from JSON, put it into a `RecordForm` with the card's fields and compare what the form would
 * send. The others call the card's save function with a stubbed service, or ask a field for its
 * choices.
 */
import { TestBed } from '@angular/core/testing';
import { RecordForm } from '@core/forms/record-form';
import { provideStoreWith } from '@core/store/entity-store.testing';
import { Course } from '@repositories/organization/course';
import type { OrganizationJson } from '@repositories/organization/organization.api';
import { readOrganizationSource } from '@repositories/organization/organization-model';
import { OrganizationService } from '@repositories/organization/organization.service';
import { of } from 'rxjs';
import type { EventSource } from '../../frame/console-page';
import { bookingFormCard } from './booking.cards';

function eventWith(json: Partial<OrganizationJson>): EventSource {
  // `json` is spread last, so a test can override any default. `guest` deliberately stands without
  // a label: the last test depends on it.
  const complete: OrganizationJson = {
    orgId: 'expo',
    mtime: 1,
    nameSource: {},
    categories: ['press', 'guest'],
    categoryLabels: { press: 'Press' },
    ...json,
  };
  return readOrganizationSource(complete, 'expo') as unknown as EventSource;
}
const bookingConfig = {
  isFormEnabled: true,
  categories: ['press'],
  tickets: ['day'],
  defaultTicket: 'day',
  defaultCourse: 'ONLINE',
} as const;

describe('the settings of the booking form', () => {
  // Each row holds what is entered and the update expected from it. With `day` stored as the
  // default ticket, choosing only `week` must also clear that default, in the same
  // `bookingConfig`. The first row enters a new set with the stored content, which must not count
  // as a change.
  it.each<[Record<string, unknown>, object]>([
    [{ categories: new Set(['press']) }, {}],
    [{ categories: new Set(['press', 'guest']) }, { bookingConfig: { categories: ['press', 'guest'] } }],
    [{ defaultTicket: '', course: true }, { bookingConfig: { defaultTicket: null, course: true } }],
    [{ tickets: new Set(['week']) }, { bookingConfig: { tickets: ['week'], defaultTicket: null } }],
    [{ tickets: new Set() }, { bookingConfig: { tickets: [], defaultTicket: null } }],
    [{ categories: new Set(['guest']), defaultCategory: 'press' }, { bookingConfig: { categories: ['guest'], defaultCategory: null } }],
    [{ defaultCourse: '' }, { bookingConfig: { defaultCourse: null } }],
    [{ defaultCourse: Course.ON_PREMISE }, { bookingConfig: { defaultCourse: 'ON_PREMISE' } }],
  ])('send of %o only what differs', (entered, changes) => {
    // The event has to be `HYBRID`, because the two fields about the kind of participation show
    // only then.
    const event = eventWith({ course: 'HYBRID', bookingConfig });
    const form = new RecordForm(bookingFormCard.fields, event);
    expect(form.group.dirty).toBe(false);
    form.group.patchValue(entered);
    expect(form.changes()).toEqual(changes);
  });

  it('ask how people take part only where they have a choice', () => {
    const event = eventWith({ course: 'ONLINE', bookingConfig });
    const form = new RecordForm(bookingFormCard.fields, event);
    // Comparing the keys proves that `course` and `defaultCourse` are left out altogether, not
    // sent as null.
    expect(Object.keys(form.all().bookingConfig!)).toEqual(['categories', 'defaultCategory', 'tickets', 'defaultTicket']);
  });

  it.each([
    [true, { course: true }],
    [false, { course: true, isFormEnabled: true }],
  ])('switch the form on with the first save', (isFormEnabled, sent) => {
    const event = eventWith({ bookingConfig: { isFormEnabled } });
    const update = vi.fn(() => of({ status: 'LOADING' }));
    TestBed.configureTestingModule({
      providers: [provideStoreWith(), { provide: OrganizationService, useValue: { organizationSource: () => of(event), update } }],
    });
    // The card's `save` calls `inject`, so it needs an injection context; the function that it
    // returns does not.
    const save = TestBed.runInInjectionContext(() => bookingFormCard.save!());
    // Nothing is sent before the subscription, since `update` is called inside the pipe.
    save('expo', { bookingConfig: { course: true } }, {}).subscribe();
    expect(update).toHaveBeenCalledWith('expo', { bookingConfig: sent });
  });

  it('show categories that have no name yet', () => {
    const { look } = bookingFormCard.fields['categories']!;
    // The checks before the call narrow the type. If one failed, the expression would be `false`
    // and the comparison would fail too.
    expect('choices' in look && typeof look.choices === 'function' && look.choices(eventWith({}) as never)).toEqual([
      { value: 'press', label: 'Press' },
      { value: 'guest', label: 'label missing' },
    ]);
  });
});
