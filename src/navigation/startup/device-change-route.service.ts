import { inject, Injectable } from '@angular/core';
import { DeviceDetectService } from '@core/config/device-detect.service';
import { BackService } from '@core/leaving/back.service';
import { typedFields } from '@core/leaving/typed-text';
import { log } from '@core/log/logger';
import { VirtualKeyboardService } from '@core/phone-shell/virtual-keyboard.service';
import { CallGuardService } from '@ui-kit/dialogs/call-guard.service';
import { UIRouter } from '@uirouter/angular';
import { combineLatest, EMPTY, filter, map, of, skip, switchMap, take, timer } from 'rxjs';
import { ScreenService } from '../screens/screen.service';

const SETTLE_MS = 300;
/** How long the window may take to regain its size after the keyboard has closed. */
const KEYBOARD_MS = 1000;

/**
 * Phones and desktops have separate screens: when a turn, a zoom or a resize of the window leads from one kind to the other, the screen opens
 * as the other device shows it. Until what is typed there is saved, a call in it is over, and what lies over it is closed, everything stays:
 * a form has to work at any size.
 */
@Injectable({ providedIn: 'root' })
export class DeviceChangeRouteService {
  private readonly device = inject(DeviceDetectService);
  private readonly keyboard = inject(VirtualKeyboardService);
  private readonly back = inject(BackService);
  private readonly calls = inject(CallGuardService);
  private readonly router = inject(UIRouter);
  private readonly screens = inject(ScreenService);

  /** To be called once, at the start. */
  watchForChanges(): void {
    // An open keyboard resizes the window, which must not count as a change of device type.
    const isKeyboardOpen = this.keyboard.isVisible.pipe(
      switchMap((isVisible, index) => (isVisible || !index ? of(isVisible) : timer(KEYBOARD_MS).pipe(map(() => false)))),
    );
    this.device.followWindow((isPhoneSized) =>
      combineLatest([isPhoneSized, isKeyboardOpen]).pipe(
        switchMap(([isPhone, isOpen]) =>
          isOpen
            ? EMPTY
            : timer(SETTLE_MS, SETTLE_MS).pipe(
                filter(() => isPhone === this.device.isPhone || !this.isInUse()),
                take(1),
                map(() => isPhone),
              ),
        ),
      ),
    );
    this.device.sizeCategory.pipe(skip(1)).subscribe(({ isPhone }) => {
      log.debug('device size category changed: isPhone =', isPhone);
      const { current, params } = this.router.globals;
      // The URL of a screen leads to its variant for this device.
      if (this.isTwofold()) void this.screens.enter(current.name!, params, { source: 'url', reload: true });
    });
  }

  private isInUse(): boolean {
    return (
      !!this.router.globals.transition || (this.isTwofold() && (this.back.isOpen || typedFields().length > 0 || this.calls.isOnScreen))
    );
  }

  /** The other screens fit all devices. */
  private isTwofold(): boolean {
    return 'mivora' in this.router.globals.current;
  }
}
