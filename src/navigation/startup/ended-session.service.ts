import { computed, inject, Injectable, signal } from '@angular/core';
import { deleteCache } from '@core/cache/cache-database';
import { hidePage } from '@core/leaving/hidden-page';
import { AccountStorageService } from '@core/session/account-storage.service';
import { AuthPersistenceService } from '@core/session/auth-persistence.service';
import type { Jwt } from '@core/session/jwt';
import { UIRouter } from '@uirouter/angular';
import { BehaviorSubject, ReplaySubject } from 'rxjs';
import { isPassage } from '../states/state-declaration';

/** Holds the token that the backend no longer takes, so that a reload does not show what the device still has. */
const KEY = 'Mivora-ended-session';

export const loggedOut = $localize`:@@login_signin_lib.session_end.title:You have been logged out`;

/**
 * Hides the page of an account whose session has ended elsewhere, as after a new password for a device that was lost. It comes back, with what
 * was typed, when the same user has logged in again. The sign-in and the screens that open a link show nothing of the account, and stay.
 */
@Injectable({ providedIn: 'root' })
export class EndedSessionService {
  private readonly session = inject(AuthPersistenceService);
  private readonly entries = inject(AccountStorageService);
  private readonly router = inject(UIRouter);
  private readonly isHidden = signal(false);
  private readonly isPassing = signal(false);
  private ended?: Jwt;
  private show = (): void => undefined;

  /** The user cannot go back to the page: it is hidden, or only leads on. */
  readonly isPageClosed = computed(() => this.isHidden() || this.isPassing());
  /** Until the user has logged in again. */
  readonly hasEnded = new BehaviorSubject(false);
  /** Emits the token when the user has to log in again. */
  readonly asks = new ReplaySubject<Jwt>(1);

  /** To be called once, at the start. */
  watch(): void {
    const jwt = this.session.getAuth();
    if (jwt && this.entries.get(KEY) === jwt.encoded) this.end(jwt);
    this.session.ended.subscribe((it) => this.end(it));
  }

  private end(jwt: Jwt): void {
    // Visitors come by a link, and have nothing to log in with.
    if (this.session.getEmail() && this.ended?.encoded !== jwt.encoded) {
      this.ended = jwt;
      this.entries.set(KEY, jwt.encoded);
      deleteCache();
      this.hasEnded.next(true);
      const stop = this.router.transitionService.onSuccess({}, () => this.follow(jwt)) as () => void;
      this.session.renewed(jwt).subscribe(() => {
        stop();
        this.hasEnded.next(false);
        this.toggle(false);
      });
      this.look();
    }
    this.asks.next(jwt);
  }

  private follow(jwt: Jwt): void {
    const wasHidden = this.isHidden();
    this.look();
    if (this.isHidden() && !wasHidden) this.asks.next(jwt);
  }

  private look(): void {
    this.isPassing.set(isPassage(this.router.globals.$current));
    this.toggle(this.isPrivate());
  }

  private isPrivate(): boolean {
    return !/^$|^ngx-signin|^ngx-home-lib-fullscreen/.test(this.router.globals.$current.name);
  }

  private toggle(isHidden: boolean): void {
    if (isHidden === this.isHidden()) return;
    this.isHidden.set(isHidden);
    if (isHidden) this.show = hidePage(loggedOut);
    else this.show();
  }
}
