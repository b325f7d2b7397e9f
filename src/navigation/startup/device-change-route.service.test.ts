import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { DeviceDetectService } from '@core/config/device-detect.service';
import { log } from '@core/log/logger';
import { VirtualKeyboardService } from '@core/phone-shell/virtual-keyboard.service';
import { BehaviorSubject } from 'rxjs';
import { LoginDependentHomeRouteService } from '../guards/login-dependent-home-route.service';
import { MenuService } from '../menu/menu.service';
import { InitialOrgMenuRouteService } from '../menu/initial-org-menu-route.service';
import { NgUiUrlHandlingService } from '../routers/ng-ui-url-handling.service';
import { DeviceChangeRouteService } from './device-change-route.service';

describe('DeviceChangeRouteService', () => {
  const goto = vi.fn();
  const goHome = vi.fn();
  let sizeCategory: BehaviorSubject<{ isPhone: boolean }>;
  let isVisible: BehaviorSubject<boolean>;
  let orgId: BehaviorSubject<string | undefined>;
  const isUiRoute = signal(true);
  const isPassage = vi.fn(() => false);

  const turn = (isPhone: boolean) => sizeCategory.next({ isPhone });

  beforeEach(() => {
    vi.useFakeTimers();
    vi.clearAllMocks();
    vi.spyOn(log, 'debug').mockReturnValue();
    isUiRoute.set(true);
    sizeCategory = new BehaviorSubject<{ isPhone: boolean }>({ isPhone: true });
    isVisible = new BehaviorSubject(false);
    orgId = new BehaviorSubject<string | undefined>('expo');
    TestBed.configureTestingModule({
      providers: [
        { provide: DeviceDetectService, useValue: { sizeCategory } },
        { provide: VirtualKeyboardService, useValue: { isVisible } },
        { provide: MenuService, useValue: { orgId } },
        { provide: NgUiUrlHandlingService, useValue: { isUiRoute, isPassage } },
        { provide: InitialOrgMenuRouteService, useValue: { goto } },
        { provide: LoginDependentHomeRouteService, useValue: { goHome } },
      ],
    });
    TestBed.inject(DeviceChangeRouteService).watchForChanges();
    vi.advanceTimersByTime(5_000);
  });
  afterEach(() => {
    vi.useRealTimers();
    vi.restoreAllMocks();
  });

  it('opens the event anew when the window has turned, and not before', () => {
    expect(goto).not.toHaveBeenCalled();
    turn(false);
    expect(goto).not.toHaveBeenCalled();
    vi.advanceTimersByTime(1_000);
    expect(goto).toHaveBeenCalledExactlyOnceWith('expo');
  });

  it('goes home without an event', () => {
    orgId.next(undefined);
    turn(false);
    vi.advanceTimersByTime(1_000);
    expect(goHome).toHaveBeenCalledOnce();
  });

  it('stays for a moment’s change, and on the screens that are the same on all devices', () => {
    turn(false);
    turn(true);
    vi.advanceTimersByTime(1_000);
    isUiRoute.set(false);
    turn(false);
    vi.advanceTimersByTime(1_000);
    isUiRoute.set(true);
    isPassage.mockReturnValueOnce(true);
    turn(true);
    vi.advanceTimersByTime(1_000);
    expect(goto).not.toHaveBeenCalled();
  });

  it('stays while the keyboard makes the window smaller, and until it has its size back', () => {
    isVisible.next(true);
    turn(false);
    vi.advanceTimersByTime(5_000);
    isVisible.next(false);
    vi.advanceTimersByTime(500);
    turn(true);
    vi.advanceTimersByTime(5_000);
    expect(goto).not.toHaveBeenCalled();
  });
});
