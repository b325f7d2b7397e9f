import { inject, Injectable } from '@angular/core';
import { NativeReadyService } from './native-ready.service';
import { NativeStatusBarService } from './native-status-bar.service';

/** DARK_CONTENT is dark text on a light page; UNSAFE lets the page run up to the edge; IOS_HIDDEN is DARK_CONTENT on Android. */
export type StatusBarStyle = 'DARK_CONTENT' | 'LIGHT_CONTENT' | 'HIDDEN' | 'UNSAFE' | 'IOS_HIDDEN';

/** The status bar that the current screen wants. */
@Injectable({ providedIn: 'root' })
export class IosStatusBarService {
  private readonly statusBar = inject(NativeStatusBarService);
  private readonly platform = inject(NativeReadyService).platform;
  private style?: StatusBarStyle;

  setStatusBar(style: StatusBarStyle): void {
    if (style === this.style) return;
    this.style = style;
    this.apply(style);
  }

  /** For panels that cover the screen for a moment. */
  temporarilyHide(ms: number): void {
    this.statusBar.hide();
    setTimeout(() => this.cancelHide(), ms);
  }

  /** Restores the status bar of the current screen. */
  cancelHide(): void {
    if (this.style) this.apply(this.style);
    else this.statusBar.show();
  }

  private apply(style: StatusBarStyle): void {
    switch (style) {
      case 'DARK_CONTENT':
        return this.statusBar.styleDefault();
      case 'LIGHT_CONTENT':
        return this.statusBar.styleLightContent();
      case 'HIDDEN':
      case 'UNSAFE':
        return this.statusBar.hide();
      case 'IOS_HIDDEN':
        return this.platform === 'ios' ? this.statusBar.hide() : this.statusBar.styleDefault();
    }
  }
}
