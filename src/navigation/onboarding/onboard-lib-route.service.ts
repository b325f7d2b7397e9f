import { inject, Injectable } from '@angular/core';
import { WantedPlaceService } from '@core/session/wanted-place.service';
import type { JoinOrgAuthJson } from '@repositories/organization/organization.api';
import { HomeLibRouteService } from '../screens/home-lib-route.service';
import { ScreenService } from '../screens/screen.service';
import { ONBOARDING_STATE, type OnboardingParams } from './onboarding-state';

/** Opens the questions for participants. */
@Injectable({ providedIn: 'root' })
export class OnboardLibRouteService {
  private readonly screens = inject(ScreenService);
  private readonly links = inject(HomeLibRouteService);
  private readonly wanted = inject(WantedPlaceService);

  /** For participants, and for those who have a ticket. `next` is the token of a link that is opened at the end. */
  gotoStartOrganization(orgId: string, next?: string): Promise<void> {
    return this.start({ orgId, next });
  }

  /** With an invitation or a join code. */
  gotoStartJoinOrgAuth(orgId: string, { hyperlink, conferenceCode }: JoinOrgAuthJson, next?: string): Promise<void> {
    return this.start({ orgId, hyperlink, conferenceCode, next });
  }

  /** Goes on with those that the user has left before the end, of this event or of the last one. Returns whether there are any. */
  async goOn(orgId?: string): Promise<boolean> {
    const open = this.wanted.questions(orgId);
    if (open?.params) await this.screens.goTo(ONBOARDING_STATE, open.params, { inherit: false, location: 'replace' });
    else if (open?.link) {
      this.wanted.closeQuestions(open.orgId); // it may fail, and would then do so at each start
      await this.links.gotoHyperlinkAction(open.link);
    }
    return !!open;
  }

  /** Adds the ticket of an invitation to somebody who takes part already. */
  gotoAddTicket(orgId: string, hyperlink: string): Promise<void> {
    return this.start({ orgId, hyperlink, only: 'TICKET' });
  }

  /** For a new account without an event. */
  gotoStartNoOrganization(): Promise<void> {
    return this.start({});
  }

  /** Offers the phone app, and then opens the first screen. */
  gotoPhoneApp(): Promise<void> {
    return this.start({ only: 'PHONE_APP' });
  }

  /** Changes the answers that the user has given, from the question on at which that has ended last time. It leads back here. */
  gotoEditProfile(orgId?: string): Promise<void> {
    return this.start({ orgId, only: 'PROFILE' });
  }

  private start(params: OnboardingParams): Promise<void> {
    return this.screens.goTo(ONBOARDING_STATE, { ...params }, { inherit: false });
  }
}
