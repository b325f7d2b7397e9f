/*
 * Handles meetings between visitors and exhibitors, at a booth or by phone, for both sides. A
 * booking starts as a draft that joins the exhibitor's terms with those of the event. Its times
 * are checked against that draft before it is saved, and then those who answer for the exhibitor
 * get a mail with a link. The visitor is the creator throughout, even if the exhibitor books for
 * them, and the one other admin is the assigned staff member. An update therefore works out the
 * new replies first, since the checks of times depend on who attends.
 */
import { ChatId } from '../../../src/core/ids/chat-id';
import { OrgVendorId } from '../../../src/core/ids/org-ids';
import type { TranslatedTextJson } from '../../../src/core/locale/translated-text.api';
import { eventBoothApi } from '../../../src/repositories/event/event-booth.api';
import type { EventJson } from '../../../src/repositories/event/event.api';
import type { PeriodsJson } from '../../../src/repositories/event/read-meeting';
import { boothEventTypes, EventType } from '../../../src/repositories/organization/event-type';
import { checkValue } from '../../records/requests';
import { timeIn, translate } from '../../records/present';
import { newId, pageOf, readEach, recordIn } from '../../records/entities';
import { newsAddress } from '../accounts/accounts';
import { administered, mayChooseAdmins, visibleExhibitor } from '../exhibitors/exhibitor-access';
import type { Exhibitor } from '../exhibitors/exhibitors.data';
import { rosterOf, slotConfig } from '../slots/rosters';
import { answerWith, findMeeting, findPlanned, isHost, refusePast, saveMeeting, showMeeting } from './meeting-access';
import { inviteInChat, tellInChat, tellOfMove } from './meeting-chats';
import { answeringFor, tellByEmail } from './meeting-mails';
import { bookedAt, checkStaff } from './meeting-slot';
import { nextTimeOf, stateOf } from './meeting-state';
import { htmlOf } from './texts';
import type { Meeting } from './meetings.data';
import { memberId, personId, profileIdOf } from '../../records/event-access';
import { type Caller, on, refuse } from '../../server/protocol';
import type { World } from '../../world';
import { clock } from '../../server/clock';
import { mailIn, systemMails } from '../emails/system-mails';
import { fullName } from '../people/people.data';

/** A booking proposes one time, or several. All have to be free, as the other may choose any of them. */
function timesOf(caller: Caller, meeting: Meeting, periodCollection: PeriodsJson): Partial<Meeting> {
  // Goes through bookedAt for each time, so one that is taken refuses the whole request, even if
  // others are free.
  const slots = periodCollection.periods.map((it) => bookedAt(caller, meeting, it));
  // With a single time the slot is settled and sets the period. With two the period stays
  // undefined, and the meeting is open until one of them is chosen.
  return { periodCollection, period: undefined, ...(slots.length === 1 && slots[0]) };
}

/** What the exhibitor has settled for all meetings of one kind. Where it has not, the event has. */
function termsFor({ world }: Caller, exhibitor: Exhibitor, eventType: EventType): Partial<Meeting> {
  const isCall = eventType === EventType.PHONE_BOOTH;
  const roster = rosterOf(world, exhibitor);
  const { eventBoothConfig, eventPhoneBoothConfig } = recordIn(world.event, exhibitor.orgId, exhibitor.orgId);
  const own = isCall ? roster.phoneQuestionSource : roster.questionSource;
  // An empty object counts as no question, so the event's own question is used then.
  const asked = Object.keys(own ?? {}).length ? own : (isCall ? eventPhoneBoothConfig : eventBoothConfig)?.questionSource;
  const isAutomatic = isCall ? roster.phoneAutoConfirm : roster.autoConfirm;
  // Either side is enough to confirm automatically: where the event does so, an exhibitor cannot
  // switch it off here. A call gets no place on the map.
  return {
    isConfirmed: isAutomatic || slotConfig(world, exhibitor.orgId, eventType).autoConfirm,
    questionSource: asked as TranslatedTextJson | undefined,
    ...(!isCall && roster.mapFeatureId && placeOnMap(world, exhibitor.orgId, roster.mapFeatureId)),
  };
}

