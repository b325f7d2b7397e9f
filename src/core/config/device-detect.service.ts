import { BreakpointObserver } from '@angular/cdk/layout';
import { inject, Injectable } from '@angular/core';
import { map, Observable } from 'rxjs';
import { ConfigService } from './config.service';
import { phoneSize } from './phone-size';

/** What the app runs on. */
@Injectable({ providedIn: 'root' })
export class DeviceDetectService {
  private readonly config = inject(ConfigService);
  private readonly breakpoints = inject(BreakpointObserver);

  readonly isTouchDevice = navigator.maxTouchPoints > 0;
  readonly isAndroid = navigator.userAgent.includes('Android');
  /** Large iPads report a Mac user agent; only the touch screen tells them apart. */
  readonly isIOS =
    /iPhone|iPad|iPod|Mac OS X.*Mobile/.test(navigator.userAgent) || (navigator.platform === 'MacIntel' && this.isTouchDevice);
  readonly isIOSApp = this.config.isNativeShell && this.isIOS;
  readonly isAndroidApp = this.config.isNativeShell && this.isAndroid;
  /** Internet Explorer cannot start this app. */
  readonly isIE = false;
  /** An old browser, which gets fewer features. */
  readonly isBad = /.(Trident\/|BB10)/.test(navigator.userAgent);
  readonly isAutomatedBrowserRun = navigator.webdriver;

  /** The current size category and every change of it. */
  readonly sizeCategory: Observable<{ readonly isPhone: boolean }> = this.breakpoints
    .observe(phoneSize)
    .pipe(map(({ matches }) => ({ isPhone: matches })));

  constructor() {
    this.sizeCategory.subscribe(({ isPhone }) => document.body.classList.toggle('is-phone', isPhone));
  }

  /** The phone layout is in use. */
  get isPhone(): boolean {
    return this.breakpoints.isMatched(phoneSize);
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
