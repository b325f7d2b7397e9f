/*
 * Describes a session's controls as one line of text and compares it with the expected line for
 * many situations. A situation becomes a programme item and its context,
 * `makeLectureEnrollmentView` turns these into a view, and `makeSeatButton` turns the view into
 * the button, so the main table covers both steps together. Further cases look at single fields of
 * the view, the survey label and `isPhoneCallShown`, which is called directly to try its time
 * limits. The cases share constants but no changing state, so their order does not matter.
 */
import { OrgAnonConfigId } from '@core/ids/org-ids';
import { EnrollmentState } from '@repositories/enrollment/enrollment.api';
import { programItemOf, type Situation } from '../card/program-item.testing';
import type { LectureActionEvent } from './lecture-action-event';
import { isPhoneCallShown, type LectureEnrollmentViewOptions, makeLectureEnrollmentView } from './lecture-enrollment-view';
import { makeSeatButton } from './seat-button';

function viewOf(situation: Situation, options?: LectureEnrollmentViewOptions) {
  const { item, org, now, profile, access } = programItemOf(situation);
  return makeLectureEnrollmentView(item, { org, referenceDate: now, ownProfile: profile, orgAccessPermissions: access }, options);
}

/**
 * Tells the attendance mode just for joining. A `DECLINE_INVITE` can carry `isLocal` too, but
 * there it says nothing about how the user attends.
 */
const deed = (event: LectureActionEvent) =>
  event.type === 'ENROLL' || event.type === 'ACCEPT_INVITE' ? `${event.type} ${event.isLocal ? 'on site' : 'online'}` : event.type;

/** The way into the call, the badge in brackets, then the button with its direct action or its choices. */
function controlsOf(situation: Situation): string {
  const view = viewOf(situation);
  // Built from the finished view rather than from the item, so a row fails when either the view's
  // rules or the button's choice between them changes.
  const button = makeSeatButton(view);
  // A control that is not offered gives a falsy part, which is filtered out before joining. A
  // session without controls therefore yields the empty string that some rows expect.
  return [
    view.phoneCall && `Enter session${view.phoneCall.isEnrolling ? ', ENROLL online' : ''}`,
    view.statusBadge && `[${view.statusBadge.label}]`,
    button?.label,
    button?.event && `does ${deed(button.event)}`,
    button?.choices && `asks ${button.choices.map(({ event }) => deed(event)).join(', ')}`,
  ]
    .filter(Boolean)
    .join(' ');
}

