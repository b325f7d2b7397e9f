/*
 * Pins down which questions stepsFor asks and in which order, for one kind of user per row of a
 * table. newcomer() builds the input from a few overrides, the result is reduced to a string of
 * kinds, and that string is compared whole, so a missing, additional or misplaced step fails the
 * row. A separate test covers the order of the exhibitors within their question.
 */
import { OrgProfileId, OrgVendorId } from '@core/ids/org-ids';
import { log } from '@core/log/logger';
import { PeriodCollection } from '@core/time/period.api';
import { onboardForm, type OnboardFormJson } from '@repositories/organization/onboard-form';
import { type Newcomer, stepsFor } from './steps';

type Event = NonNullable<Newcomer['event']>;

/**
 * GeoRegion, VisitDays and Topics turn up in no expected list, because newcomer() gives the event
 * no regions, days or topics to choose from. Text depends on the category 'press'.
 */
const forms: readonly OnboardFormJson[] = [
  { kind: 'OnboardFormCategory' },
  { kind: 'OnboardFormText', when: ['press'] },
  { kind: 'OnboardFormGeoRegion' },
  { kind: 'OnboardFormVisitDays' },
  { kind: 'OnboardFormTopics' },
  { kind: 'OnboardFormLocalOrRemote' },
];

interface Given extends Partial<Event> {
  readonly editAccount?: boolean;
  readonly connectCalendar?: boolean;
  readonly profile?: Event['profile'];
}

/**
 * The two menu settings go into menuConfig, and whatever else is given is spread last, so that it
 * replaces the empty profile or constraint. The account is empty: nothing counts as told before.
 */
function newcomer({ editAccount = true, connectCalendar, ...event }: Given = {}) {
  const nothing = { geoLabels: new Map(), occurs: new PeriodCollection([]), topics: [] };
  const organization = { menuConfig: { editAccount, connectCalendar }, onboardForm: onboardForm(forms, 'expo'), ...nothing };
  return { account: {}, event: { organization, profile: {}, constraint: {}, ...event } } as Newcomer;
}

// Without void, the hook would return the spy, which is a function, and Vitest would call it as a
// cleanup.
beforeEach(() => void vi.spyOn(log, 'debug').mockReturnValue());
afterEach(() => vi.restoreAllMocks());

/**
 * The id is the name in lower case, which is how 'quay' in the last test finds Quay.
 */
const vendor = (name: string) => ({ orgVendorId: OrgVendorId.make('expo', name.toLowerCase()), name, photo: '' });
/**
 * Out of alphabetical order, so that the last test can tell sorting from leaving the list alone.
 */
const employers = ['Quay', 'Zebra', 'Acme', 'Bond'].map(vendor);
const speakers = [{ orgProfileId: OrgProfileId.make('expo', 'hana'), fullName: 'Hana', secondLine: '', photo: '' }];
/** Nina has said this before. */
const nina = { isFirstRunComplete: true, firstName: 'Nina', companyName: 'Acme' } as Newcomer['account'];

it.each<{ who: string; from: Newcomer; category?: string; steps: string }>([
  { who: 'somebody without an event', from: { account: newcomer().account }, steps: 'NAME WORK PHOTO' },
  { who: 'a participant', from: newcomer(), steps: 'NAME WORK Category PHOTO' },
  {
    who: "a participant in a phone's browser, where the event asks for calendars",
    from: { ...newcomer({ connectCalendar: true, introVideoUrl: 'https://video.test' }), isPhoneAppOffered: true },
    steps: 'NAME WORK Category PHOTO CALENDARS VIDEO PHONE_APP',
  },
  { who: 'a known user there', from: { account: newcomer().account, isKnown: true, isPhoneAppOffered: true }, steps: 'PHONE_APP' },
  { who: 'a journalist', from: newcomer(), category: 'press', steps: 'NAME WORK Category Text PHOTO' },
  { who: 'a participant whose category is set', from: newcomer({ constraint: { category: 'press' } }), steps: 'NAME WORK Text PHOTO' },
  {
    who: 'a speaker',
    from: newcomer({ profile: { isSpeaker: true } as Event['profile'], speakers }),
    steps: 'NAME BIO WORK Category PHOTO',
  },
  { who: 'a participant with one more ticket', from: { ...newcomer({ employers, speakers }), isKnown: true }, steps: '' },
  { who: 'an exhibitor', from: newcomer({ employers }), steps: 'NAME VENDOR_STAFF WORK Category PHOTO' },
  {
    who: 'somebody who may be a speaker',
    from: newcomer({ speakers }),
    steps: 'NAME WORK SPEAKER Category PHOTO',
  },
  { who: 'a user of another edition', from: { account: nina, isInOtherEdition: true }, steps: 'OTHER_EDITION NAME WORK PHOTO' },
  { who: 'a known user who joins another event', from: { ...newcomer(), account: nina }, steps: 'Category PHOTO' },
  {
    who: 'somebody who changes a profile',
    from: { ...newcomer({ connectCalendar: true, introVideoUrl: 'https://video.test' }), account: nina, isEditing: true },
    steps: 'NAME WORK Category PHOTO',
  },
  {
    who: 'somebody whose photo is locked',
    from: newcomer({ profile: { isPhotoLocked: true } as Event['profile'] }),
    steps: 'NAME WORK Category',
  },
  {
    who: 'a participant who may not edit the account',
    from: newcomer({ editAccount: false, introVideoUrl: 'https://video.test' }),
    steps: 'Category VIDEO',
  },
])('asks $who: $steps', ({ from, category, steps }) => {
  // OnboardFormCategory becomes Category. An empty string, as for one more ticket, means that no
  // question is left.
  expect(
    stepsFor(from, category)
      .map(({ kind }) => kind.replace('OnboardForm', ''))
      .join(' '),
  ).toBe(steps);
});

it('offers the suggested exhibitor first, and then all by name', () => {
  // Zebra is the current exhibitor and still comes last: suggestions count for the order, the
  // current choice does not.
  const steps = stepsFor(newcomer({ employers, vendors: { suggestions: ['quay'], current: ['zebra'] } }));
  const names = steps.flatMap((step) => (step.kind === 'VENDOR_STAFF' ? step.vendors.map(({ name }) => name) : []));
  expect(names).toEqual(['Quay', 'Acme', 'Bond', 'Zebra']);
});
