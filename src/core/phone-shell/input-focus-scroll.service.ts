import { inject, Injectable } from '@angular/core';
import { NativeReadyService } from './native-ready.service';

/** The height above the keyboard on the smallest phone, in pixels. */
const FREE_HEIGHT = 300;
const KEYBOARD_OPENS_MS = 350;

/** Keeps the focused field in sight when the phone shell's keyboard opens. A field of class "ignore-focus-scroll" stays where it is. */
@Injectable({ providedIn: 'root' })
export class InputFocusScrollService {
  private readonly native = inject(NativeReadyService);

  /** To be called once, at the start. */
  registerEventListener(): void {
    if (!this.native.isAvailable) return;
    window.addEventListener(this.native.platform === 'ios' ? 'keyboardWillShow' : 'keyboardDidShow', () => showFocusedField());
  }
}

function showFocusedField(): void {
  const field = document.querySelector<HTMLElement>(':focus:not(.ignore-focus-scroll)');
  if (!field) return;
  const { top, bottom } = field.getBoundingClientRect();
  if (top >= 0 && bottom <= FREE_HEIGHT) return;
  field.style.scrollMarginTop = '50px'; // space for its label, below the status bar
  setTimeout(() => field.scrollIntoView(), KEYBOARD_OPENS_MS);
}
