/*
 * Checks that the form hands back a stored invitation unaltered, and that the email address
 * decides whether a new one can be saved. Both tests build a real form from the field definitions
 * over a minimal event.
 */
import { RecordForm } from '@core/forms/record-form';
import { Locale } from '@core/locale/locale.api';
import type { InviteFields } from '@repositories/invite/invite.api';
import { invitationFields, newInvitation } from './invitation-fields';

/**
 * Holds just the members that the field definitions read, hence the cast.
 */
const event = {
  locales: [Locale.DE_DE],
  tickets: { toArray: () => ['visitor'] },
  ticketLabels: new Map(),
  categories: { toArray: () => ['town'] },
  categoryLabels: new Map(),
  categoryShortLabels: new Map(),
} as unknown as Parameters<typeof invitationFields>[1];

const formOf = (from: InviteFields) => new RecordForm(invitationFields('expo', event, from, String), from);

it('what the organiser has not changed is sent as it is stored', () => {
  // Picked to be awkward: the language is not among the event's, the category is null, and there
  // are empty texts and lists with several entries. Each has to survive reading and sending.
  const stored: InviteFields = {
    ...{ firstName: 'Ann', lastName: 'Berg', email: 'ann@home.test', locale: 'FR_FR', ticket: 'visitor', category: null, isVip: true },
    ...{ jobTitle: 'Planner', companyName: '', location: 'Bremen', website: '', course: 'ONLINE', extUserId: 'U7' },
    ...{ lectures: ['talk'], vendors: ['saw', 'hammer'], extVendors: ['X1', 'X2'] },
  };
  const form = formOf(stored);
  expect(form.group.dirty).toBe(false);
  expect(form.all()).toEqual(stored);
});

it.each([
  ['', false],
  ['ann at home', false],
  ['ann@home.test', true],
])('a new invitation to "%s" can be saved: %s', (email, canSave) => {
  const form = formOf(newInvitation(event));
  form.group.controls['email']!.setValue(email);
  expect(form.group.valid).toBe(canSave);
  if (canSave) expect(form.all()).toEqual({ ...newInvitation(event), email: 'ann@home.test', locale: 'DE_DE' });
});
