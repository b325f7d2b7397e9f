/*
 * Supplies what the user menu shows and carries out what is chosen in it. `view` joins the
 * account, the meeting reminders and the terms of the current event, and emits again when one of
 * them does. `handle` sends each event to a route service, the debug menu or the logout.
 * `UserMenuComponent` emits `chosen` before it calls `handle`, so nothing in here may rely on the
 * menu still being open.
 */
import { inject, Injectable } from '@angular/core';
import { ConfigService } from '@core/config/config.service';
import { Locale } from '@core/locale/locale.api';
import { LocaleService } from '@core/locale/locale.service';
import { LoginService } from '@core/session/login.service';
import { LogoutActionService } from '@core/session/logout-action.service';
import { AccountService } from '@repositories/account/account.service';
import { fullName, personPhoto } from '@repositories/org-profile/person';
import {
  type TermsAndConditionsViewModel,
  TermsAndConditionsViewModelService,
} from '@repositories/org-text/terms-and-conditions.view-model';
import { WhitelabelConfigService } from '@repositories/whitelabel/whitelabel-config.service';
import { combineLatest, firstValueFrom, map, type Observable } from 'rxjs';
import { LogoutGuardService } from '../history/logout-guard.service';
import { MenuService } from '../menu/menu.service';
import { OnboardLibRouteService } from '../onboarding/onboard-lib-route.service';
import { AgendaLibRouteService } from '../screens/agenda-lib-route.service';
import { InboxLibRouteService } from '../screens/inbox-lib-route.service';
import { SettingsLibRouteService } from '../screens/settings-lib-route.service';
import { type MeetingReminder, MeetingRemindersService } from './meeting-reminders.service';
import { OPEN_DEBUG_MENU } from './open-debug-menu';

export interface UserMenuView {
  readonly photo: string;
  readonly name: string;
  readonly email: string;
  readonly reminders: readonly MeetingReminder[];
  /** Whether others may call the user, or write to them. Missing until it is known. */
  readonly isReachableVideo?: boolean;
  readonly isReachableChat?: boolean;
  /** Of the current event. */
  readonly terms: TermsAndConditionsViewModel;
}

/**
 * `OPEN_MEETING` stands apart because it alone carries data; the switch in `handle` on `type` is
 * what makes `eventId` accessible.
 */
export type UserMenuEvent =
  | { readonly type: 'OPEN_MEETING'; readonly eventId: string }
  | { readonly type: 'EDIT_PROFILE' | 'OPEN_NOTES' | 'OPEN_SETTINGS' | 'OPEN_DEBUG' | 'LOG_OUT' };

/**
 * Has no `providedIn`: the component lists it in its own providers, so each menu gets a new
 * instance, and values read at creation are fresh whenever a menu is created.
 */
@Injectable()
export class UserMenuViewModel {
  /**
   * Field initializers run from top to bottom, so `config` and `menu` have to stay above
   * `legalPages` and `view`, which use them.
   */
  private readonly config = inject(ConfigService);
  private readonly menu = inject(MenuService);
  private readonly onboarding = inject(OnboardLibRouteService);
  private readonly agenda = inject(AgendaLibRouteService);
  private readonly inbox = inject(InboxLibRouteService);
  private readonly settings = inject(SettingsLibRouteService);
  private readonly session = inject(LogoutActionService);
  private readonly logoutGuard = inject(LogoutGuardService);
  private readonly openDebugMenu = inject(OPEN_DEBUG_MENU);

  readonly isDeveloper = inject(LoginService).isDeveloper();
  readonly edition = inject(WhitelabelConfigService).brand;
  /**
   * Path and site are joined as they are, and each path brings its leading slash: for German the
   * imprint is `website` followed by '/de/imprint/'.
   */
  readonly legalPages = legalPages(inject(LocaleService).locale).map(({ path, label }) => ({ label, address: this.config.website + path }));

  /**
   * The component reads this with `requireSync`, so all three sources have to emit during the
   * subscription; one that answers later makes `toSignal` throw. That is why a missing account is
   * mapped to placeholders and not filtered out.
   */
  readonly view: Observable<UserMenuView> = combineLatest([
    inject(AccountService).account,
    inject(MeetingRemindersService).reminders,
    this.menu.orgId.pipe(inject(TermsAndConditionsViewModelService).view),
  ]).pipe(
    map(([account, reminders, terms]) => ({
      photo: personPhoto(account ?? {}, true),
      name: account ? fullName(account.firstName, account.lastName) : '',
      email: account?.email ?? '',
      reminders,
      isReachableVideo: account?.isReachableVideo,
      isReachableChat: account?.isReachableChat,
      terms,
    })),
  );

  async handle(event: UserMenuEvent): Promise<void> {
    switch (event.type) {
      case 'EDIT_PROFILE':
        // Takes the event that is current at the click and ignores later switches. If no value has
        // come yet, this waits for the first one.
        return this.onboarding.gotoEditProfile(await firstValueFrom(this.menu.orgId));
      case 'OPEN_MEETING':
        return this.agenda.gotoDetail(event.eventId);
      case 'OPEN_NOTES':
        return this.inbox.gotoSelfChat();
      case 'OPEN_SETTINGS':
        return this.settings.gotoIndex();
      case 'OPEN_DEBUG':
        return this.openDebugMenu();
      case 'LOG_OUT':
        // The guard is asked first and can refuse; the session then simply goes on.
        if (await this.logoutGuard.mayLogOut()) this.session.logout();
        return;
    }
  }
}

/** The legal pages on the product's web site, which exist in German and English. */
function legalPages(locale: Locale) {
  // Every locale other than `DE_DE` gets the English pages.
  const isGerman = locale === Locale.DE_DE;
  return [
    { path: isGerman ? '/de/agb/' : '/en/terms-and-conditions', label: $localize`:@@user_menu_lib.terms:Terms and conditions` },
    { path: isGerman ? '/de/privacy-policy/' : '/en/privacy-policy', label: $localize`:@@user_menu_lib.privacy:Privacy policy` },
    { path: isGerman ? '/de/imprint/' : '/en/imprint/', label: $localize`:@@user_menu_lib.imprint:Imprint` },
  ];
}