describe('The controls of a session', () => {
  const onSite = { course: 'ON_PREMISE' } as const;
  // Lacks `isRegistrationEnabled`, without which the view hides the button. The rows that expect
  // `REGISTER_ANON` add it.
  const visitor = { isAnonymous: true, orgAnonConfigId: OrgAnonConfigId.make('expo', 'guests') };
  const calls = { lectures: { isPhoneEnabled: true } };
  // Zero minutes after the start lies within the ten minutes of grace for attendees. The given
  // lecture is spread last, so a row can add to the open call or override it.
  const openCall = (lecture: Situation['lecture']): Situation => ({
    org: calls,
    minutesAfterStart: 0,
    lecture: { phone: 'EVERYONE', ...lecture },
  });

  // Some rows depend on how rules combine. An invited user who is far from an on-site session has
  // no way to join, which leaves one option, so the button itself declines. A seat in a cancelled
  // session shows nothing, but a cost of 2 keeps it and the way to give it up. The rows at 59 and
  // 61 minutes lie on either side of the session's end. An open call takes the place of
  // Participate, except for a visitor, who gets no call and so keeps the registration.
  it.each<[string, Situation, string]>([
    ['hybrid', {}, 'Participate asks ENROLL on site, ENROLL online'],
    ['hybrid, from afar', { isRemote: true }, 'Participate does ENROLL online'],
    ['on site', { lecture: onSite }, 'Participate does ENROLL on site'],
    ['on site, from afar', { lecture: onSite, isRemote: true }, ''],
    ['in an event that is on site only', { org: onSite, isRemote: true }, 'Participate does ENROLL on site'],
    ['in an event that is online only', { org: { course: 'ONLINE' }, lecture: onSite }, 'Participate does ENROLL online'],

    ['invited', { invite: {} }, 'Participate asks ACCEPT_INVITE on site, ACCEPT_INVITE online, DECLINE_INVITE'],
    ['invited, but unable to come', { invite: {}, lecture: onSite, isRemote: true }, 'Not attending does DECLINE_INVITE'],
    ['declined', { invite: { reply: 'NO' }, lecture: onSite }, 'Participate does ACCEPT_INVITE on site'],
    ['accepted', { invite: { reply: 'YES' }, state: 'ENROLLED' }, 'Participating asks DECLINE_INVITE'],
    ['accepted, and waiting', { invite: { reply: 'YES' }, state: 'WAITLIST' }, 'On waitlist asks DECLINE_INVITE'],

    ['enrolled', { state: 'ENROLLED' }, 'Participating asks UNENROLL'],
    ['enrolled from afar', { state: 'ENROLLED', isRemote: true }, 'Joining online asks UNENROLL'],
    ['waiting', { state: 'CONFLICT' }, 'On waitlist asks UNENROLL'],
    ['while enrolling', { state: 'PENDING' }, 'Participate'],
    ['while leaving', { state: 'REMOVING' }, 'Participating'],

    ['assigned to others', { lecture: { enrollment: 'ASSIGNED' } }, '[Assigned seats]'],
    ['assigned to the user', { lecture: { enrollment: 'VISIBLE_IF_ASSIGNED' }, state: 'ENROLLED' }, '[Participating]'],
    ['for its speaker', { lecture: { iAmSpeaker: true } }, '[You are a speaker]'],
    ['for its moderator', { lecture: { iAmSpeaker: true, moderators: ['anna'] } }, '[You are a moderator]'],
    ['cancelled', { lecture: { eventState: 'CANCELED' } }, ''],
    ['cancelled, for who had a seat', { lecture: { eventState: 'CANCELED' }, state: 'ENROLLED' }, ''],
    [
      'cancelled, with credits to get back',
      { lecture: { eventState: 'CANCELED' }, state: 'ENROLLED', cost: 2 },
      'Participating asks UNENROLL',
    ],
    ['about to end', { minutesAfterStart: 59, lecture: onSite }, 'Participate does ENROLL on site'],
    ['over', { minutesAfterStart: 61, lecture: onSite }, ''],
    ['over, for who has taken part', { minutesAfterStart: 61, state: 'ENROLLED', invite: { reply: 'YES' } }, '[Participating]'],
    ['with an open call', openCall({}), 'Enter session, ENROLL online'],
    ['started as a discussion', openCall({ ctime: Date.UTC(2026, 5, 1, 12) }), 'Enter session'],
    ['with an open call, for who participates', { ...openCall({}), state: 'ENROLLED' }, 'Enter session Participating asks UNENROLL'],
    ['with an open call, for who waits', { ...openCall({}), state: 'WAITLIST' }, 'Enter session On waitlist asks UNENROLL'],
    ['with an open call, for its speaker', openCall({ iAmSpeaker: true }), 'Enter session [You are a speaker]'],
    ['with an open call, assigned to others', openCall({ enrollment: 'ASSIGNED' }), 'Enter session [Assigned seats]'],

    ['in an event that is closed', { access: { isVisible: false } }, ''],
    ['for a visitor', { access: { ...visitor, isRegistrationEnabled: true } }, 'Participate does REGISTER_ANON'],
    [
      'for a visitor, with an open call',
      { ...openCall({}), access: { ...visitor, isRegistrationEnabled: true } },
      'Participate does REGISTER_ANON',
    ],
    ['for a visitor who may not register', { access: visitor }, ''],
  ])('%s', (_, situation, controls) => expect(controlsOf(situation)).toBe(controls));

  // Without a state the view falls back to `NONE` and shows the old reply. While a request is
  // `PENDING`, that reply may be about to change, so both flags must be off.
  it.each<[Situation['state'], boolean]>([
    [undefined, true],
    ['PENDING', false],
  ])('tell of a declined invitation in the state %s: %s', (state, isShown) => {
    const view = viewOf({ lecture: { isInviteRequired: true }, invite: { reply: 'NO' }, state });
    expect(view).toMatchObject({ showPersonalInvitation: isShown, isDeclined: isShown });
  });

  it('are those that the host wants', () => {
    const options = { hideCancelButton: true, hideSurveyButton: true };
    const view = viewOf({ state: 'ENROLLED', lecture: { orgSurveyUrl: 'https://ask.test/ideas' } }, options);
    // Without the cancel button the seat would be invisible, so the badge takes over its label.
    // The survey address would otherwise give a button, as `/ideas` needs no started session.
    expect(view).toMatchObject({ statusBadge: { label: 'Participating' }, surveyButton: undefined });
    expect(makeSeatButton(view)).toBeUndefined();
  });

  // The first two addresses each match two tools and pin the order of the checks: questions before
  // polls, polls before ideas. An address that matches none counts as a survey, which is hidden at
  // -1 and shown at exactly 0.
  it.each([
    ['https://ask.test/polls/questions', -1, 'Speaker Q&A'],
    ['https://ask.test/ideas/polls', -1, 'Live poll'],
    ['https://ask.test/ideas', -1, 'Ideas'],
    ['https://ask.test/', -1, undefined],
    ['https://ask.test/', 0, 'Answer survey'],
  ])('name the survey at %s, %i minutes after the start, "%s"', (orgSurveyUrl, minutesAfterStart, label) => {
    expect(viewOf({ lecture: { orgSurveyUrl }, minutesAfterStart }).surveyButton?.label).toBe(label);
  });

  // Repeats `calls` because a row's `org` replaces the default one below as a whole. The row with
  // an empty `org` uses this to switch calls off.
  const admin = { ...calls, iAmAdmin: true };
  // Attendees get ten minutes on either side, so -11 and 71 fall outside, while a speaker at -30
  // is within the staff's sixty. The last row shows that a call open to nobody stays closed even
  // for an organiser.
  it.each<[string, boolean, Situation]>([
    ['to everyone', true, { lecture: { phone: 'EVERYONE' } }],
    ['to everyone, but too early', false, { lecture: { phone: 'EVERYONE' }, minutesAfterStart: -11 }],
    ['to everyone, but too late', false, { lecture: { phone: 'EVERYONE' }, minutesAfterStart: 71 }],
    ['to everyone, but cancelled', false, { lecture: { phone: 'EVERYONE', eventState: 'CANCELED' } }],
    ['to everyone, but not in this event', false, { lecture: { phone: 'EVERYONE' }, org: {} }],
    ['to the enrolled', true, { lecture: { phone: 'ENROLLED' }, state: 'ENROLLED' }],
    ['to the enrolled, for who waits', false, { lecture: { phone: 'ENROLLED' }, state: 'WAITLIST' }],
    ['to speakers, for who is enrolled', false, { lecture: { phone: 'SPEAKERS' }, state: 'ENROLLED' }],
    ['to speakers, early', true, { lecture: { phone: 'SPEAKERS', iAmSpeaker: true }, minutesAfterStart: -30 }],
    ['to speakers, for an organiser', true, { lecture: { phone: 'SPEAKERS' }, org: admin }],
    ['to nobody, for an organiser', false, { org: admin }],
  ])('include a call that is open %s: %s', (_, isShown, situation) => {
    // The default of -10 is the first minute at which attendees may enter, so rows without a time
    // also check that this limit is inclusive.
    const { item, org, now } = programItemOf({ org: calls, minutesAfterStart: -10, ...situation });
    expect(isPhoneCallShown(item.enrollment?.state ?? EnrollmentState.NONE, org, item.lecture, now)).toBe(isShown);
  });
});
