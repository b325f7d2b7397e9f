import { inject, Injectable } from '@angular/core';
import { homeScreens } from '@navigation/screens/home-lib-route.service';
import { injectScreen } from '@navigation/screens/inject-screen';
import { OrganizationService } from '@repositories/organization/organization.service';
import { map, type Observable, startWith } from 'rxjs';
import { whyMissing } from '../why-missing';

export interface DesktopHomeView {
  readonly orgId: string;
  /** The organisers' picture behind the page. */
  readonly background?: string;
  /** Why the event cannot be shown. */
  readonly error?: string;
}

@Injectable()
export class DesktopHomeViewModel {
  private readonly orgId = injectScreen(homeScreens.home).params.orgId;

  readonly view: Observable<DesktopHomeView> = inject(OrganizationService)
    .organizationModel(this.orgId, true)
    .pipe(
      startWith(undefined),
      map((org) => ({ orgId: this.orgId, background: org?.background, error: org && !org.isNormal() ? whyMissing(org) : undefined })),
    );
}
