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
/** How long the window may take to regain its size after the keyboard has closed. */
const KEYBOARD_MS = 1000;

/** Phones and desktops have separate screens: when a resize changes the device type, the current event is opened anew. */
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
    // An open keyboard resizes the window, which must not count as a change of device type.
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
        // These screens fit all devices, and hold typed input.
        filter(() => this.urls.isUiRoute() && !this.urls.isPassage()),
        withLatestFrom(this.menu.orgId),
      )
      .subscribe(([isPhone, orgId]) => {
        log.debug('device size category changed: isPhone =', isPhone);
        void (orgId ? this.orgMenu.goto(orgId) : this.home.goHome());
      });
  }
}
