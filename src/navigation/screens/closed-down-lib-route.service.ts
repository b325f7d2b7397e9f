import { Location } from '@angular/common';
import { inject, Injectable } from '@angular/core';
import { AuthScope } from '@core/session/claims.api';
import { WantedPlaceService } from '@core/session/wanted-place.service';
import { OnboardLibRouteService } from '../onboarding/onboard-lib-route.service';
import { MobileMenuState, NavLevel, UserMenuState } from '../states/route-enums';
import { OrgRouteState } from '../states/route-states';
import { Screen } from './screen';
import { ScreenService } from './screen.service';

const closed = {
  navLevel: NavLevel.ROOT,
  menuState: UserMenuState.ORG,
  mobileMenuState: MobileMenuState.ORG,
  // Users who are refused elsewhere are redirected here, so all these scopes may enter.
  sufficientScope: [AuthScope.NONE, AuthScope.PREAUTH, AuthScope.ORG_ANON, AuthScope.LOGIN],
};

export const closedDownScreens = {
  disabled: new Screen(OrgRouteState, 'closed-down-lib.org-disabled', '/closed-down/org-disabled', {
    ...closed,
    title: $localize`:@@closed_down_lib.org_disabled:This network has been disabled`,
  }),
  membership: new Screen(OrgRouteState, 'closed-down-lib.membership-required', '/closed-down/membership-required', {
    ...closed,
    title: $localize`:@@closed_down_lib.membership_required:You are not a member of this network`,
  }),
  openingDate: new Screen(OrgRouteState, 'closed-down-lib.opening-date', '/closed-down/opening-date', {
    ...closed,
    title: $localize`:@@screens.opening_date:This event has not opened yet`,
  }),
};

/** Opens the screen that explains why the user cannot enter an event, in place of the screen that was refused. */
@Injectable({ providedIn: 'root' })
export class ClosedDownLibRouteService {
  private readonly screens = inject(ScreenService);
  private readonly onboarding = inject(OnboardLibRouteService);
  private readonly wanted = inject(WantedPlaceService);
  private readonly location = inject(Location);

  gotoOrgDisabled(orgId: string): Promise<void> {
    return this.screens.replace(closedDownScreens.disabled, orgId);
  }

  /** Whoever has left the event's questions before the end goes on with them, and then sees this screen. */
  async gotoOrgMembershipRequired(orgId: string): Promise<void> {
    if (!this.wanted.questions(orgId)) return this.screens.replace(closedDownScreens.membership, orgId);
    this.wanted.rememberScreen(this.location.path());
    await this.onboarding.goOn(orgId);
  }

  gotoBlockOpeningDate(orgId: string): Promise<void> {
    return this.screens.replace(closedDownScreens.openingDate, orgId);
  }
}