/** A place on the event's map, in words and for those who open the map. */
function placeOnMap(world: World, orgId: string, mapFeatureId: string): Partial<Meeting> {
  const { nameSource, layerRefs } = recordIn(world.mapFeature, orgId, mapFeatureId);
  const layer = world.mapLayer.get(layerRefs[0]?.layerId ?? '');
  // Joins the layer and the place, as in "Halle 1, A10". A name without a text in this language is
  // dropped, and leaves no stray comma.
  const inLocale = (language: string) => {
    const say = translate({ world, language }, orgId);
    return [layer?.nameSource, nameSource].flatMap((it) => say(it) || []).join(', ');
  };
  // The words are stored in all languages of the event, since visitor and staff may read different
  // ones. An event that lists none gets English.
  const locales = recordIn(world.event, orgId, orgId).locales ?? ['EN_US'];
  return { orgMapFeatureId: mapFeatureId, placeSource: Object.fromEntries(locales.map((it) => [it, inLocale(it)])) };
}

on(eventBoothApi.create, ['LOGIN'], (request, caller) => {
  const { progressId, orgId, vendorId, eventType, name, note, periodCollection, onBehalfOf } = request;
  const { account, backend, world } = caller;
  checkValue(eventType, boothEventTypes);
  const exhibitor = visibleExhibitor(caller, orgId, vendorId);
  // Booking for somebody else is left to those who may choose the exhibitor's admins. Others book
  // for themselves.
  if (onBehalfOf && !mayChooseAdmins(caller, exhibitor)) return refuse('FORBIDDEN');
  // Empty if the person is not at this event or has no account. Such a booking is refused below,
  // as a meeting needs a creator.
  const guest = world.person.get(personId(orgId, onBehalfOf ?? profileIdOf(account.id)))?.accountId;
  // A repeat is recognised by the visitor, not by whoever sends the request, as an exhibitor may
  // book for several. The same progress id at another exhibitor is a different booking.
  const same = [...world.meeting.values()].find(
    (it) => it.progressId === progressId && it.orgVendorId === vendorId && it.creator === guest,
  );
  if (same) return answerWith(caller, same);
  if (!guest || !periodCollection.periods.length) return refuse('BAD_REQUEST');
  const eventId = newId();
  // A draft without times: timesOf needs to know the exhibitor, the type and who attends before it
  // can check them. The origin is the chat of this visitor with this exhibitor, where the
  // invitation goes.
  const slot: Meeting = {
    ...{ id: eventId, eventId, orgId, progressId, mtime: 0, ctime: clock.now(), eventType, orgVendorId: vendorId },
    ...termsFor(caller, exhibitor, EventType.fromJson(eventType)),
    nameSource: { EN_US: name },
    descriptionSource: { EN_US: htmlOf(note) },
    creator: guest,
    admins: [guest],
    rsvp: { [guest]: 'YES' },
    origin: `${ChatId.fromOrgVendorAccountId(OrgVendorId.make(orgId, vendorId), guest)}`,
  };
  const saved = saveMeeting(caller, slot, timesOf(caller, slot, periodCollection));
  inviteInChat(backend, saved);
  askExhibitor(caller, exhibitor, saved);
  return answerWith(caller, saved);
});

/** They can answer by the link. */
function askExhibitor(caller: Caller, exhibitor: Exhibitor, meeting: Meeting): void {
  const { backend, world } = caller;
  const { eventId } = meeting;
  for (const id of answeringFor(world, exhibitor)) {
    const admin = world.account.get(id);
    const to = newsAddress(admin);
    // Written anew for each recipient, in the language of their account.
    const mail = bookingMail(world, exhibitor, meeting, admin?.locale);
    if (to) backend.sendLink({ to, ...mail }, { actionType: 'EVENT', eventId, actionTarget: 'EDIT_BOOTH' });
  }
}

