import { inject, Injectable } from '@angular/core';
import { distinctUntilChanged, fromEvent, interval, map, merge, Observable, of, shareReplay, startWith, switchMap, takeWhile } from 'rxjs';
import { DeviceDetectService } from '../config/device-detect.service';
import { NativeKeyboardService } from './native-keyboard.service';
import { NativeReadyService } from './native-ready.service';

/** The types of `input` and `textarea` elements that open the keyboard. */
const textFields = ['textarea', 'text', 'tel', 'url', 'email', 'number', 'password'];

/** Moving from one field to the next closes no keyboard. */
const SETTLE_MS = 1000;

/** Whether the on-screen keyboard is open, in the phone shell and in phone browsers. */
@Injectable({ providedIn: 'root' })
export class VirtualKeyboardService {
  private readonly device = inject(DeviceDetectService);
  private readonly nativeKeyboard = inject(NativeKeyboardService);

  /** The current value and every change. */
  readonly isVisible: Observable<boolean> = (inject(NativeReadyService).isAvailable
    ? this.nativeKeyboard.isVisible
    : this.isTextFieldFocused()
  ).pipe(startWith(false), distinctUntilChanged(), shareReplay(1));

  /** Browsers do not tell about their keyboard, so the focus has to. */
  private isTextFieldFocused(): Observable<boolean> {
    if (!this.device.isIOS && !this.device.isAndroid) return of(false);
    const isTyping = () => textFields.includes((document.activeElement as HTMLInputElement | null)?.type ?? '');
    // Looks again and again: not every browser tells that a field has lost the focus by being removed.
    const untilLeft = interval(SETTLE_MS).pipe(map(isTyping), takeWhile(Boolean, true));
    return merge(fromEvent(window, 'focusin'), fromEvent(window, 'focusout')).pipe(
      switchMap(({ type }) => (type === 'focusin' && isTyping() ? untilLeft.pipe(startWith(true)) : untilLeft)),
    );
  }
}
