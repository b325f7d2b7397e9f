/*
 * Checks what the organiser is shown after a check-in at the entrance: title and tone by the
 * number of entries today, the warning for an online ticket, and the text for a failure. The tests
 * share one ticket and one event, and a test that needs another ticket makes a copy.
 */
import { Course } from '@repositories/organization/course';
import type { OrganizationModel } from '@repositories/organization/organization.service';
import type { TicketModel } from '@repositories/ticket/ticket.service';
import { entranceResult } from './entrance-result';

const ticket = {
  ticketId: 'T1',
  tickets: ['day', 'dinner'],
  fullName: 'Ann Lind',
  jobTitle: '',
  companyName: 'Quayline',
} as Partial<TicketModel>;
/**
 * Only 'day' has a label, so 'dinner' must appear under its own key: 'Day ticket, dinner'.
 */
const event = { ticketLabels: new Map([['day', 'Day ticket']]) } as Pick<OrganizationModel, 'ticketLabels'>;

it.each([
  // Without a count the ticket is as good.
  [0, 'First Entry', 'success'],
  [1, 'First Entry', 'success'],
  [2, 'Re-Entry 1', 'warning'],
  [4, 'Re-Entry 3', 'warning'],
])('lets a ticket in that came %s times today: %s', (dailyCount, title, tone) => {
  const result = entranceResult({ status: 'SUCCESS', model: { ticket: ticket as TicketModel, dailyCount } }, event);
  expect(result).toMatchObject({ title, tone, person: { fullName: 'Ann Lind', lines: ['', 'Quayline', 'Day ticket, dinner', 'T1'] } });
  // A success leaves `staysOpen` unset, which counts as false here.
  expect(result.staysOpen).toBeFalsy();
});

it('does not let in as a matter of course who has only paid to take part online', () => {
  const online = { ...ticket, course: Course.ONLINE } as TicketModel;
  // A count of 1 alone would give the tone 'success', so the warning can only come from the
  // course.
  const result = entranceResult({ status: 'SUCCESS', model: { ticket: online, dailyCount: 1 } }, event);
  expect(result).toMatchObject({ title: 'First Entry', tone: 'warning', reason: 'Online only' });
});

it.each<[string | undefined, string, string, { readonly isUncertain?: true }?]>([
  ['OrgTicketCheckInReason.NOT_FOUND', 'Invalid Ticket', 'Ticket not found'],
  ['OrgTicketCheckInReason.CODE_EXPIRED', 'Invalid Ticket', 'QR code expired'],
  ['OrgTicketCheckInReason.FORBIDDEN', 'Invalid Ticket', 'Invalid QR Code'],
  // The ticket may be good.
  [undefined, 'Not checked in', 'No connection'],
  [undefined, 'No answer', expect.stringContaining('may be in already'), { isUncertain: true }],
])('says why nobody came in: %s', (reason, title, text, further = {}) => {
  // Each row has the same message, which shows that it is used only without a reason and without
  // `isUncertain`.
  const result = entranceResult({ status: 'ERROR', reason, message: 'No connection', ...further }, event, 'Ann Lind');
  expect(result).toMatchObject({ title, reason: text, staysOpen: true, person: { fullName: 'Ann Lind' } });
});
