import { inject, Injectable } from '@angular/core';
import { LogoutActionService } from '@core/session/logout-action.service';
import { LoginService } from '@core/session/login.service';
import { isSameEmail } from '@core/values/same-email';
import { LogoutGuardService } from '@navigation/history/logout-guard.service';
import { LoginSigninLibRouteService } from '@navigation/signin/login-signin-lib-route.service';
import { AccountService } from '@repositories/account/account.service';
import { OrgProfileService } from '@repositories/org-profile/org-profile.service';
import type { TicketJson } from '@repositories/ticket/ticket.api';
import { combineLatest, map, type Observable, of } from 'rxjs';

/**
 * Why somebody should not simply use a ticket. TAKEN: it has brought somebody else into the event. FOREIGN: it is for somebody else than who
 * is logged in.
 */
export interface TicketObstacle {
  readonly type: 'TAKEN' | 'FOREIGN';
  readonly orgId: string;
  /** Whom the ticket is for. */
  readonly email?: string;
  /** Who is logged in. */
  readonly user?: string;
}

@Injectable({ providedIn: 'root' })
export class TicketObstacleService {
  private readonly login = inject(LoginService);
  private readonly logout = inject(LogoutActionService);
  private readonly logoutGuard = inject(LogoutGuardService);
  private readonly accounts = inject(AccountService);
  private readonly profiles = inject(OrgProfileService);
  private readonly routes = inject(LoginSigninLibRouteService);

  of(orgId: string, ticket: Partial<TicketJson> = {}): Observable<TicketObstacle | undefined> {
    const { isMasked, isJoined } = ticket;
    const email = ticket.email ?? undefined;
    if (isMasked || !(email || isJoined)) return of(undefined);
    if (!this.login.isLoggedIn()) return of(isJoined ? { type: 'TAKEN', orgId, email } : undefined);
    return combineLatest([this.accounts.accountSoon(), this.profiles.ownProfileModelIf(orgId, true)]).pipe(
      map(([account, profile]) => {
        if (!account) return undefined;
        const user = account.email;
        if (isJoined) return profile === false || (profile && profile.isFirstRun) ? { type: 'TAKEN', orgId, email, user } : undefined;
        const isOwn = [user, ...account.alias].some((it) => isSameEmail(it, email));
        return isOwn ? undefined : { type: 'FOREIGN', orgId, email, user };
      }),
    );
  }

  /** Lets somebody else go on: whoever has the ticket. `place` is where they do that, as the part of a URL after "#". */
  async changeUser({ orgId, email, user }: TicketObstacle, place: string): Promise<void> {
    if (!user) await this.routes.askForLogin({ place: `/org/${orgId}`, email });
    else if (await this.logoutGuard.mayLogOut()) this.logout.logout(place);
  }
}
