import { Clipboard } from '@angular/cdk/clipboard';
import { inject, Injectable } from '@angular/core';
import { ToastService } from '../toasts/toast.service';

/** Copies for the user, and says whether it worked. */
@Injectable({ providedIn: 'root' })
export class ClipboardService {
  private readonly clipboard = inject(Clipboard);
  private readonly toasts = inject(ToastService);

  copyText(
    text: string,
    messages = {
      success: $localize`:@@hyperlink.clipboard.text.success:Text copied`,
      error: $localize`:@@hyperlink.clipboard.text.error:Unable to copy`,
    },
  ): void {
    void this.toasts.simple(this.clipboard.copy(text) ? messages.success : messages.error);
  }

  copyLink(address: string): void {
    this.copyText(address, {
      success: $localize`:@@hyperlink.deep_link.clipboard.success:Link copied`,
      error: $localize`:@@hyperlink.deep_link.clipboard.error:Copying link failed`,
    });
  }
}