/** Whoever is to receive the visitor need not have an account. */
function tellStaff({ backend, world }: Caller, exhibitor: Exhibitor, meeting: Meeting, accountId: string): void {
  const { eventId, orgId } = meeting;
  const account = world.account.get(accountId);
  // If there is an account, its news address alone decides. When that is missing no mail is sent,
  // and the address of the person's entry at the event is not used instead.
  const to = account ? newsAddress(account) : world.person.get(memberId(orgId, accountId))?.email;
  const mail = bookingMail(world, exhibitor, meeting, account?.locale);
  if (to) backend.sendLink({ to, ...mail }, { actionType: 'EVENT', eventId, actionTarget: 'INVITATION' });
}

function bookingMail(world: World, { orgId, nameSource }: Exhibitor, meeting: Meeting, locale = 'EN_US') {
  const { creator, period, periodCollection } = meeting;
  const company = translate({ world, language: locale }, orgId)(nameSource);
  // Names the settled period, or else all proposed times, separated by semicolons.
  const times = (period ? [period] : (periodCollection?.periods ?? [])).map((it) => timeIn(world, orgId, locale, it));
  const person = world.person.get(memberId(orgId, creator));
  const visitor = world.account.get(creator)?.name || (person ? fullName(person) : '');
  return mailIn(locale, systemMails.boothMeeting(visitor, company, times.join('; ')));
}

/** The exhibitor assigns one staff member, who replaces the previous one. */
on(eventBoothApi.update, ['LOGIN'], (request, caller) => {
  const { eventId, orgId, vendorId, staff, periodCollection, mapFeatureId, confirm, reject } = request;
  const { account, backend, world } = caller;
  const slot = findPlanned(caller, eventId, isHost);
  // Being a host of the meeting is not enough: it also has to belong to the exhibitor named in the
  // request.
  if (slot.orgId !== orgId || slot.orgVendorId !== vendorId) return refuse('NOT_FOUND');
  if (stateOf(slot) === 'PAST') return refusePast(caller);
  const exhibitor = visibleExhibitor(caller, orgId, vendorId);
  // Staff are listed by profile and admins by account, so the admins are converted before the two
  // are joined.
  const hosts = [...(exhibitor.staff ?? []), ...(exhibitor.admins ?? []).map(profileIdOf)];
  if (staff && !hosts.includes(staff)) return refuse('BAD_REQUEST');
  if (mapFeatureId && !recordIn(world.mapFeature, orgId, mapFeatureId).vendors?.includes(vendorId)) return refuse('BAD_REQUEST');
  // Separates the visitor's reply, which an update by the exhibitor leaves alone, from the others.
  // Where none is stored, the booking itself counts as YES.
  const { [slot.creator]: guestReply = 'YES', ...replies } = slot.rsvp;
  const assigned = slot.admins.find((id) => id !== slot.creator);
  // A request that names no staff keeps the person assigned before.
  const host = staff ? world.person.get(personId(orgId, staff))?.accountId : assigned;
  if (staff && !host) return refuse('BAD_REQUEST');

  // Confirming answers YES for the host as well. Otherwise the same host keeps their reply, and a
  // new one starts with NONE: if vera with YES is replaced by person23, the result is ben YES and
  // person23 NONE, and vera is gone.
  const rsvp = { [slot.creator]: guestReply, ...(host && { [host]: confirm ? 'YES' : (host === assigned && replies[host]) || 'NONE' }) };
  // Times are checked with the new host attending, not with the one who is being replaced.
  const attended = { ...slot, rsvp };
  // Without new times this is the stored meeting itself, so its period is the very same object and
  // does not count as moved below.
  const times = periodCollection ? timesOf(caller, attended, periodCollection) : slot;
  // Confirming while several times are open settles on the first of them.
  const period = times.period ?? (confirm ? times.periodCollection?.periods[0] : undefined);
  const isMoved = !!period && period !== slot.period;
  const isAssigned = !!host && host !== assigned;
  // Somebody new has to be free even if the time stays as it was. For a rejected meeting that does
  // not matter.
  if (isAssigned && period && !reject) checkStaff(caller, attended, period);
  // The later spreads win: a place chosen in this request replaces the one that came with the
  // slot. Once confirmed, a meeting stays confirmed, even if a later request does not confirm it
  // again.
  const saved = saveMeeting(caller, slot, {
    ...{ periodCollection: times.periodCollection, period, ...(isMoved && bookedAt(caller, attended, period)) },
    ...(mapFeatureId && placeOnMap(world, orgId, mapFeatureId)),
    ...(reject && { eventState: 'CANCELED', cancelledBy: account.id }),
    isConfirmed: slot.isConfirmed || confirm,
    admins: host ? [slot.creator, host] : [slot.creator],
    rsvp,
  });
  // Confirming a second time is no news, so a repeated request does not announce the meeting
  // again.
  const isAccepted = confirm && !slot.isConfirmed;
  // One request can confirm and move at once, but posts one message: a rejection outweighs a
  // confirmation, and that outweighs a move. The mail below follows the same order.
  if (reject) tellInChat(backend, saved, account.id, 'PAIR_EVENT_CANCEL');
  else if (isAccepted) tellInChat(backend, saved, account.id, 'PAIR_EVENT_SCHEDULED');
  else if (isMoved) tellOfMove(backend, saved, account.id);
  const news = reject ? 'meetingCancelled' : isAccepted ? 'meetingSettled' : isMoved ? 'meetingMoved' : undefined;
  if (news) tellByEmail(backend, saved, news, account.id, isAssigned ? [host] : []);
  // A new host gets an invitation of their own, except when they assigned themselves or the
  // meeting was rejected.
  if (isAssigned && !reject && host !== account.id) tellStaff(caller, exhibitor, saved, host);
  return answerWith(caller, saved);
});

