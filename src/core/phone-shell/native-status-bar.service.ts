import { inject, Injectable } from '@angular/core';
import { NativeKeyboardService } from './native-keyboard.service';
import { NativeReadyService } from './native-ready.service';

/** The phone's status bar, in the phone shell only. Screens use `kiv-status-bar-lib-ios-layout` instead of this service. */
@Injectable({ providedIn: 'root' })
export class NativeStatusBarService {
  private readonly native = inject(NativeReadyService);
  private readonly keyboard = inject(NativeKeyboardService);

  show(): void {
    this.native.tell(({ statusBar }) => statusBar.show());
  }

  /** Does nothing while the keyboard is open: the page would jump while the user types. */
  hide(): void {
    this.native.tell(({ statusBar }) => this.keyboard.isVisible.value || statusBar.hide());
  }

  /** Dark text. */
  styleDefault(): void {
    this.native.tell(({ statusBar }) => Promise.all([statusBar.styleDefault(), statusBar.show()]));
  }

  styleLightContent(): void {
    this.native.tell(({ statusBar }) => Promise.all([statusBar.styleLightContent(), statusBar.show()]));
  }
}
