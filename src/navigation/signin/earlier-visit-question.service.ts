import { inject, Injectable } from '@angular/core';
import { AccountStorageService } from '@core/session/account-storage.service';
import { AuthPersistenceService } from '@core/session/auth-persistence.service';
import { ReloadService } from '@core/session/reload.service';
import { WantedPlaceService } from '@core/session/wanted-place.service';
import { GenericDialogService } from '@ui-kit/dialogs/generic-dialog.service';
import { firstValueFrom } from 'rxjs';

/** Asks whose the entries of an earlier visit are, before they go to an account: others may use the device, too. */
@Injectable({ providedIn: 'root' })
export class EarlierVisitQuestionService {
  private readonly entries = inject(AccountStorageService);
  private readonly session = inject(AuthPersistenceService);
  private readonly dialogs = inject(GenericDialogService);
  private readonly wanted = inject(WantedPlaceService);
  private readonly reload = inject(ReloadService);

  /** Whether the visitor goes on to an account. */
  async mayGoOn(): Promise<boolean> {
    if (!this.entries.hasUnsureFavorites) return true;
    const choice = await this.ask({
      title: $localize`:@@earlier_visit.title:Are these favourites yours?`,
      text: $localize`:@@earlier_visit.whose:This device has favourites from an earlier visit. If they are yours, they come along into your account, with your notes. If not, all that was entered here without an account is deleted.`,
      closeButton: true,
    });
    return !!choice;
  }

  /** For a login that was left open, at which somebody else may be by now. Until there is an answer, nothing goes to an account. */
  async askAgain(): Promise<void> {
    // A login in another tab has decided it. Nobody else uses a phone's app.
    if (this.session.isLoggedOut || this.entries.isPhoneApp) return;
    this.entries.doubtVisit();
    const orders = this.entries.getAll<{ readonly items: readonly unknown[] }>('Mivora-ticket-shop-');
    if (!this.entries.hasUnsureFavorites && !orders.some(({ items }) => items.length)) return;
    const question = {
      title: $localize`:@@earlier_visit.again.title:Are these entries yours?`,
      text: $localize`:@@earlier_visit.again.text:Somebody has entered favourites, notes or an order here before the login. If that was you, they come along into your account.`,
    };
    let choice: 'KEEP' | 'DELETE' | '' | undefined;
    while (!choice) choice = await this.ask(question); // Back is no answer
    if (choice === 'KEEP') return;
    this.wanted.leave();
    this.reload.load(`${this.reload.baseUrl}#/ngx-signin/ticket/menu`); // the page still has them
  }

  private async ask(question: { readonly title: string; readonly text: string; readonly closeButton?: boolean }) {
    const answer = this.dialogs.open<'KEEP' | 'DELETE'>({
      ...question,
      cancelButton: { label: $localize`:@@earlier_visit.delete:No, delete them`, action: 'DELETE' },
      submitButton: { label: $localize`:@@earlier_visit.keep:Yes, keep them`, action: 'KEEP' },
    });
    const choice = await firstValueFrom(answer);
    if (choice) this.entries.settleVisit(choice === 'KEEP');
    return choice;
  }
}
