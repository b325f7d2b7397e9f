import { inject, Injectable } from '@angular/core';
import { BehaviorSubject, type Observable } from 'rxjs';
import { IosStatusBarService } from '@core/phone-shell/ios-status-bar.service';

export interface Splash {
  readonly orgId: string;
  readonly isFading: boolean;
}

const STILL_MS = 1200;
/** Must match the duration in the component's styles. */
const FADE_MS = 800;

/** Briefly shows an event's splash screen on a phone, while the event opens behind it. */
@Injectable({ providedIn: 'root' })
export class SplashScreenService {
  private readonly statusBar = inject(IosStatusBarService);
  private readonly shown = new BehaviorSubject<Splash | undefined>(undefined);
  private timer?: ReturnType<typeof setTimeout>;

  /** Undefined while no splash screen is shown. */
  readonly splash: Observable<Splash | undefined> = this.shown;

  show(orgId: string): void {
    clearTimeout(this.timer);
    this.shown.next({ orgId, isFading: false });
    this.statusBar.temporarilyHide(STILL_MS);
    this.timer = setTimeout(() => {
      this.shown.next({ orgId, isFading: true });
      this.timer = setTimeout(() => this.hide(), FADE_MS);
    }, STILL_MS);
  }

  hide(): void {
    clearTimeout(this.timer);
    this.shown.next(undefined);
    this.statusBar.cancelHide();
  }
}
