import { inject, Injectable } from '@angular/core';
import { BehaviorSubject } from 'rxjs';
import { NativeReadyService } from './native-ready.service';

/** The on-screen keyboard of the phone shell. `VirtualKeyboardService` knows about the keyboard in phone browsers too. */
@Injectable({ providedIn: 'root' })
export class NativeKeyboardService {
  private readonly native = inject(NativeReadyService);

  /** True from when the keyboard starts to open until it has closed. */
  readonly isVisible = new BehaviorSubject(false);

  /** To be called once, at the start. */
  registerEventListener(): void {
    if (!this.native.isAvailable) return;
    this.showFormAssistant();
    for (const opens of ['keyboardWillShow', 'keyboardDidShow']) window.addEventListener(opens, () => this.isVisible.next(true));
    window.addEventListener('keyboardDidHide', () => this.isVisible.next(false));
  }

  /** The bar that iOS shows above the keyboard, to go from field to field. */
  showFormAssistant(): void {
    this.native.tell(({ keyboard }) => keyboard.hideFormAccessoryBar(false));
  }
}
