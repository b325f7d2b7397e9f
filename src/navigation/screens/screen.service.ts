import { inject, Injectable, Injector } from '@angular/core';
import { DeviceDetectService } from '@core/config/device-detect.service';
import { loadPressed } from '@core/lazy-load/load-pressed';
import { type RawParams, RejectType, type Transition, type TransitionOptions, UIRouter } from '@uirouter/angular';
import type { OrganizationModel } from '@repositories/organization/organization.service';
import type { DialogOptions } from '@ui-kit/dialogs/dialog.service';
import { filter, firstValueFrom } from 'rxjs';
import type { RouteParams, RouteState } from '../states/route-state';
import { isPassage } from '../states/state-declaration';
import type { ParamsOf, StateName } from '../states/state-params';
import type { AnyScreen, LoadComponent } from './screen';

/** Opens the desktop or phone variant of a screen. Other code calls the route services, which have a method for each screen. */
@Injectable({ providedIn: 'root' })
export class ScreenService {
  private readonly router = inject(UIRouter);
  private readonly device = inject(DeviceDetectService);
  private readonly injector = inject(Injector);

  async open<S extends RouteState>(screen: AnyScreen<S>, ...args: Parameters<S['params']>): Promise<void> {
    const state = this.variant(screen);
    await (this.openDialog(state.name, state.params(...args)) ?? this.go(state, ...args));
  }

  /** Undefined if the state is no dialog. */
  openDialog(state: string, params: RouteParams): Promise<void> | undefined {
    const { dialog, dialogOptions } = this.router.stateService.get(state)?.data ?? {};
    return dialog && this.showDialog(dialog, dialogOptions?.(params));
  }

  private async showDialog(load: LoadComponent, options?: DialogOptions<RouteParams>): Promise<void> {
    const code = await loadPressed(() => Promise.all([load(), import('@ui-kit/dialogs/dialog.service')]));
    if (code) this.injector.get(code[1].DialogService).open(code[0], options);
  }

  /** Opens a screen in place of the current entry of the history, so that Back does not return to a screen that redirects. */
  replace<S extends RouteState>(screen: AnyScreen<S>, ...args: Parameters<S['params']>): Promise<void> {
    const state = this.variant(screen);
    return this.enter(state.name, state.params(...args), { location: 'replace' });
  }

  /** Replaces a screen that leads on by itself after a while. The menus and dialogs that the user has opened meanwhile stay open. */
  redirect<S extends RouteState>(screen: AnyScreen<S>, ...args: Parameters<S['params']>): Promise<void> {
    const state = this.variant(screen);
    return this.enter(state.name, state.params(...args), { location: 'replace', custom: { keepsOverlays: true } });
  }

  /** For a screen that is the same on every device. */
  go<S extends RouteState>(state: S, ...args: Parameters<S['params']>): Promise<void> {
    return this.enter(state.name, state.params(...args));
  }

  /** For a state that is no `Screen`. */
  goTo<Name extends StateName>(state: Name, params: ParamsOf<Name>, options?: TransitionOptions): Promise<void> {
    return this.enter(state, params, options);
  }

  /** Resolves when the navigation ends. The router reports failures; being superseded by another navigation is not a failure. */
  async enter(state: string, params?: RawParams, options?: TransitionOptions): Promise<void> {
    await this.router.stateService.go(state, params, options).catch(() => undefined);
  }

  /** Where `go` would lead, as the part of a URL after "#". Nothing opens. */
  async addressOf(go: () => Promise<void>): Promise<string | undefined> {
    const { stateService, transitionService } = this.router;
    let address: string | undefined;
    const refuse = (transition: Transition) => {
      address = stateService.href(transition.to(), transition.params())?.split('#')[1];
      return false;
    };
    const forget = transitionService.onBefore({}, refuse, { priority: 1000 });
    await go().finally(() => forget());
    return address;
  }

  /** Opens what the user has asked for before the login. `address` is the part of the URL after "#". Resolves when the navigation ends. */
  openAddress(address: string): Promise<void> {
    const { globals, transitionService, urlService } = this.router;
    return new Promise((resolve) => {
      const end = () => {
        for (const forget of hooks) forget();
        resolve();
      };
      // An address of the other kind of device, or of code that still loads, is superseded by the screen itself.
      const hooks = [
        transitionService.onSuccess({}, end),
        transitionService.onError({}, (transition) => void (transition.error().type !== RejectType.SUPERSEDED && end())),
      ];
      const before = urlService.url();
      if (urlService.url(address, isPassage(globals.$current)) === before && !globals.transition) end(); // it is open already
    });
  }

  private variant<S extends RouteState>({ phone, desktop }: AnyScreen<S>): S {
    return this.device.isPhone ? phone : desktop;
  }

  /** For screens that depend on the event's settings. The repository is loaded lazily, as it is not needed before the login. */
  async organization(orgId: string): Promise<OrganizationModel> {
    const { OrganizationService } = await import('../startup/session-services');
    return firstValueFrom(
      this.injector
        .get(OrganizationService)
        .organizationModel(orgId, true)
        .pipe(filter((it) => !!it)),
    );
  }
}
