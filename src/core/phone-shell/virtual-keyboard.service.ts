import { inject, Injectable } from '@angular/core';
import {
  distinctUntilChanged,
  fromEvent,
  interval,
  map,
  merge,
  type Observable,
  of,
  shareReplay,
  startWith,
  switchMap,
  takeWhile,
} from 'rxjs';
import { DeviceDetectService } from '../config/device-detect.service';
import { NativeKeyboardService } from './native-keyboard.service';
import { NativeReadyService } from './native-ready.service';

/** The types of `input` and `textarea` elements that open the keyboard. */
const textFields = ['textarea', 'text', 'tel', 'url', 'email', 'number', 'password'];

export function isTextField(element: Element | null): boolean {
  return textFields.includes((element as HTMLInputElement | null)?.type ?? '');
}

/** A delay, so that moving from one field to the next does not count as closing the keyboard. */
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

  /** Browsers do not report their keyboard, so it is inferred from the focus. */
  private isTextFieldFocused(): Observable<boolean> {
    if (!this.device.isIOS && !this.device.isAndroid) return of(false);
    const isTyping = () => isTextField(document.activeElement);
    // A page that the browser has kept comes back with its focus, but without the keyboard.
    fromEvent<PageTransitionEvent>(window, 'pageshow').subscribe(
      ({ persisted }) => persisted && isTyping() && (document.activeElement as HTMLElement).blur(),
    );
    // Polls, because not every browser fires `focusout` when a focused field is removed.
    const untilLeft = interval(SETTLE_MS).pipe(map(isTyping), takeWhile(Boolean, true));
    return merge(fromEvent(window, 'focusin'), fromEvent(window, 'focusout')).pipe(
      switchMap(({ type }) => (type === 'focusin' && isTyping() ? untilLeft.pipe(startWith(true)) : untilLeft)),
    );
  }
}
