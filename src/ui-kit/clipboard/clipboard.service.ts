import { Clipboard } from '@angular/cdk/clipboard';
import { inject, Injectable } from '@angular/core';
import { log } from '@core/log/logger';
import { NativeReadyService } from '@core/phone-shell/native-ready.service';
import { ToastService } from '../toasts/toast.service';

interface Notices {
  readonly success: string;
  readonly error: string;
}

const unable = $localize`:@@hyperlink.clipboard.text.error:Unable to copy`;
const texts: Notices = { success: $localize`:@@hyperlink.clipboard.text.success:Text copied`, error: unable };
export const emailNotices: Notices = { success: $localize`:@@hyperlink.clipboard.email.success:Email address copied`, error: unable };

/** Copies to the clipboard, and tells the user whether it worked. */
@Injectable({ providedIn: 'root' })
export class ClipboardService {
  private readonly clipboard = inject(Clipboard);
  private readonly native = inject(NativeReadyService);
  private readonly toasts = inject(ToastService);

  copyText(text: string, notices = texts): void {
    const say = (isCopied: boolean) => void this.toasts.simple(isCopied ? notices.success : notices.error);
    if (this.hasPlugin) void this.copyInShell(text).then(say);
    else say(this.clipboard.copy(text));
  }

  /**
   * Copies a text that is still being fetched, if there is one. Browsers let a page copy only shortly after a press, so those that can get the
   * promise at once.
   */
  async copyFetched(text: Promise<string | undefined>, notices = texts): Promise<void> {
    if (!this.hasPlugin && 'ClipboardItem' in globalThis) {
      const content = text.then((found) =>
        found === undefined ? Promise.reject(new Error('no text')) : new Blob([found], { type: 'text/plain' }),
      );
      try {
        await navigator.clipboard.write([new ClipboardItem({ 'text/plain': content })]);
        return void this.toasts.simple(notices.success);
      } catch {
        // There is no text, or the browser takes no promise.
      }
    }
    const found = await text;
    if (found !== undefined) this.copyText(found, notices);
  }

  copyLink(address: string): void {
    this.copyText(address, {
      success: $localize`:@@hyperlink.deep_link.clipboard.success:Link copied`,
      error: $localize`:@@hyperlink.deep_link.clipboard.error:Copying link failed`,
    });
  }

  copyEmail(address: string): void {
    this.copyText(address, emailNotices);
  }

  /** Copies at any time, without a press. */
  private get hasPlugin(): boolean {
    return this.native.isAvailable && this.native.platform === 'android';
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
