/*
 * Mounts the answer form with hand-made views and checks what it emits and which words it shows
 * for a meeting in different states. No view model takes part, though one test gets its staff list
 * from the real `staffOptions`. `show` sets the input and waits; a second call plays an update
 * that arrives while the form is open. The cases at the end check the visitor's summary by itself.
 */
import { TestbedHarnessEnvironment } from '@angular/cdk/testing/testbed';
import { type ComponentFixture, TestBed } from '@angular/core/testing';
import { MatIconTestingModule } from '@angular/material/icon/testing';
import { MatSelectHarness } from '@angular/material/select/testing';
import { EventType } from '@repositories/organization/event-type';
import { MeetingEditComponent } from './meeting-edit.component';
import { type BoothMeetingEditView, type MeetingEditEvent, staffOptions } from './meeting-edit.view-model';
import { visitorSummary } from './visitor-summary';

/**
 * A meeting that can be answered and has no answer yet, so that a test states only what differs.
 */
const meeting: BoothMeetingEditView = {
  ...{
    title: 'Vans',
    eventType: EventType.BOOTH,
    visitor: 'Anna',
    visitorName: 'Anna',
    times: '10:00',
    date: 'Today',
    timezone: 'Europe/Berlin',
  },
  ...{ question: 'How heavy?', reply: 'Very', isCancelled: false, isLeftBehind: false, isConfirmed: false, canAnswer: true },
  availableStaff: ['luca', 'vera'].map((id) => ({ id, label: id, isTaken: id === 'vera', isGone: false })),
  availableMapFeatures: ['yard', 'A10'].map((id) => ({ id, label: id })),
  answer: { staff: '', mapFeatureId: '' },
};

describe('MeetingEditComponent', () => {
  let fixture: ComponentFixture<MeetingEditComponent>;
  const sent: MeetingEditEvent[] = [];
  const text = () => (fixture.nativeElement as HTMLElement).textContent;

  // The changes are laid over the base meeting and not over the previous call, so whatever a
  // second call leaves out returns to its base value.
  const show = async (changes: Partial<BoothMeetingEditView> = {}) => {
    fixture.componentRef.setInput('view', { inProgress: false, meeting: { ...meeting, ...changes } });
    await fixture.whenStable();
  };

  beforeEach(() => {
    // The array is shared by the tests and has to be emptied, or events of an earlier test would
    // be counted.
    sent.length = 0;
    TestBed.configureTestingModule({ imports: [MatIconTestingModule] });
    fixture = TestBed.createComponent(MeetingEditComponent);
    fixture.componentInstance.action.subscribe((event) => sent.push(event));
  });

  it('keeps what the user has chosen when another admin answers meanwhile', async () => {
    await show();
    const [staff] = await TestbedHarnessEnvironment.loader(fixture).getAllHarnesses(MatSelectHarness);
    await staff!.clickOptions({ text: 'luca' });
    // The staff field was changed by hand and keeps "luca"; the location was not touched and takes
    // "yard" from this update.
    await show({ answer: { staff: 'vera', mapFeatureId: 'yard' } });
    (fixture.nativeElement as HTMLElement).querySelector<HTMLElement>('[type=submit]')!.click();
    expect(sent).toEqual([{ type: 'SAVE', answer: { staff: 'luca', mapFeatureId: 'yard' } }]);
  });

  it('goes on naming who was assigned and has left the staff, and assigns them to nothing anew', async () => {
    const [luca, vera] = [
      { id: 'luca', label: 'Luca' },
      { id: 'vera', label: 'Vera' },
    ];
    const answer = { staff: 'luca', mapFeatureId: 'yard' };
    // Luca is assigned but missing from the staff ids, so the option is added as gone and the
    // first save sends an empty staff id. The second view has Luca among the ids again, and the
    // same selection is then sent as "luca".
    await show({ availableStaff: staffOptions([vera], ['vera'], luca, []), answer });
    expect(text()).toMatch(/Luca\s+\(not on the staff\)/);
    const save = () => (fixture.nativeElement as HTMLElement).querySelector<HTMLElement>('[type=submit]')!.click();
    save();
    await show({ availableStaff: staffOptions([luca, vera], ['luca', 'vera'], luca, []), answer });
    expect(text()).not.toContain('not on the staff');
    save();
    expect(sent.map((it) => 'answer' in it && it.answer.staff)).toEqual(['', 'luca']);
  });

  // Each row holds the changes, the words that must appear and the words that must not.
  it.each<[string, Partial<BoothMeetingEditView>, readonly string[], readonly string[]]>([
    ['one to answer', {}, ['How heavy?', 'Location', 'Decline', 'Confirm'], ['Save']],
    ['a confirmed one', { isConfirmed: true }, ['Decline', 'Save'], ['Confirm']],
    ['one that is over', { canAnswer: false }, ['How heavy?', 'Very'], ['Staff member', 'Location', 'Decline']],
    ['one without an answer', { reply: '' }, ['Confirm'], ['How heavy?']],
    ['a video call', { availableMapFeatures: [] }, ['Staff member'], ['Location']],
    ['one with a company without staff', { availableStaff: [] }, ['Location', 'Confirm'], ['Staff member']],
  ])('%s', async (_, changes, shown, hidden) => {
    await show(changes);
    for (const it of shown) expect(text()).toContain(it);
    for (const it of hidden) expect(text()).not.toContain(it);
  });
});

it.each([
  ['Engineer', 'Quayline', 'Anna, Engineer @ Quayline'],
  ['', 'Quayline', 'Anna @ Quayline'],
  ['Engineer', '', 'Anna, Engineer'],
  [undefined, undefined, 'Anna'],
])('names a visitor with the job "%s" at "%s"', (jobTitle, companyName, expected) => {
  // Empty and undefined parts are left out together with their comma or "@".
  expect(visitorSummary('Anna', jobTitle, companyName)).toBe(expected);
});
