/*
 * Checks which built-in e-mails an event gets from its features, and which variables in a text are
 * reported as unknown. Events are read from minimal JSON by readOrganizationSource, so features
 * that a case does not mention have the defaults of the real model. The names are split into those
 * that need no feature and the rest, so that a case lists just what its features add.
 */
import { Locale } from '@core/locale/locale.api';
import { TranslatedText } from '@core/locale/translated-text.api';
import { CustomEmail } from '@repositories/custom-email/custom-email.api';
import { readOrganizationSource } from '@repositories/organization/organization-model';
import type { EventSource } from '../../frame/console-page';
import { builtInEmails, unknownVariables } from './built-in-emails';

/**
 * The entries without isSent. They stand in the order of the page, because toEqual compares the
 * order, too.
 */
const always = [
  'SPEAKER_FORM_INVITATION',
  'LECTURE_FORM_INVITATION',
  'ORG_INVITATION',
  'ORG_INVITATION_SPEAKER',
  'ORG_INVITATION_REMINDER',
];
/**
 * Sponsors alone or exhibitors alone bring in both of these.
 */
const ofExhibitors = ['ORG_INVITATION_VENDOR_ADMIN', 'EDIT_VENDOR_FORM_INVITATION'];
/**
 * Used with and without tickets in the invitations, since ORG_INVITATION_WITH_TICKET needs both
 * conditions.
 */
const ticketing = { ticketingConfig: { isEnabled: true } };

it.each([
  ['without further features', {}, false, []],
  ['with files for sessions', { isLectureFilesEnabled: true }, false, ['SPEAKER_FORM_REMINDER']],
  ['with parts of sessions', { isLecturePartsEnabled: true }, false, ['SPEAKER_FORM_REMINDER']],
  ['with tickets that are not in the invitations', ticketing, false, []],
  ['with tickets in the invitations', ticketing, true, ['ORG_INVITATION_WITH_TICKET']],
  ['without tickets that could be in the invitations', {}, true, []],
  ['with sponsors', { isSponsorEnabled: true }, false, ofExhibitors],
  ['with exhibitors', { isVendorEnabled: true }, false, ofExhibitors],
  ['with registrations', { isBookingEnabled: true }, false, ['BOOKING_FORM_CONFIRMATION']],
  ['with proposals', { isProposalEnabled: true }, false, ['PROPOSAL_FORM_CONFIRMATION']],
  [
    'with sessions booked by partners',
    { isVendorSpeakerEnabled: true },
    false,
    ['VENDOR_SPEAKER_FORM_INVITATION', 'VENDOR_SPEAKER_FORM_CONFIRMATION'],
  ],
  [
    'with partners who book',
    { isCreateVendorFormEnabled: true },
    false,
    ['PURCHASE_CREATE_VENDOR', 'PURCHASE_CREATE_VENDOR_ACCEPT', 'PURCHASE_CREATE_VENDOR_REJECT'],
  ],
])('an event %s has its e-mails, and no others', (_, features, isTicketEmbedded, more) => {
  const event = readOrganizationSource({ orgId: 'expo', mtime: 0, nameSource: {}, ...features }, 'expo') as unknown as EventSource;
  const names = builtInEmails(event, isTicketEmbedded).map(({ kind }) => CustomEmail.getName(kind));
  expect(names.filter((it) => always.includes(it))).toEqual(always);
  expect(names.filter((it) => !always.includes(it))).toEqual(more);
});

it('finds the variables that an e-mail does not have, in the languages of the event', () => {
  // The first entry of the list is SPEAKER_FORM_INVITATION. It has no variables of its own, so it
  // offers name and event_name alone.
  const [invitation] = builtInEmails(
    readOrganizationSource({ orgId: 'expo', mtime: 0, nameSource: {} }, 'expo') as unknown as EventSource,
    false,
  );
  // FR_FR is not among the languages passed below, so {gone} must not be reported.
  const text = TranslatedText.fromJson({ EN_US: '{name} {nonsense} {nonsense} {own}', DE_DE: '{company} {event name}', FR_FR: '{gone}' });
  // {own} stands in the built-in German text, which makes it known in the English text, too.
  const faults = unknownVariables(text, [Locale.EN_US, Locale.DE_DE], invitation!, [TranslatedText.fromJson({ DE_DE: 'Hallo {own}' })]);
  // {nonsense} is reported once though it is typed twice. {company} is offered by other e-mails
  // but not by this one, and {event name} has a space where the key has an underscore.
  expect(faults.map(({ locale, variable }) => `${locale} ${variable}`)).toEqual(['EN_US nonsense', 'DE_DE company', 'DE_DE event name']);
});
