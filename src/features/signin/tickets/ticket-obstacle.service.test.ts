/*
 * Checks in a table which obstacle, if any, `TicketObstacleService.of` reports. A row gives the
 * fields of the ticket, the user, the user's profile in the event and the expected type; stubs of
 * the services answer with these values.
 */
import { TestBed } from '@angular/core/testing';
import { LoginService } from '@core/session/login.service';
import { LoginSigninLibRouteService } from '@navigation/signin/login-signin-lib-route.service';
import { AccountService } from '@repositories/account/account.service';
import { OrgProfileService } from '@repositories/org-profile/org-profile.service';
import { firstValueFrom, of } from 'rxjs';
import { TicketObstacleService } from './ticket-obstacle.service';

const paul = 'paul@sample.test';

describe('a ticket', () => {
  // In the fourth column `false` stands for no profile in the event and `undefined` for one that
  // is not known. With a joined ticket the first gives TAKEN, the second nothing.
  it.each([
    ['new, for a newcomer', {}, undefined, false, undefined],
    ['new, for another address of the user', { email: 'Anna@home.test' }, 'anna', false, undefined],
    ['new, for somebody else', {}, 'anna', { isFirstRun: false }, 'FOREIGN'],
    ['let in at the entrance only', { isUsed: true }, undefined, false, undefined],
    ['somebody takes part with, and nobody is logged in', { isJoined: true }, undefined, false, 'TAKEN'],
    ['somebody takes part with, and the user does not', { isJoined: true }, 'anna', false, 'TAKEN'],
    ['the user takes part with', { isJoined: true }, 'anna', { isFirstRun: false }, undefined],
    ['somebody takes part with, while the user’s place is not known', { isJoined: true }, 'anna', undefined, undefined],
    ['of a hidden address', { isMasked: true, isJoined: true }, undefined, false, undefined],
  ])('%s', async (_, fields, user, profile, type) => {
    const account = { email: 'anna@sample.test', alias: ['anna@home.test'] };
    TestBed.configureTestingModule({
      providers: [
        { provide: LoginService, useValue: { isLoggedIn: () => !!user } },
        { provide: AccountService, useValue: { accountSoon: () => Promise.resolve(account) } },
        { provide: OrgProfileService, useValue: { ownProfileModelIf: () => of(profile) } },
        { provide: LoginSigninLibRouteService, useValue: {} },
      ],
    });
    // `fields` is spread last, so that a row can replace Paul's address.
    const obstacle = await firstValueFrom(TestBed.inject(TicketObstacleService).of('expo', { email: paul, ...fields }));
    expect(obstacle?.type).toBe(type);
  });
});
