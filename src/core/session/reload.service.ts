import { DOCUMENT, inject, Injectable, Injector } from '@angular/core';
import { UIRouter } from '@uirouter/angular';
import { Unfinished } from '../leaving/unfinished';
import { log } from '../log/logger';
import { ERROR_NOTIFICATION } from '../requests/interceptors';
import { NetworkConnectionStatusChangeService } from '../requests/online.facade';
import type { DeviceKeys } from '../storage/storage-keys';
import { StorageService } from '../storage/storage.service';
import { AuthPersistenceService } from './auth-persistence.service';

/** Storage key: the app has led this tab on, to a page of its own or to that of another login. */
const LED_ON: DeviceKeys['TAB'] = 'Mivora-led-on';

/** Reloads the app or leaves it; every session change ends in one of these page loads. Without a connection, they wait for one. */
@Injectable({ providedIn: 'root' })
export class ReloadService {
  private readonly document = inject(DOCUMENT);
  private readonly location = this.document.location;
  private readonly auth = inject(AuthPersistenceService);
  private readonly storage = inject(StorageService);
  private readonly network = inject(NetworkConnectionStatusChangeService);
  private readonly unfinished = inject(Unfinished);
  private readonly injector = inject(Injector); // the router is created after this service is first used

  /** A page load has been started, so this page is about to unload. */
  isLeaving = false;

  /** The app has led to this page load: nobody has opened an address. */
  readonly isLedHere = this.takeMark();

  origin(): string {
    return `${this.location.protocol}//${this.location.host}`;
  }

  get baseUrl(): string {
    return this.document.querySelector('base')?.href ?? this.location.pathname;
  }

  load(url: string): void {
    log.debug(`load ${this.location.href} -> ${url}`);
    this.leaveFor(url);
  }

  /** A page load that replaces the current history entry. */
  replace(url: string): void {
    log.debug(`replace ${this.location.href} -> ${url}`);
    this.leaveFor(url, true);
  }

  loadRoot(): void {
    this.load(this.baseUrl);
  }

  /** Begins anew at the address that the user has opened. */
  reload(): void {
    this.whenConnected(() => this.location.reload());
  }

  /** A load during which the app no longer changes its state. */
  force(url: string): void {
    log.debug(`force load:${this.location.href} -> ${url}`);
    this.injector.get(UIRouter, null)?.transitionService.onBefore({}, (transition) => {
      const [from, to] = [transition.from().name, transition.to().name];
      if (!this.isLeaving) return true;
      if (from === to) log.debug(`Allowing state change ${from} -> ${to} after force reload`);
      else log.warn(`Blocking state change ${from} -> ${to} after force reload`);
      return from === to;
    });
    this.leaveFor(url);
    log.debug('new location:', this.location.href);
    this.document.defaultView?.addEventListener('popstate', () => {
      if (this.location.href !== url) log.debug('popState event after force reload:', this.location.href);
    });
  }

  private leaveFor(url: string, isReplaced = false): void {
    const { defaultView: view } = this.document;
    // About all else, the user was asked before. If something is still being sent, the browser asks, and the page has to go on if they stay.
    this.isLeaving = !this.unfinished.isAny('SENDING');
    if (this.isLeaving) this.auth.freeze();
    // The back button may show this page again as it was left, with its session frozen.
    view?.addEventListener('pageshow', ({ persisted }) => persisted && this.reload());
    this.whenConnected(() => this.go(url, isReplaced));
  }

  /** Otherwise the browser would show an error in place of the app. A phone app has its files. */
  private whenConnected(go: () => void): void {
    if (this.location.protocol === 'file:' || (navigator.onLine && this.network.isAnswered.value)) go();
    else this.injector.get(ERROR_NOTIFICATION).waitForNetwork(go);
  }

  private go(url: string, isReplaced: boolean): void {
    this.storage.set(LED_ON, 'true', 'TAB');
    const { defaultView: view } = this.document;
    const { href } = new URL(url, this.document.baseURI);
    const [page, place] = href.split('#');
    if (place === undefined || page !== this.location.href.split('#')[0]) return this.location[isReplaced ? 'replace' : 'assign'](url);
    // If only the part after "#" differs, the browser would not reload, and the app's router would navigate instead.
    if (href !== this.location.href) view?.history[isReplaced ? 'replaceState' : 'pushState'](null, '', href);
    this.location.reload();
  }

  private takeMark(): boolean {
    const isLed = !!this.storage.get(LED_ON, 'TAB');
    this.storage.del(LED_ON, 'TAB');
    return isLed;
  }
}
