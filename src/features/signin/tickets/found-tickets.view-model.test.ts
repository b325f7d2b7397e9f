/*
 * Checks which ticket is preselected when a search has found several and the user has not chosen
 * yet. The services are replaced by small fakes that answer at once, so the first view emitted is
 * the one to look at.
 */
import { TestBed } from '@angular/core/testing';
import { LoginService } from '@core/session/login.service';
import { AccountService } from '@repositories/account/account.service';
import { OrgTextService } from '@repositories/org-text/org-text.service';
import { TermsAndConditionsViewModelService } from '@repositories/org-text/terms-and-conditions.view-model';
import { OrganizationService } from '@repositories/organization/organization.service';
import { firstValueFrom, of } from 'rxjs';
import { provideSignin } from '../signin.testing';
import { FoundTicketsViewModel } from './found-tickets.view-model';
import { TicketObstacleService } from './ticket-obstacle.service';

const ben = { firstName: 'Ben', lastName: 'Adeyami' };
const anna = { firstName: 'Anna', lastName: 'Wintermoor' };

// `choice` is an index into the people. In the third case the user's own ticket is used, which
// leaves index 1 as the only candidate. In the fourth, the own ticket belongs to another event
// than the first unused one, so index 0 stays.
describe('of several tickets for one address, the first choice is', () => {
  it.each([
    ['the first one of a newcomer', undefined, [ben, anna], 0],
    ['the user’s own', anna, [ben, anna], 1],
    ['another one once that is used', anna, [{ ...anna, isUsed: true }, ben], 1],
    ['one for the next event', anna, [ben, { ...anna, orgId: 'later' }], 0],
  ])('%s', async (_, account, people, choice) => {
    // Both events must be in the map, as the view waits until it knows the event of every ticket.
    const events = new Map(['expo', 'later'].map((orgId) => [orgId, { isNormal: () => false }]));
    TestBed.configureTestingModule({
      providers: [
        FoundTicketsViewModel,
        provideSignin(),
        { provide: LoginService, useValue: { isLoggedIn: () => !!account } },
        { provide: AccountService, useValue: { accountSoon: async () => account } },
        { provide: OrganizationService, useValue: { organizationMap: () => of(events) } },
        { provide: OrgTextService, useValue: { registerHelp: () => of('') } },
        { provide: TermsAndConditionsViewModelService, useValue: { view: () => of({}) } },
        { provide: TicketObstacleService, useValue: { of: () => of(undefined) } },
      ],
    });
    const found = people.map((person, index) => {
      // `person` is spread last so that a case can override `isUsed` or `orgId`.
      const ticket = { orgId: 'expo', provider: 'MIVORA', ticketId: `T${index}`, isUsed: false, ...person };
      return { orgId: ticket.orgId, orgAccess: { accessType: 'TICKET', orgTicketId: ticket.ticketId } as const, ticket };
    });
    const viewModel = TestBed.inject(FoundTicketsViewModel);
    viewModel.params.set({ found });
    const { tickets, selected } = await firstValueFrom(viewModel.view);
    // `indexOf` compares by identity: the selection has to be one of the listed objects, not a
    // copy.
    expect(tickets.indexOf(selected)).toBe(choice);
  });
});
