import { inject, Injectable } from '@angular/core';
import { DeviceDetectService } from '../config/device-detect.service';
import { PHONE_SHELL } from '../phone-shell/phone-shell';
import { PageHistory } from './page-history';

/** Tells when Android's Back button, or what else closes things on a device, is used. Elsewhere, Back only goes back in the history. */
interface CloseWatcher {
  onclose: () => void;
  destroy(): void;
}

/** Whether a key event stands for Back, which also closes what the Escape key leaves open. */
export function isBack(event: KeyboardEvent): boolean {
  return event.code === 'BrowserBack';
}

/**
 * Back closes what lies over the screen before it leaves the screen. For all overlays of the CDK that is so by itself: Back reaches the top
 * one as the Escape key. Anything else names a function that closes it:
 *
 *     constructor() { inject(DestroyRef).onDestroy(inject(BackService).closes(() => this.close())); }
 */
@Injectable({ providedIn: 'root' })
export class BackService {
  private readonly history = inject(PageHistory);
  private readonly device = inject(DeviceDetectService);
  private readonly shell = inject(PHONE_SHELL);
  private readonly layers: (() => void)[] = [];
  private overlays = 0;
  private watcher?: CloseWatcher;

  /** Returns a function that ends it. */
  closes(layer: () => void): () => void {
    this.layers.push(layer);
    this.watch();
    return () => {
      const index = this.layers.lastIndexOf(layer);
      if (index >= 0) this.layers.splice(index, 1);
      this.watch();
    };
  }

  /** How many overlays are open that take the Escape key. */
  overlaysChanged(count: number): void {
    this.overlays = count;
    this.watch();
  }

  /** Something lies over the screen that Back would close. */
  get isOpen(): boolean {
    return this.overlays + this.layers.length > 0;
  }

  /** Returns whether anything was open. */
  closeTop(): boolean {
    if (this.overlays && this.pressEscape()) return true;
    const close = this.layers.at(-1);
    close?.();
    return !!close;
  }

  private pressEscape(): boolean {
    const event = new KeyboardEvent('keydown', { key: 'Escape', code: 'BrowserBack', bubbles: true, cancelable: true });
    Object.defineProperty(event, 'keyCode', { value: 27 }); // which Material reads
    const menu = [...document.querySelectorAll('.mat-mdc-menu-panel')].at(-1); // listens itself
    return !(menu ?? document.body).dispatchEvent(event);
  }

  /** On phones, something has to take Back while anything is open, or Back would leave the app on its first screen. */
  private watch(): void {
    if (!this.isOpen) {
      this.watcher?.destroy();
      this.watcher = undefined;
    } else if (!this.watcher && this.device.isPhone) {
      const { CloseWatcher } = window as { CloseWatcher?: new () => CloseWatcher };
      const isWatched = !!CloseWatcher && !this.shell; // the shell's button goes back in the history
      if (!isWatched || !this.device.isAndroid) this.history.addFloor();
      if (!isWatched) return;
      this.watcher = new CloseWatcher();
      this.watcher.onclose = () => {
        this.watcher = undefined;
        this.closeTop();
        this.watch();
      };
    }
  }
}
