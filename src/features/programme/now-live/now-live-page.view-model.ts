/*
 * Derives what the desktop page needs from the organisation in the route, and emits a new view
 * whenever the organisation's model does.
 */
import { inject, Injectable } from '@angular/core';
import { injectScreen } from '@navigation/screens/inject-screen';
import { programScreens } from '@navigation/screens/program-lib-route.service';
import { OrganizationService } from '@repositories/organization/organization.service';
import { map, type Observable, startWith } from 'rxjs';

export interface NowLivePageView {
  readonly orgId: string;
  /** The event does not offer it, or no longer. */
  readonly isOff: boolean;
  /** The organisers' picture behind the page. */
  readonly background?: string;
}

@Injectable()
export class NowLivePageViewModel {
  private readonly orgId = injectScreen(programScreens.nowLive).params.orgId;

  /**
   * Until the organisation is loaded, `isOff` is false, so the switched-off notice does not flash
   * up before the list.
   */
  readonly view: Observable<NowLivePageView> = inject(OrganizationService)
    .organizationModel(this.orgId, true)
    .pipe(
      startWith(undefined),
      map((org) => ({ orgId: this.orgId, isOff: !!org?.isNormal() && !org.isLecturesEnabled, background: org?.background })),
    );
}
