/*
 * Turns the stream of the current call into what the user gets to see, and keeps two ids in
 * storage so that a page load does not lose a call. The constructor wires it all up: one
 * subscription rings, one opens the window at the first call that needs it, and one compares
 * successive values to report an end. The stored ids are read before the subscriptions that may
 * overwrite them, so that order matters.
 */
import { effect, inject, Injectable, Injector } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { importWhenConnected } from '@core/lazy-load/missing-code';
import { AccountStorageService } from '@core/session/account-storage.service';
import { LoginService } from '@core/session/login.service';
import { LogoutActionService } from '@core/session/logout-action.service';
import { AccountDisabledService } from '@navigation/startup/account-disabled.service';
import { type PhoneModel, PhoneService, PhoneState } from '@repositories/phone/phone.service';
import { CallGuardService } from '@ui-kit/dialogs/call-guard.service';
import {
  distinctUntilChanged,
  EMPTY,
  filter,
  finalize,
  first,
  firstValueFrom,
  from,
  lastValueFrom,
  map,
  Observable,
  pairwise,
  skipWhile,
  switchMap,
} from 'rxjs';
import { type CallEnd, callEnd, overlayState } from './overlay-state';
import { ENTERED_CALL_KEY, RINGING_CALL_KEY } from './ringing-call';

/** Shows the current call over any screen: that it rings, its window, and how it has ended. The code for each loads when it is needed. */
@Injectable({ providedIn: 'root' })
export class PhoneOverlayService {
  private readonly injector = inject(Injector);
  private readonly login = inject(LoginService);
  private readonly accountDisabled = inject(AccountDisabledService);
  private readonly phones = inject(PhoneService);
  private readonly storage = inject(AccountStorageService);
  private readonly current = toSignal(this.phones.current);
  private readonly entered = toSignal(this.phones.entered);

  constructor() {
    effect(() => {
      const call = this.current();
      if (call && this.accountDisabled.isLocked()) this.phones.hangup(call.phone.phoneId);
    });

    const guard = inject(CallGuardService);
    // A new value ends the previous inner Observable, and what `begin` has returned serves as its
    // teardown. So it runs when the user leaves the call or enters another.
    this.phones.entered.pipe(switchMap((phone) => (phone ? new Observable(() => guard.begin(phone)) : EMPTY))).subscribe();
    // Or it would ring on for somebody who is gone.
    inject(LogoutActionService).farewells.push(() => {
      // Read at logout, so it is the call of that moment. Without one there is nothing to wait
      // for.
      const phone = this.entered();
      return phone && lastValueFrom(this.phones.hangup(phone.phoneId));
    });

    const kept = this.storage.get<string>(RINGING_CALL_KEY);
    if (kept) void this.forgetOnceOver(kept);

    const left = this.storage.get<string>(ENTERED_CALL_KEY, 'TAB');
    if (left) void this.offerReturn(left);
    // Passes over the undefined before the first entered call. Otherwise that would delete the id
    // that `offerReturn` still has to compare after its wait.
    this.phones.entered.pipe(skipWhile((phone) => !phone)).subscribe((phone) => {
      if (phone) this.storage.set(ENTERED_CALL_KEY, phone.phoneId, 'TAB');
      else this.storage.del(ENTERED_CALL_KEY, 'TAB');
    });

    const { current } = this.phones;
    const ringing = current.pipe(
      map((call) => (overlayState(call) === 'RINGING' ? call?.phone.phoneId : undefined)),
      distinctUntilChanged(),
    );
    ringing.pipe(switchMap((phoneId) => (phoneId ? this.ring(phoneId) : EMPTY))).subscribe();
    // `first` completes after one match, so the window is loaded once, however many calls follow.
    current.pipe(first((call) => overlayState(call) === 'JITSI_CALL')).subscribe(() => void this.loadWindow());
    // An end shows only in the step between two values. A call that is already over in the first
    // value is therefore not reported.
    current.pipe(pairwise()).subscribe(([before, after]) => {
      const end = callEnd(before, after, this.login.accountId() ?? '');
      if (after && end) void this.tell(end, after.phone);
    });
  }

  /** Rings for as long as there is a subscriber. */
  private ring(phoneId: string): Observable<never> {
    // For a new id, `switchMap` first drops the previous ring, whose `finalize` deletes the key,
    // and then calls this method. So when call 'b' follows 'a' directly, 'b' stays stored.
    this.storage.set(RINGING_CALL_KEY, phoneId);
    return from(importWhenConnected(() => import('./ringing/incoming-call-dialog.service'))).pipe(
      switchMap((m) => this.injector.get(m.IncomingCallDialogService).ring(phoneId)),
      finalize(() => this.storage.del(RINGING_CALL_KEY)),
    );
  }

  /** The call may have ended while the app was closed. */
  private async forgetOnceOver(phoneId: string): Promise<void> {
    await this.stateAfterRinging(phoneId);
    // Another call may be ringing by now, and its id has to stay.
    if (this.storage.get(RINGING_CALL_KEY) === phoneId) this.storage.del(RINGING_CALL_KEY);
  }

  /** The page was loaded anew during a call. */
  private async offerReturn(phoneId: string): Promise<void> {
    const state = await this.stateAfterRinging(phoneId);
    if (this.storage.get(ENTERED_CALL_KEY, 'TAB') !== phoneId) return; // the user has been in another call since
    if (state !== PhoneState.IN_CALL) return this.storage.del(ENTERED_CALL_KEY, 'TAB');
    const { CallNoticeService } = await importWhenConnected(() => import('./ringing/call-notice.service'));
    await this.injector.get(CallNoticeService).offerReturn(phoneId);
  }

  /**
   * Waits without a limit while the call rings or its state is unknown. The first other state ends
   * the wait, also if it is there from the start.
   */
  private stateAfterRinging(phoneId: string): Promise<PhoneState> {
    const state = this.phones.phone(phoneId, true).pipe(map((it) => it?.phoneState));
    return firstValueFrom(state.pipe(filter((it) => it !== undefined && it !== PhoneState.RINGING)));
  }

  /** The window stays in the page for good, and hides itself between the calls. */
  private async loadWindow(): Promise<void> {
    const load = () => Promise.all([import('./window/call-layer.service'), import('./window/call-window.component')]);
    const [{ CallLayer }, { CallWindowComponent }] = await importWhenConnected(load);
    this.injector.get(CallLayer).open(CallWindowComponent);
  }

  private async tell(end: CallEnd, phone: PhoneModel): Promise<void> {
    const { CallNoticeService } = await importWhenConnected(() => import('./ringing/call-notice.service'));
    this.injector.get(CallNoticeService).show(end, phone);
  }
}
