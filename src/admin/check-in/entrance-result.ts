/*
 * Turns the outcome of a check-in into the title, tone, reason and person to show. A failure with
 * a reason is a refused ticket, and one without is no verdict at all. A success is put together
 * from the number of entries, the course and the person's data. The ticket list uses the same
 * ticketLabel, so both name a ticket alike.
 */
import { type CheckInResult, type Ended, invalidTicket, unanswered } from '@features/check-in/shared/check-in-result';
import type { OrgProfileProjection } from '@repositories/org-profile/org-profile.service';
import type { OrganizationModel } from '@repositories/organization/organization.service';
import { Course } from '@repositories/organization/course';
import { ticketApi } from '@repositories/ticket/ticket.api';
import type { TicketModel } from '@repositories/ticket/ticket.service';
import { courseLabels } from '../card/event-choices';

interface Admission {
  readonly ticket: TicketModel;
  readonly orgProfile?: OrgProfileProjection;
  /**
   * Includes the entry just made: 1 is the first, 2 is 'Re-Entry 1'.
   */
  readonly dailyCount: number;
}

/** How a check-in at the event's entrance ended. `chosenName` is that of a ticket chosen from a list. */
export function entranceResult(
  outcome: Ended<Admission>,
  event?: Pick<OrganizationModel, 'ticketLabels'>,
  chosenName?: string,
): CheckInResult {
  if (outcome.status === 'ERROR') {
    // Has to come before the refusal: without a reason nobody has said that the ticket is invalid.
    if (!outcome.reason) return unanswered(outcome, chosenName);
    return invalidTicket(reasonText(outcome.reason), chosenName);
  }
  const { ticket, orgProfile, dailyCount } = outcome.model;
  // The profile replaces the ticket as a whole. A job title missing there is not filled in from
  // the ticket.
  const { fullName, jobTitle, companyName } = orgProfile ?? ticket;
  const lines = [jobTitle, companyName, ticketLabel(ticket, event), ticket.ticketId];
  // The course is spread after the entry, so its tone wins: an online ticket on its first entry
  // keeps the title 'First Entry' but turns into a warning.
  return {
    ...entry(dailyCount),
    ...(ticket.course === Course.ONLINE && { tone: 'warning', reason: courseLabels[ticket.course] }),
    icon: 'kiv-check-circle-solid',
    person: { photo: orgProfile?.isDefaultPhoto ? undefined : orgProfile?.photo, fullName, lines },
  };
}

/** The names of the ticket's kinds. */
export function ticketLabel({ tickets }: Pick<TicketModel, 'tickets'>, event?: Pick<OrganizationModel, 'ticketLabels'>): string {
  return tickets.map((it) => event?.ticketLabels.get(it) ?? it).join(', ');
}

function entry(dailyCount: number): Pick<CheckInResult, 'tone' | 'title'> {
  // A count of 0 gives -1 and is treated as a first entry too.
  const reentries = dailyCount - 1;
  return reentries > 0
    ? { tone: 'warning', title: $localize`:@@ticket_scan_lib.check_in_result.reentry:Re-Entry ${reentries}:COUNT:` }
    : { tone: 'success', title: $localize`:@@ticket_scan_lib.check_in_result.first_entry:First Entry` };
}

const reasons = ticketApi.checkIn.reasonEnum;

function reasonText(reason: string): string {
  switch (reason) {
    case reasons.NOT_FOUND:
      return $localize`:@@ticket_scan_lib.check_in_reason.not_found:Ticket not found`;
    case reasons.CODE_EXPIRED:
      return $localize`:@@ticket_scan_lib.check_in_reason.code_expired:QR code expired`;
    // Takes FORBIDDEN and whatever else the backend may send, so an unknown reason still has a
    // text.
    default:
      return $localize`:@@ticket_scan_lib.check_in_reason.unknown_error:Invalid QR Code`;
  }
}
