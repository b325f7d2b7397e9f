/*
 * Pins down which contact buttons appear, and in which order, depending on the user, the other
 * person and the event. The base case is two people on site at a hybrid event with everything
 * switched on, and each row replaces a few fields of it. The first tests compare action types;
 * those for exhibitors compare labels, which come from `makeStaffItemView`.
 */
import { OrgAnonConfigId, OrgEventId, OrgProfileId, OrgVendorId } from '@core/ids/org-ids';
import { RegistrationOption } from '@core/session/claims.api';
import { PeriodCollection } from '@core/time/period.api';
import { Course, isOnSite } from '@repositories/organization/course';
import type { OrgProfileModel } from '@repositories/org-profile/org-profile.service';
import type { OrganizationModel } from '@repositories/organization/organization.service';
import { contactButtons, type ContactInput } from './contact-buttons';
import { makeStaffItemView } from './staff-item';

/**
 * Parsed as local time, which does no harm because the periods are derived from the same value.
 */
const now = new Date('2026-05-04T12:00');
const until = (end: number) => PeriodCollection.fromJson([{ start: 0, end }]);
const orgProfileId = OrgProfileId.make('expo', 'ben');
const orgAnonConfigId = OrgAnonConfigId.make('expo', 'gate');

/**
 * The main category differs from the second one on purpose of the table rows below: `town` is
 * found in `categories` alone.
 */
const person = (isLocalWhenHybrid: boolean) => ({
  orgProfileId,
  fullName: 'Ben Adeyami',
  isMyself: false,
  isRegistered: true,
  isPhony: false,
  isVip: false,
  // Uses the real `isOnSite`, so the flag and the event's course both count.
  isLocal: (course: Course) => isOnSite(course, isLocalWhenHybrid),
  isNormal: () => true,
  category: 'operator',
  categories: ['operator', 'town'],
});
const [onSite, remote] = [person(true), person(false)];
/**
 * Networking ends exactly at `now`, which still counts as open, because a period is over when `end
 * < now`.
 */
const fair = {
  course: Course.HYBRID,
  iAmAdmin: false,
  isSpotEnabled: true,
  isPhoneSpotEnabled: true,
  isVipSpotEnabled: true,
  networking: until(now.getTime()),
  phones: { networking: until(now.getTime()) },
};
/**
 * One millisecond earlier than `now`, the first moment at which meetings are no longer offered.
 */
const isOver = until(now.getTime() - 1);
const visitor = (registrationOption: RegistrationOption) => ({ getId: () => orgAnonConfigId, registrationOption });

const all = ['CHAT', 'MEET_ON_PREMISE', 'MEET_ONLINE'];

