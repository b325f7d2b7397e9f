import { Clipboard } from '@angular/cdk/clipboard';
import { inject, Injectable } from '@angular/core';
import { log } from '@core/log/logger';
import { NativeReadyService } from '@core/phone-shell/native-ready.service';
import { ToastService } from '../toasts/toast.service';

/** Copies to the clipboard, and tells the user whether it worked. */
@Injectable({ providedIn: 'root' })
export class ClipboardService {
  private readonly clipboard = inject(Clipboard);
  private readonly native = inject(NativeReadyService);
  private readonly toasts = inject(ToastService);

  copyText(
    text: string,
    messages = {
      success: $localize`:@@hyperlink.clipboard.text.success:Text copied`,
      error: $localize`:@@hyperlink.clipboard.text.error:Unable to copy`,
    },
  ): void {
    const say = (isCopied: boolean) => void this.toasts.simple(isCopied ? messages.success : messages.error);
    if (this.native.isAvailable && this.native.platform === 'android') void this.copyInShell(text).then(say);
    else say(this.clipboard.copy(text));
  }

  copyLink(address: string): void {
    this.copyText(address, {
      success: $localize`:@@hyperlink.deep_link.clipboard.success:Link copied`,
      error: $localize`:@@hyperlink.deep_link.clipboard.error:Copying link failed`,
    });
  }

  copyEmail(address: string): void {
    this.copyText(address, {
      success: $localize`:@@hyperlink.clipboard.email.success:Email address copied`,
      error: $localize`:@@hyperlink.clipboard.text.error:Unable to copy`,
    });
  }

  private async copyInShell(text: string): Promise<boolean> {
    try {
      const { clipboard } = await this.native.shell();
      await clipboard.copy(text);
      return true;
    } catch (error) {
      log.error('Unable to copy: ', error);
      return false;
    }
  }
}
