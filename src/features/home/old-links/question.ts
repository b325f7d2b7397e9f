import { inject, Injectable, signal } from '@angular/core';
import { notForAccount } from '@core/hyperlinks/hyperlink-error';
import { PageHistory } from '@core/leaving/page-history';
import { AuthPersistenceService } from '@core/session/auth-persistence.service';
import { LoginService } from '@core/session/login.service';
import { LogoutActionService } from '@core/session/logout-action.service';
import { LoginDependentHomeRouteService } from '@navigation/guards/login-dependent-home-route.service';
import { LogoutGuardService } from '@navigation/history/logout-guard.service';
import { CallGuardService } from '@ui-kit/dialogs/call-guard.service';

export interface QuestionAnswer<T = unknown> {
  readonly label: string;
  readonly value: T;
  /** Stands above the button. */
  readonly note?: string;
  /** What the button does, where its label does not say so. */
  readonly title?: string;
}

export interface Question<T = unknown> {
  readonly title: string;
  readonly text?: string;
  readonly answers: readonly QuestionAnswer<T>[];
}

/** Asks the user on the way to a screen. */
@Injectable()
export class QuestionService {
  private readonly calls = inject(CallGuardService);
  private readonly home = inject(LoginDependentHomeRouteService);
  private readonly login = inject(LoginService);
  private readonly logout = inject(LogoutActionService);
  private readonly logoutGuard = inject(LogoutGuardService);
  private readonly page = inject(PageHistory);
  private readonly session = inject(AuthPersistenceService);
  private readonly open = signal<(Question & { readonly choose: (value: unknown) => void }) | undefined>(undefined);
  readonly current = this.open.asReadonly();

  ask<T>(question: Question<T>): Promise<T> {
    return new Promise((resolve) => {
      const choose = (value: unknown) => {
        this.open.set(undefined);
        resolve(value as T);
      };
      this.open.set({ ...question, choose });
    });
  }

  /** Resolves when the user agrees, with the number of the label that they have chosen. Others go home. */
  async confirm(title: string, ...labels: readonly string[]): Promise<number> {
    const goHome = { label: $localize`:@@feature_home_lib.root.go_home:Go Home`, value: -1 };
    const chosen = await this.ask({ title, answers: [...labels.map((label, value) => ({ label, value })), goHome] });
    if (chosen >= 0) return chosen;
    await this.home.goHome();
    return new Promise(() => undefined);
  }

  /** Before a page load. Resolves unless the user stays in a running call: then the screen before the link comes back. */
  async leaveCall(): Promise<void> {
    if (await this.calls.mayEnd()) return;
    await this.page.go(-1);
    await new Promise(() => undefined);
  }

  /** For a link to another account, which may have been sent to `email`. After the logout it opens anew, with the login that waits, if any. */
  async offerLogout(address: string, email?: string): Promise<void> {
    if (this.session.isLoginWaiting) {
      await this.leaveCall();
      return this.logout.logout(address);
    }
    const me = this.login.email() ?? '';
    const title = email
      ? $localize`:@@old_link.other_email:This link is for ${email}:email:, and you are logged in as ${me}:me:.`
      : notForAccount(me).message;
    do await this.confirm(title, $localize`:@@start.logout:Log out`);
    while (!(await this.logoutGuard.mayLogOut()));
    this.logout.logout(address);
  }
}
