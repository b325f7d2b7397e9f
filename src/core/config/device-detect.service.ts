import { BreakpointObserver } from '@angular/cdk/layout';
import { inject, Injectable } from '@angular/core';
import { BehaviorSubject, identity, map, type MonoTypeOperatorFunction, type Observable, type Subscription } from 'rxjs';
import { ConfigService } from './config.service';
import { phoneSize } from './phone-size';

/** What the app runs on. */
@Injectable({ providedIn: 'root' })
export class DeviceDetectService {
  private readonly config = inject(ConfigService);
  private readonly breakpoints = inject(BreakpointObserver);

  readonly isTouchDevice = navigator.maxTouchPoints > 0;
  /** A text field that takes the focus opens a keyboard over half of the screen, so none should do that by itself. */
  readonly hasScreenKeyboard = this.breakpoints.isMatched('(pointer: coarse)');
  readonly isAndroid = navigator.userAgent.includes('Android');
  /** Large iPads report a Mac user agent; only the touch screen tells them apart. */
  readonly isIOS =
    /iPhone|iPad|iPod|Mac OS X.*Mobile/.test(navigator.userAgent) || (navigator.platform === 'MacIntel' && this.isTouchDevice);
  readonly isIOSApp = this.config.isNativeShell && this.isIOS;

  private readonly size = new BehaviorSubject({ isPhone: this.breakpoints.isMatched(phoneSize) });
  /** The layout in use, and every change of it. */
  readonly sizeCategory: Observable<{ readonly isPhone: boolean }> = this.size;
  private following?: Subscription;

  constructor() {
    this.followWindow();
  }

  /** The phone layout is in use. */
  get isPhone(): boolean {
    return this.size.value.isPhone;
  }

  /** Adapts the layout to the size of the window; `pace` may hold a change back. */
  followWindow(pace: MonoTypeOperatorFunction<boolean> = identity): void {
    this.following?.unsubscribe();
    const isPhoneSized = this.breakpoints.observe(phoneSize).pipe(map(({ matches }) => matches));
    this.following = isPhoneSized.pipe(pace).subscribe((isPhone) => {
      document.body.classList.toggle('is-phone', isPhone);
      if (isPhone !== this.isPhone) this.size.next({ isPhone });
    });
  }

  /** Sent with bug reports. */
  deviceInfo() {
    return {
      version: this.config.version,
      target: this.config.target,
      userAgent: navigator.userAgent,
      language: navigator.language,
      isPhone: this.isPhone,
      isTouchDevice: this.isTouchDevice,
      window: `${innerWidth}x${innerHeight}`,
      screen: `${screen.width}x${screen.height}`,
      pixelRatio: devicePixelRatio,
    };
  }
}
