/*
 * Finds out for which event the user needs a code, fetches it, and joins it with the user's
 * profile there. The orgId of the menu first passes openEvent, which may replace it by another
 * event, and then codeFor, which asks for the token. LOADING and NO_EVENT travel through the same
 * stream in place of an orgId and end up as the status of the view. Each switchMap drops the work
 * for an earlier event when another one arrives.
 */
import { inject, Injectable } from '@angular/core';
import { ConfigService } from '@core/config/config.service';
import { shortForm } from '@core/hyperlinks/find-hyperlink-token';
import { HistoryRouteService } from '@navigation/history/history-route.service';
import { InitialNetworkMenuStateService } from '@navigation/menu/initial-network-menu-state.service';
import { MenuFacade } from '@navigation/menu/menu.facade';
import { MenuService } from '@navigation/menu/menu.service';
import type { MobileHeader } from '@navigation/mobile/show-mobile-header';
import { profileConnectScreens } from '@navigation/screens/profile-connect-lib-route.service';
import { EmptyNetworkMenuState, OrgBaseNetworkMenuState } from '@navigation/states/network-menu-state';
import { OrgAccessPermissionsService } from '@repositories/org-access/org-access-permissions.service';
import { OrgProfileService } from '@repositories/org-profile/org-profile.service';
import { combineLatest, defer, distinctUntilChanged, map, type Observable, of, startWith, Subject, switchMap } from 'rxjs';
import { ContactQrService } from './contact-qr.service';

export interface OwnCodeView {
  /** NO_EVENT: the user is in none, and has no code. */
  readonly status: 'LOADING' | 'READY' | 'FAILED' | 'NO_EVENT';
  /** What the code contains. */
  readonly address?: string;
  /**
   * Missing as long as there is no event, since the profile belongs to one.
   */
  readonly person?: { readonly photo: string; readonly fullName: string; readonly secondLine: string };
}

export type OwnCodeEvent = { readonly type: 'BACK' | 'TRY_AGAIN' };

export const ownCodeHeader: MobileHeader<OwnCodeEvent> = {
  title: $localize`:@@profile_connect_lib.qr_code:QR Code`,
  showGoBackButton: true,
  backEvent: { type: 'BACK' },
  hidesTabBar: true,
};

@Injectable()
export class OwnCodeViewModel {
  private readonly codes = inject(ContactQrService);
  private readonly config = inject(ConfigService);
  private readonly history = inject(HistoryRouteService);
  private readonly profiles = inject(OrgProfileService);
  private readonly access = inject(OrgAccessPermissionsService);
  private readonly initial = inject(InitialNetworkMenuStateService);
  /**
   * Each emission asks for the code again.
   */
  private readonly attempts = new Subject<void>();

  /**
   * A missing orgId can mean that there is no event or that the menu is not ready. Only an empty
   * network that is still loading counts as LOADING. The comparison of neighbours keeps changes of
   * the network alone from starting a new request.
   */
  private readonly orgId = combineLatest([inject(MenuService).orgId, inject(MenuFacade).network]).pipe(
    map(([orgId, network]) => orgId ?? (network instanceof EmptyNetworkMenuState && network.isLoading ? 'LOADING' : 'NO_EVENT')),
    distinctUntilChanged(),
  );

  /**
   * Both steps have to let the two words through untouched, or they would be looked up as if they
   * were events.
   */
  readonly view: Observable<OwnCodeView> = this.orgId.pipe(
    switchMap((orgId) => (orgId === 'LOADING' || orgId === 'NO_EVENT' ? of(orgId) : this.openEvent(orgId))),
    switchMap((orgId) => (orgId === 'LOADING' || orgId === 'NO_EVENT' ? of({ status: orgId } as const) : this.codeFor(orgId))),
  );

  handle({ type }: OwnCodeEvent): void {
    switch (type) {
      case 'BACK':
        return void this.history.leave(...Object.values(profileConnectScreens));
      case 'TRY_AGAIN':
        return this.attempts.next();
    }
  }

  /** The user may have looked at an event that is closed to them. Then it is the one in which the app would start. */
  private openEvent(orgId: string): Observable<string> {
    // Yields the id while the event is open to the user, and otherwise a value that counts as
    // false.
    const ifOpen = (id: string) => of(id).pipe(this.access.whileOpen(id));
    // Deferred, so that the initial menu is only asked for when the event is closed. LOADING
    // bridges the wait, and a start without an event, or with a closed one, ends in NO_EVENT.
    const other = defer(() => this.initial.networkMenu()).pipe(
      switchMap((menu) => (menu instanceof OrgBaseNetworkMenuState ? ifOpen(menu.orgId) : of(undefined))),
      map((id) => id ?? 'NO_EVENT'),
      startWith('LOADING'),
    );
    // If access changes, switchMap moves between the event and its replacement without a new
    // orgId.
    return ifOpen(orgId).pipe(switchMap((id) => (id ? of(id) : other)));
  }

  private codeFor(orgId: string): Observable<OwnCodeView> {
    // The startWith outside makes the first attempt without a TRY_AGAIN. The one inside shows
    // LOADING at each attempt, which replaces an earlier FAILED at once.
    const code = this.attempts.pipe(
      startWith(undefined),
      switchMap(() =>
        this.codes.token(orgId).pipe(
          map((token): OwnCodeView => (token ? { status: 'READY', address: this.addressOf(token) } : { status: 'FAILED' })),
          startWith<OwnCodeView>({ status: 'LOADING' }),
        ),
      ),
    );
    // Waits for the first emission of the profile, even if the code is there sooner. From then on
    // a failed view has the person too.
    return combineLatest([code, this.profiles.ownProfileModel(orgId, true)]).pipe(map(([view, person]) => ({ ...view, person })));
  }

  /** Any camera can open it. The short form of the token makes the code coarser, so that it is read from further away. */
  private addressOf(token: string): string {
    // With || an empty setting also falls back to the address from which the app was loaded.
    return `${this.config.frontendServer || location.origin}/#/action/${shortForm(token)}`;
  }
}