on(eventBoothApi.adminRead, ['LOGIN'], ({ orgId, vendorId, eventIdArray }, caller) => {
  administered(caller, orgId, vendorId);
  const eventById = readEach(eventIdArray, (id) => {
    const slot = findMeeting(caller, id, isHost);
    // Thrown rather than returned, since what this function returns counts as the meeting that was
    // read.
    if (slot.orgVendorId !== vendorId) throw refuse('NOT_FOUND');
    return showMeeting(caller, slot);
  });
  return { eventById };
});

on(eventBoothApi.query, ['LOGIN'], ({ orgId, vendorId, eventType, queryFilter, cursor }, caller) => {
  administered(caller, orgId, vendorId);
  checkValue(eventType, boothEventTypes);
  // Without a type, booth meetings and calls are both listed.
  const slots = [...caller.world.meeting.values()].filter(
    (it) => it.orgVendorId === vendorId && (!eventType || EventType.fromJson(it.eventType) === eventType),
  );
  const inState = (...states: readonly EventJson['eventState'][]) => slots.filter((it) => states.includes(stateOf(it)));
  // The visitor has agreed to one time or offered several, and the exhibitor has yet to answer.
  const unconfirmed = ['SCHEDULED_ONE', 'VOTING_TWO'] as const;
  // Functions, so that just the chosen filter runs. LATEST goes by creation, newest first, with a
  // missing time counting as 0 and so coming last. UPCOMING goes by the next time, soonest first,
  // and includes what is not confirmed yet.
  const found = {
    LATEST: () => slots.sort((a, b) => (b.ctime ?? 0) - (a.ctime ?? 0)),
    UPCOMING: () => inState('SCHEDULED', 'RUNNING', ...unconfirmed).sort((a, b) => nextTimeOf(a) - nextTimeOf(b)),
    UNCONFIRMED: () => inState(...unconfirmed),
  }[queryFilter]();
  const { page, rest } = pageOf(found, { limit: 20, cursor });
  return { events: page.map((it) => showMeeting(caller, it)), ...rest };
});
