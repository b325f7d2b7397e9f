/*
 * Opens an email of a chat in one of two ways, depending on the device. Elsewhere than on phones
 * it loads the dialog's code on demand and passes the `SentEmail` on as data. On phones it asks
 * for the email first and then sends a browser tab to the address in the reply, or reports an
 * error.
 */
import { inject, Injectable } from '@angular/core';
import { DeviceDetectService } from '@core/config/device-detect.service';
import { loadPressed } from '@core/lazy-load/load-pressed';
import { ExternalLinkService } from '@core/links/external-link.service';
import { ChatEmailService } from '@repositories/chat/chat-email.service';
import { DialogService } from '@ui-kit/dialogs/dialog.service';
import { LateLinkService } from '@ui-kit/dialogs/late-link.service';
import { ErrorNotificationService } from '@ui-kit/error-notification/error-notification.service';
import { firstValueFrom } from 'rxjs';
import type { SentEmail } from './email-dialog.view-model';

/** Shows an email of a chat as it was sent, with its attachments. */
@Injectable({ providedIn: 'root' })
export class EmailViewerService {
  private readonly device = inject(DeviceDetectService);
  private readonly dialogs = inject(DialogService);
  private readonly emails = inject(ChatEmailService);
  private readonly links = inject(ExternalLinkService);
  private readonly lateLinks = inject(LateLinkService);
  private readonly errors = inject(ErrorNotificationService);

  /** In a dialog; on phones it has a page of its own in the browser. */
  async open(email: SentEmail): Promise<void> {
    // Nothing may be awaited before this call, as `openInBrowser` has to prepare its tab while the
    // click is still being handled.
    if (this.device.isPhone) return this.openInBrowser(email);
    const code = await loadPressed(() => import('./email-dialog.component'));
    // Without the code there is nothing to open, and the call ends here.
    if (code) this.dialogs.open(code.EmailDialogComponent, { size: 'large', data: email });
  }

  private async openInBrowser({ chatBlurbId }: SentEmail): Promise<void> {
    // Comes before the request, because browsers tend to block a tab that is opened only after
    // waiting for a reply.
    const popup = this.links.preparePopupBlocker();
    const reply = await firstValueFrom(this.emails.read(chatBlurbId));
    const address = reply.success ? reply.mobileUrl : undefined;
    if (address) return this.lateLinks.open(address, popup);
    // The prepared tab has no address to go to, so it is closed before the error appears; there
    // may be none.
    popup.tab?.close();
    const failed = $localize`:@@chat_lib.email.failed:The email could not be opened. Please try again.`;
    // The message of a failed reply wins. The general text covers a failure without a message and
    // a success without an address for phones.
    await this.errors.showErrorPopup((!reply.success && reply.message) || failed);
  }
}
