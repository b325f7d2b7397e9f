/*
 * Gathers the feature flags, the address of the calendar and the progress of two actions into one
 * view, and carries out what the page asks for through `handle`. The overrides are read once, when
 * the view model is made, and stay the same in every view. Choosing an edition and opening a link
 * run as a `UserAction`, whose state returns to the page with the error text. Changing the backend
 * has no such state: it ends in a logout.
 */
import { inject, Injectable } from '@angular/core';
import { ConfigService } from '@core/config/config.service';
import { OverrideConfigService } from '@core/config/override-config.service';
import { FeatureService } from '@core/features/feature.service';
import { placeInApp } from '@core/links/place-in-app';
import { log } from '@core/log/logger';
import { LogoutActionService } from '@core/session/logout-action.service';
import { type ActionState, UserAction } from '@core/view-model/user-action';
import { LogoutGuardService } from '@navigation/history/logout-guard.service';
import { UniversalLinkStartupWatchService } from '@navigation/startup/universal-link-startup-watch.service';
import { OverrideWhitelabelService } from '@repositories/whitelabel/override-whitelabel.service';
import { WhitelabelConfigService } from '@repositories/whitelabel/whitelabel-config.service';
import { ClipboardService } from '@ui-kit/clipboard/clipboard.service';
import { CallGuardService } from '@ui-kit/dialogs/call-guard.service';
import { ICalService } from '@ui-kit/file-transfer/i-cal.service';
import { catchError, combineLatest, from, map, type Observable, of, startWith } from 'rxjs';
import { featureLabel } from './feature-labels';

export interface BetaFeaturesView {
  readonly features: readonly { readonly label: string; readonly isEnabled: boolean }[];
  /**
   * True also when there are no flags, since `every` finds no exception in an empty list.
   */
  readonly areAllEnabled: boolean;
  /** The address of the user's calendar, or why there is none. */
  readonly calendar: { readonly address?: string; readonly error?: string };
  /**
   * Empty when no override is set. It is the value from when the page was opened, not what was
   * saved since.
   */
  readonly backend: string;
  readonly agencyId: string;
  readonly whitelabel: ActionState;
  readonly link: ActionState;
}

/**
 * `value` is the text of a field; `address` is the one the view gave out as `calendar.address`.
 */
export type BetaFeaturesEvent =
  | { readonly type: 'ENABLE_ALL'; readonly isEnabled: boolean }
  | { readonly type: 'COPY_CALENDAR'; readonly address: string }
  | { readonly type: 'SET_BACKEND' | 'SET_WHITELABEL' | 'OPEN_LINK'; readonly value: string };

@Injectable()
export class BetaFeaturesViewModel {
  private readonly calls = inject(CallGuardService);
  private readonly clipboard = inject(ClipboardService);
  private readonly config = inject(ConfigService);
  private readonly features = inject(FeatureService);
  private readonly links = inject(UniversalLinkStartupWatchService);
  private readonly logout = inject(LogoutActionService);
  private readonly logoutGuard = inject(LogoutGuardService);
  private readonly overrides = inject(OverrideConfigService);
  private readonly overrideWhitelabel = inject(OverrideWhitelabelService);

  private readonly choosingWhitelabel = new UserAction();
  private readonly openingLink = new UserAction();
  private readonly backend = this.overrides.backend ?? '';
  private readonly agencyId = inject(WhitelabelConfigService).agencyId ?? '';
  /**
   * Gives `{}` first, then `{ address }` or `{ error }`. Without the first value `combineLatest`
   * would hold back the whole view until the address is there. The error is turned into a value
   * because a failure would otherwise end the view, flags and action states included.
   */
  private readonly calendar = from(inject(ICalService).getICalUrl()).pipe(
    map((address) => ({ address })),
    catchError(({ message }: Error) => of({ error: message })),
    startWith({}),
  );

  /**
   * Emits once all four sources have a value, and again whenever one of them changes.
   */
  readonly view: Observable<BetaFeaturesView> = combineLatest([
    this.features.flagChange,
    this.calendar,
    this.choosingWhitelabel.state,
    this.openingLink.state,
  ]).pipe(
    map(([{ array }, calendar, whitelabel, link]) => ({
      features: array.map((flag) => ({ label: featureLabel(flag), isEnabled: flag.isEnabled })),
      areAllEnabled: array.every(({ isEnabled }) => isEnabled),
      calendar,
      backend: this.backend,
      agencyId: this.agencyId,
      whitelabel,
      link,
    })),
  );

  handle(event: BetaFeaturesEvent): void {
    switch (event.type) {
      case 'ENABLE_ALL':
        log.debug('Switching all beta features:', event.isEnabled);
        return this.features.enableAll(event.isEnabled);
      case 'COPY_CALENDAR':
        return this.clipboard.copyLink(event.address);
      case 'SET_BACKEND':
        // Not a `UserAction`, so the page gets no progress or error for it; `void` drops the
        // promise.
        return void this.setBackend(event.value);
      case 'SET_WHITELABEL':
        return this.choosingWhitelabel.run(() => this.chooseWhitelabel(event.value));
      case 'OPEN_LINK':
        // `openLink` answers at once; `async` wraps its text in a promise, the same shape that
        // `chooseWhitelabel` gives.
        return this.openingLink.run(async () => this.openLink(event.value));
    }
  }

  private async setBackend(backend: string): Promise<void> {
    // Asks before anything is stored: after a refusal the old backend and the session both remain.
    if (!(await this.logoutGuard.mayLogOut())) return;
    this.overrides.setBackend(backend);
    this.logout.logout(); // the session is that of the other backend
  }

  /** Returns what was wrong. */
  private async chooseWhitelabel(agencyId: string): Promise<string | undefined> {
    // A refusal is no error, so nothing is shown for it.
    if (!(await this.calls.mayEnd())) return undefined;
    // A truthy answer means that the edition was set; otherwise the text below becomes the error
    // of the action.
    if (await this.overrideWhitelabel.setWhitelabel(agencyId)) return undefined;
    return $localize`:@@settings_lib.settings.beta_features.whitelabel.unknown:This agency has no edition of its own.`;
  }

  /**
   * Returns the error text, or undefined once the link has been handed on. An address without a
   * place in the app is never opened.
   */
  private openLink(address: string): string | undefined {
    if (!placeInApp(address, this.config))
      return $localize`:@@settings_lib.settings.beta_features.link.elsewhere:This link does not lead into the app.`;
    this.links.debugOpenUniversalLink(address);
    return undefined;
  }
}
