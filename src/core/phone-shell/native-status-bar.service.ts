import { inject, Injectable } from '@angular/core';
import { NativeKeyboardService } from './native-keyboard.service';
import { NativeReadyService } from './native-ready.service';

/** The phone's status bar, in the phone shell only. Screens say what they want by `kiv-status-bar-lib-ios-layout` instead. */
@Injectable({ providedIn: 'root' })
export class NativeStatusBarService {
  private readonly native = inject(NativeReadyService);
  private readonly keyboard = inject(NativeKeyboardService);

  show(): void {
    this.native.tell(({ statusBar }) => statusBar.show());
  }

  /** Does nothing while the keyboard is open: the page would jump under the user's hands. */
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
