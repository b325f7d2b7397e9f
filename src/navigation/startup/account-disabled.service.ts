import { ApplicationRef, computed, createComponent, inject, Injectable, signal } from '@angular/core';
import { importWhenConnected } from '@core/lazy-load/missing-code';
import { hidePage } from '@core/leaving/hidden-page';
import { AccountStorageService } from '@core/session/account-storage.service';
import { LoginService } from '@core/session/login.service';

const KEY = 'Mivora-disabled-account';

const title = $localize`:@@startup.account_disabled.title:Your account is disabled`;

/** Locks the app for a disabled account. The lock is stored on the device, so that a reload cannot bypass it. */
@Injectable({ providedIn: 'root' })
export class AccountDisabledService {
  private readonly storage = inject(AccountStorageService);
  private readonly login = inject(LoginService);
  private readonly locked = signal(this.login.isLoggedIn() && !!this.storage.get<boolean>(KEY));

  private readonly app = inject(ApplicationRef);
  /** Brings back the page that is hidden. */
  private readonly showPage = signal<(() => void) | undefined>(undefined);

  readonly isLocked = this.locked.asReadonly();
  /** The page is hidden, with what the user has typed, and comes back when the account is enabled again. */
  readonly isPageKept = computed(() => !!this.showPage());
  /** The notice is all that there is, since the app has started or lost its page. */
  readonly isShutOut = computed(() => this.locked() && !this.isPageKept());

  /** `isPageKept`: the user may be typing. */
  lock(isPageKept = false): void {
    if (isPageKept && !this.locked()) this.hide();
    this.storage.set(KEY, true);
    this.locked.set(true);
  }

  /** Called when the backend reports that the account is enabled again. */
  unlock(): void {
    this.storage.del(KEY);
    this.locked.set(false);
    this.showPage()?.();
    this.showPage.set(undefined);
  }

  /** The notice takes the place of the page, and of what is open over it. */
  private hide(): void {
    const show = hidePage(title);
    this.showPage.set(show);
    void importWhenConnected(() => import('./account-disabled.component')).then(({ AccountDisabledComponent }) => {
      if (this.showPage() !== show) return;
      const notice = createComponent(AccountDisabledComponent, { environmentInjector: this.app.injector });
      this.app.attachView(notice.hostView);
      document.body.prepend(notice.location.nativeElement);
      this.showPage.set(() => {
        notice.location.nativeElement.remove();
        notice.destroy();
        show();
      });
    });
  }
}
