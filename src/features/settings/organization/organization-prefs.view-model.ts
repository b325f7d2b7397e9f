/*
 * Lists the events of the user in groups by time and lets the user leave one. Leaving asks first,
 * then clears up what the device remembers of the event. If it was the current one, the app has to
 * start again elsewhere: the stored event is replaced, a notice tells where the user is now, and
 * the root is loaded. Otherwise a toast is enough. The order of these steps matters, as the
 * current event can change while they wait.
 */
import { inject, Injectable } from '@angular/core';
import { PageHistory } from '@core/leaving/page-history';
import { LocaleService } from '@core/locale/locale.service';
import { completeOrLatest } from '@core/requests/complete-or-latest';
import { refusalWords } from '@core/requests/refusal';
import { ReloadService } from '@core/session/reload.service';
import { CurrentTimeFacade } from '@core/time/current-time.facade';
import { CurrentOrgStorageService } from '@navigation/menu/current-org-storage.service';
import { InitialNetworkMenuStateService } from '@navigation/menu/initial-network-menu-state.service';
import { RecentNetworksFacade } from '@navigation/menu/recent-networks.facade';
import { MenuService } from '@navigation/menu/menu.service';
import { eventsByTime } from '@navigation/network-switcher/events-by-time';
import { OrgBaseNetworkMenuState } from '@navigation/states/network-menu-state';
import { FilofaxService } from '@repositories/filofax/filofax.service';
import { OrgProfileService } from '@repositories/org-profile/org-profile.service';
import { eventDates } from '@repositories/organization/event-dates';
import { type OrganizationModel, OrganizationService } from '@repositories/organization/organization.service';
import { orgProfileApi } from '@repositories/org-profile/org-profile.api';
import { CallGuardService } from '@ui-kit/dialogs/call-guard.service';
import { DeletionService } from '@ui-kit/dialogs/deletion.service';
import { GenericDialogService } from '@ui-kit/dialogs/generic-dialog.service';
import { ToastService } from '@ui-kit/toasts/toast.service';
import { combineLatest, firstValueFrom, from, map, type Observable } from 'rxjs';

export interface OrganizationPrefsView {
  readonly groups: readonly { readonly title: string; readonly networks: readonly OwnNetwork[] }[];
  readonly isLoading: boolean;
  /** Some networks cannot be read. */
  readonly isIncomplete: boolean;
  /** Why some events cannot be left. */
  readonly organiserText?: string;
}

export interface OwnNetwork {
  readonly orgId: string;
  readonly name: string;
  readonly logo?: string;
  readonly dates?: string;
  /** Its organisers cannot leave it. */
  readonly isOrganiser: boolean;
}

export interface OrganizationPrefsEvent {
  readonly type: 'LEAVE';
  readonly network: OwnNetwork;
}

/**
 * Used twice: as a hint if the user organises at least one listed event, and as the reason if the
 * backend forbids leaving.
 */
const organiserText = $localize`:@@settings_lib.networks.organiser.text:You can leave an event that you organise once others organise it in your place.`;

@Injectable()
export class OrganizationPrefsViewModel {
  private readonly calls = inject(CallGuardService);
  private readonly currentOrg = inject(CurrentOrgStorageService);
  /**
   * One stream for both the view and the search for the next event, so that both work with the
   * same kind of list.
   */
  private readonly events = inject(OrganizationService).allNormal(true);
  private readonly filofax = inject(FilofaxService);
  private readonly history = inject(PageHistory);
  private readonly menu = inject(MenuService);
  private readonly profiles = inject(OrgProfileService);
  private readonly recent = inject(RecentNetworksFacade);
  private readonly reload = inject(ReloadService);
  private readonly deletions = inject(DeletionService);
  private readonly dialogs = inject(GenericDialogService);
  private readonly initial = inject(InitialNetworkMenuStateService);
  private readonly toasts = inject(ToastService);
  private readonly locale = inject(LocaleService).acceptLanguage();

  /**
   * Emits anew when the events or the reference date change, as either can move an event to
   * another group. Groups without events are dropped. An error only sets isIncomplete; the events
   * that are in the array are still shown.
   */
  readonly view: Observable<OrganizationPrefsView> = combineLatest([this.events, inject(CurrentTimeFacade).referenceDate]).pipe(
    map(([{ array, isLoading, status }, now]) => ({
      groups: eventsByTime(array, now)
        .filter(({ events }) => events.length)
        .map(({ title, events }) => ({ title, networks: events.map((event) => this.show(event)) })),
      isLoading,
      isIncomplete: status === 'ERROR',
      organiserText: array.some(({ iAmAdmin }) => iAmAdmin) ? organiserText : undefined,
    })),
  );

  handle(event: OrganizationPrefsEvent): void {
    switch (event.type) {
      case 'LEAVE':
        return void this.leave(event.network);
    }
  }

