import { inject, Injectable } from '@angular/core';
import { DeviceDetectService } from '@core/config/device-detect.service';
import { log } from '@core/log/logger';
import { VirtualKeyboardService } from '@core/phone-shell/virtual-keyboard.service';
import { combineLatest, debounceTime, distinctUntilChanged, filter, map, of, skip, switchMap, timer, withLatestFrom } from 'rxjs';
import { LoginDependentHomeRouteService } from '../guards/login-dependent-home-route.service';
import { MenuService } from '../menu/menu.service';
import { InitialOrgMenuRouteService } from '../menu/initial-org-menu-route.service';
import { NgUiUrlHandlingService } from '../routers/ng-ui-url-handling.service';

const SETTLE_MS = 300;
/** How long the window may take to get its size back when the keyboard has closed. */
const KEYBOARD_MS = 1000;

/** Phones and desktops have screens of their own: when a window turns from one to the other, the user starts anew in the event. */
@Injectable({ providedIn: 'root' })
export class DeviceChangeRouteService {
  private readonly device = inject(DeviceDetectService);
  private readonly keyboard = inject(VirtualKeyboardService);
  private readonly urls = inject(NgUiUrlHandlingService);
  private readonly menu = inject(MenuService);
  private readonly orgMenu = inject(InitialOrgMenuRouteService);
  private readonly home = inject(LoginDependentHomeRouteService);

  /** To be called once, at the start. */
  watchForChanges(): void {
    // An open keyboard makes the window smaller, and the phone no desktop.
    const isKeyboardOpen = this.keyboard.isVisible.pipe(
      switchMap((isVisible, index) => (isVisible || !index ? of(isVisible) : timer(KEYBOARD_MS).pipe(map(() => false)))),
    );
    combineLatest([this.device.sizeCategory, isKeyboardOpen])
      .pipe(
        filter(([, isOpen]) => !isOpen),
        map(([{ isPhone }]) => isPhone),
        debounceTime(SETTLE_MS),
        distinctUntilChanged(),
        skip(1),
        filter(() => this.urls.isUiRoute()), // the others are the same on all devices, and hold what the user has typed
        withLatestFrom(this.menu.orgId),
      )
      .subscribe(([isPhone, orgId]) => {
        log.debug('device size category changed: isPhone =', isPhone);
        void (orgId ? this.orgMenu.goto(orgId) : this.home.goHome());
      });
  }
}
