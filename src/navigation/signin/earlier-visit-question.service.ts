import { inject, Injectable } from '@angular/core';
import { AccountStorageService } from '@core/session/account-storage.service';
import { GenericDialogService } from '@ui-kit/dialogs/generic-dialog.service';
import { firstValueFrom } from 'rxjs';

/** Asks whose the favourites of an earlier visit are, before they go to an account: others may use the device, too. */
@Injectable({ providedIn: 'root' })
export class EarlierVisitQuestionService {
  private readonly entries = inject(AccountStorageService);
  private readonly dialogs = inject(GenericDialogService);

  /** Whether the visitor goes on to an account. */
  async mayGoOn(): Promise<boolean> {
    if (!this.entries.hasUnsureFavorites) return true;
    const question = this.dialogs.open<'KEEP' | 'DELETE'>({
      title: $localize`:@@earlier_visit.title:Are these favourites yours?`,
      text: $localize`:@@earlier_visit.text:This device has favourites from an earlier visit. If they are yours, they come along into your account, with your notes.`,
      closeButton: true,
      cancelButton: { label: $localize`:@@earlier_visit.delete:No, delete them`, action: 'DELETE' },
      submitButton: { label: $localize`:@@earlier_visit.keep:Yes, keep them`, action: 'KEEP' },
    });
    const choice = await firstValueFrom(question);
    if (choice) this.entries.settleVisit(choice === 'KEEP');
    return !!choice;
  }
}