  /**
   * Also used for the event that the app moves on to, so that its name and dates read as in the
   * list.
   */
  private show(event: OrganizationModel): OwnNetwork {
    const { orgId, name, logo, iAmAdmin } = event;
    return { orgId, name, logo, dates: eventDates(event, this.locale), isOrganiser: iAmAdmin };
  }

  private async leave(network: OwnNetwork): Promise<void> {
    const { orgId } = network;
    const name = nameAndDates(network);
    // A function, not a value, because the answer is needed twice and may differ the second time.
    const isCurrent = async () => (await firstValueFrom(this.menu.orgId)) === orgId;
    // Asked before leaving, since afterwards the menu may no longer point to this event.
    const wasCurrent = await isCurrent();
    // The guard is only asked for the current event; leaving another one does not interrupt
    // anything. If it says no, the question about leaving does not appear.
    if (wasCurrent && !(await this.calls.mayEnd())) return; // the app starts anew
    const hasLeft = await this.deletions.ask({
      title: $localize`:@@settings_lib.networks.leave.title:Leave ${name}:name:?`,
      text: $localize`:@@settings_lib.networks.leave.roles:You will no longer be among the participants, and you will lose your seats in sessions and your answers to the event’s questions. If you are a speaker there or work for an exhibitor, that ends, too, and others have to add you again. To come back, you need a new invitation or a join code. You keep your personal chats, your groups and your meetings. Nobody is told, so leave the groups and cancel or decline the meetings yourself.`,
      answers: [$localize`:@@cancel:Cancel`, $localize`:@@settings_lib.networks.leave:Leave`],
      run: () => this.profiles.leave(orgId),
      // Only FORBIDDEN gets the text about organisers; every other refusal gets the general words.
      refused: (refusal) => (refusal.reason === orgProfileApi.leave.reasonEnum.FORBIDDEN ? organiserText : refusalWords(refusal)),
    });
    // Nothing on the device has been touched so far, so there is nothing to undo.
    if (!hasLeft) return;
    // From here on the user has left. This and the list of recent networks are brought up to date
    // before the next event is looked for.
    this.filofax.reload();
    this.recent.removeRecentlyUsedOrg(orgId);
    const left = $localize`:@@settings_lib.networks.left:You have left ${name}:name:`;
    // The app may have chosen this event only meanwhile, if it has just started.
    if (wasCurrent || (await isCurrent())) await this.startElsewhere(orgId, left);
    else void this.toasts.simple(left);
  }

  /** The app starts anew, if possible in another event that is open: the menus still lead to the old one. */
  private async startElsewhere(orgId: string, title: string): Promise<void> {
    // Cleared before the first wait, so that the old event is not the stored one while the next is
    // being looked for.
    this.currentOrg.saveOrgId(undefined);
    const event = await completeOrLatest(from(this.nextAfter(orgId)), () => true);
    // Stays undefined if no next event was found; the app then starts without a stored one.
    this.currentOrg.saveOrgId(event?.orgId);
    // Without a next event there is no text, and the notice has only its title, which says what
    // was left.
    const text = event && $localize`:@@settings_lib.networks.now_in:You are now in ${nameAndDates(this.show(event))}:name:.`;
    const submitButton = { label: $localize`:@@ok:OK` };
    // Noted before the notice opens, to tell afterwards whether the address has changed under it.
    const { href } = location;
    // The default value matters if the notice closes without a result: firstValueFrom would reject
    // then, and the app would not start anew.
    await firstValueFrom(this.dialogs.open({ title, text, submitButton }), { defaultValue: undefined });
    // Not if a link from an email has been opened meanwhile, which goes on. Back only closes the notice.
    if (location.href === href || this.history.isReturning) this.reload.loadRoot();
  }

  /**
   * Finds the event that the app would start in now, or undefined if that is unclear or not an
   * event of the list.
   */
  private async nextAfter(orgId: string): Promise<OrganizationModel | undefined> {
    // Only the value false counts as proof that the user has no profile there any more; undefined
    // is not enough to go on.
    const profile = await completeOrLatest(this.profiles.ownProfileModelIf(orgId, true), (it) => it === false);
    if (profile !== false) return undefined; // the device still remembers the user among the participants
    const next = await this.initial.networkMenu();
    const { array } = await firstValueFrom(this.events);
    // A start menu of another kind matches nothing, so the result is undefined. The same goes for
    // an event that is not in the list.
    return array.find((it) => next instanceof OrgBaseNetworkMenuState && it.orgId === next.orgId);
  }
}

/** Events of the same name differ by their dates. */
export function nameAndDates({ name, dates }: OwnNetwork): string {
  // "Spring Fair" with the dates "3–4 May" becomes "Spring Fair (3–4 May)"; without dates it stays
  // "Spring Fair".
  return dates ? `${name} (${dates})` : name;
}
