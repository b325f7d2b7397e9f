import { inject, Injectable, Injector } from '@angular/core';
import { ChatId } from '@core/ids/chat-id';
import { ExternalLinkService, type PopupTab } from '@core/links/external-link.service';
import { LoginService } from '@core/session/login.service';
import { PhoneType } from '@repositories/phone/phone-type';
import type { PhoneCreation } from '@repositories/phone/phone.service';
import { CallGuardService } from '@ui-kit/dialogs/call-guard.service';
import { BehaviorSubject, distinctUntilChanged, map, type Observable } from 'rxjs';
import type { PhoneCallService } from './phone-call.service';

export interface CallCreation extends PhoneCreation {
  /** Otherwise the user waits outside of the meeting until somebody answers. */
  readonly joinImmediately: boolean;
  /** What else has to be clear before the call begins. It calls `asks` before it asks the user, and only then may return false. */
  readonly mayEnter?: (asks: () => void) => Promise<boolean>;
}

/** A meeting or a session. */
export interface CallableEvent extends Pick<CallCreation, 'mayEnter'> {
  readonly chatId: ChatId;
  readonly eventId: string;
  /** Only sessions have one. */
  readonly phoneType?: PhoneType;
}

/**
 * Starts and joins video calls, from any screen, after a question if that ends another one. The calls' code is loaded when it is first used.
 * The promises tell whether it worked; a failure has been shown to the user then.
 */
@Injectable({ providedIn: 'root' })
export class LazyPhoneCallService {
  private readonly injector = inject(Injector);
  private readonly links = inject(ExternalLinkService);
  private readonly login = inject(LoginService);
  private readonly guard = inject(CallGuardService);
  private readonly running = new BehaviorSubject(0);

  /** A call is being started, joined or ended. */
  readonly inProgress: Observable<boolean> = this.running.pipe(
    map((count) => count > 0),
    distinctUntilChanged(),
  );

  /** Calls the members of a chat, or joins the call that already runs there. */
  create({ mayEnter, ...creation }: CallCreation): Promise<boolean> {
    // Calls of other kinds open in a new tab, which browsers allow only during the click.
    const isOutside = !!creation.phoneType && creation.phoneType !== PhoneType.JITSI;
    let popup: PopupTab = {};
    const openTab = () => {
      if (isOutside) popup = this.links.preparePopupBlocker();
    };
    /** It would hide a question. */
    const closeTab = () => {
      popup.tab?.close();
      popup = {};
    };
    const mayStart = async () =>
      (await this.guard.mayEnd({ goesTo: creation.chatId, agreed: openTab })) && (!mayEnter || mayEnter(closeTab));
    return this.run(mayStart(), (calls) => calls.create(creation, popup));
  }

  /** Joins the call of a meeting or a session. */
  createEvent({ phoneType = PhoneType.JITSI, ...event }: CallableEvent): Promise<boolean> {
    return this.create({ ...event, phoneType, joinImmediately: true });
  }

  joinId(phoneId: string): Promise<boolean> {
    return this.run(this.guard.mayEnd(), (calls) => calls.joinId(phoneId));
  }

  /** Leaves the current call. */
  stop(): Promise<boolean> {
    return this.run(this.guard.mayEnd(), (calls) => calls.stop());
  }

  /** A call of the user alone, to try camera and microphone. */
  testCall(): Promise<boolean> {
    const accountId = this.login.accountId() ?? '';
    return this.create({ chatId: ChatId.fromPairId(accountId, accountId), joinImmediately: true });
  }

  private async run(mayStart: Promise<boolean>, action: (calls: PhoneCallService) => Promise<boolean>): Promise<boolean> {
    this.running.next(this.running.value + 1);
    try {
      if (!(await mayStart)) return false;
      const { PhoneCallService } = await import('./phone-call.service');
      return await action(this.injector.get(PhoneCallService));
    } finally {
      this.running.next(this.running.value - 1);
    }
  }
}
