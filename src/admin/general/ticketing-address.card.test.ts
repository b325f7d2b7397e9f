/*
 * Checks that the ticketing card sends each half of its changes to the right service and reports
 * one joint result. The event's service is stubbed to succeed and the one for texts to fail, so
 * the outcome tells which of them took part.
 */
import { TestBed } from '@angular/core/testing';
import { OrgTextService } from '@repositories/org-text/org-text.service';
import { OrganizationService } from '@repositories/organization/organization.service';
import { of } from 'rxjs';
import { ticketingAddressCard } from './ticketing-address.card';

describe('the card with the ticketing address', () => {
  it.each([
    ['the address alone', { event: { ticket: {} } }, ['event'], 'SUCCESS'],
    ['the texts alone', { texts: { registerHelp: {} } }, ['texts'], 'ERROR'],
    ['both, and fails if one of them does', { event: { ticket: {} }, texts: { registerHelp: {} } }, ['event', 'texts'], 'ERROR'],
  ])('saves %s', (_, changes, expected, status) => {
    const sent: string[] = [];
    // The name is recorded when `update` is called, not when its result arrives, because `of`
    // receives finished objects.
    const answer = (name: string, end: string) => ({ update: () => of({ status: 'LOADING' }, { status: end, sent: sent.push(name) }) });
    TestBed.configureTestingModule({
      providers: [
        { provide: OrganizationService, useValue: answer('event', 'SUCCESS') },
        { provide: OrgTextService, useValue: answer('texts', 'ERROR') },
      ],
    });
    // The factory injects both services and therefore needs an injection context; the function it
    // returns does not.
    const save = TestBed.runInInjectionContext(ticketingAddressCard.save!);
    const ends: unknown[] = [];
    save('expo', changes, {}).subscribe((end) => ends.push(end));
    expect(sent).toEqual(expected);
    // Exactly one result is expected, so the LOADING states must not come through.
    expect(ends).toMatchObject([{ status }]);
  });
});