describe('contact buttons', () => {
  // The overrides are shallow, so a row that changes the organization has to spread `fair` itself.
  // A key given as undefined also replaces its default.
  const typesOf = (given: Partial<ContactInput>) =>
    contactButtons({ profile: onSite, own: onSite, organization: fair, anon: false, now, ...given }).map(({ action }) => action.type);

  // A call button takes its place behind the chat entry. It therefore remains when the person is
  // not open to chat, but disappears for a VIP, where the chat entry is not built at all. An empty
  // `networking` counts as over, since `every` is true for no periods; meeting online stays, as it
  // depends on `phones.networking`. A visitor who can register is treated as on site, so all three
  // buttons appear, each leading to the registration.
  it.each<[string, Partial<ContactInput>, readonly string[]]>([
    ['two people on site', {}, all],
    ['somebody who can be called', { call: 'AVAILABLE' }, ['CHAT', 'CALL', 'MEET_ON_PREMISE', 'MEET_ONLINE']],
    ['somebody who wants no chats with strangers', { isOpenToChat: false, call: 'AVAILABLE' }, ['CALL', 'MEET_ON_PREMISE', 'MEET_ONLINE']],
    ['a VIP who can be called', { call: 'AVAILABLE', profile: { ...onSite, isVip: true } }, []],
    ['the last moment was a millisecond ago', { organization: { ...fair, networking: isOver, phones: { networking: isOver } } }, ['CHAT']],
    ['the event has no times for meetings', { organization: { ...fair, networking: new PeriodCollection([]) } }, ['CHAT', 'MEET_ONLINE']],
    ['the event has no meetings', { organization: { ...fair, isSpotEnabled: false, isPhoneSpotEnabled: false } }, ['CHAT']],
    ['the other is remote', { profile: remote }, ['CHAT', 'MEET_ONLINE']],
    ['the user is remote', { own: remote }, ['CHAT', 'MEET_ONLINE']],
    ['the user does not take part', { own: { ...onSite, isNormal: () => false } }, ['CHAT']],
    ['the user does not take part either', { own: false }, ['CHAT']],
    ['nothing of the event is known', { own: undefined, organization: undefined }, ['CHAT']],
    ['somebody without an account', { profile: { ...onSite, isRegistered: false } }, []],
    ['somebody whom organisers entered', { profile: { ...onSite, isPhony: true } }, []],
    ['a VIP', { profile: { ...onSite, isVip: true } }, []],
    ['two VIPs', { profile: { ...onSite, isVip: true }, own: { ...onSite, isVip: true } }, all],
    ['the user', { profile: { ...onSite, isMyself: true } }, ['EDIT_PROFILE', 'NOTES']],
    ['a visitor who is still loading', { anon: undefined }, []],
    ['a visitor who cannot register', { own: false, anon: visitor(RegistrationOption.NONE) }, []],
    ['a visitor who can', { own: undefined, anon: visitor(RegistrationOption.EXTERNAL) }, all.map(() => 'REGISTER_ANON')],
  ])('%s', (_, given, types) => {
    expect(typesOf(given)).toEqual(types);
  });

  it('let organisers check everybody in, also themselves', () => {
    const checkInTo = OrgEventId.make('expo', 'keynote');
    const organization = { ...fair, iAmAdmin: true };
    // Being oneself removes chat and meetings, but check-in depends only on the session and on
    // `iAmAdmin`, and comes last.
    expect(typesOf({ checkInTo, organization, profile: { ...onSite, isMyself: true } })).toEqual(['EDIT_PROFILE', 'NOTES', 'CHECK_IN']);
    // Here `fair` applies with `iAmAdmin` false, so the session alone gives no check-in button.
    expect(typesOf({ checkInTo, profile: { ...onSite, isRegistered: false } })).toEqual([]);
  });

  // The empty `vipCategories` restrict nobody. The cast lets rows put strings into a list that
  // would otherwise be inferred as `never[]`.
  const quay = {
    orgVendorId: OrgVendorId.make('expo', 'quay'),
    staffCanChat: true,
    staffCanMeet: true,
    hasVipSpot: false,
    vipCategories: [] as readonly string[],
    isNormal: () => true,
  };

  // With chat and meetings off, the table is all that can remain, so its conditions show up alone.
  const tableOnly = { staffCanChat: false, staffCanMeet: false, hasVipSpot: true };

  // The optional last element changes the event. The first row expects all buttons for a VIP on
  // the staff, whom `contactButtons` would not offer to this user. The rows without an account and
  // for the user leave chat and meetings on, so they show that everything is withheld, including
  // the table.
  it.each<[string, Partial<typeof quay>, Partial<OrgProfileModel>, readonly string[], Partial<typeof fair>?]>([
    ['all of it', {}, { isVip: true }, ['Chat', 'Meet on site', 'Meet online']],
    ['no chat', { staffCanChat: false }, {}, ['Meet on site', 'Meet online']],
    ['no meetings', { staffCanMeet: false }, {}, ['Chat']],
    ['its networking table', tableOnly, {}, ['Book Networking Table']],
    ['a table for the user’s category', { ...tableOnly, vipCategories: ['research', 'town'] }, {}, ['Book Networking Table']],
    ['a table for other categories', { ...tableOnly, vipCategories: ['research'] }, {}, []],
    ['a table at an event that has none any more', tableOnly, {}, [], { isVipSpotEnabled: false }],
    ['nobody without an account', { hasVipSpot: true }, { isRegistered: false }, []],
    ['the user', { hasVipSpot: true }, { isMyself: true }, []],
    ['nothing that is still loading', { ...tableOnly, isNormal: () => false }, {}, []],
  ])('of an exhibitor that offers %s', (_, vendor, member, labels, event) => {
    // `anon` is false for a user with an account. The casts are needed because the fixtures hold
    // just a part of each model.
    const viewer = { own: onSite, anon: false as const, now, organization: { ...fair, ...event } as OrganizationModel };
    const { buttons } = makeStaffItemView({ ...onSite, ...member } as OrgProfileModel, { ...quay, ...vendor }, viewer);
    expect(buttons.map(({ label }) => label)).toEqual(labels);
  });
});
