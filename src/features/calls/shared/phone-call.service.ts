import { inject, Injectable } from '@angular/core';
import type { PopupTab } from '@core/links/external-link.service';
import { IncomingMessageService } from '@core/messages/incoming-message.service';
import { type Refusal, refusalWords } from '@core/requests/refusal';
import { LoginService } from '@core/session/login.service';
import type { Mutation } from '@core/store/mutation';
import { PhoneType } from '@repositories/phone/phone-type';
import { isOver, type PhoneModel, PhoneService, PhoneState } from '@repositories/phone/phone.service';
import { LateLinkService } from '@ui-kit/dialogs/late-link.service';
import { ErrorNotificationService } from '@ui-kit/error-notification/error-notification.service';
import { filter, firstValueFrom, lastValueFrom, type Observable, ReplaySubject, takeWhile } from 'rxjs';
import type { CallCreation } from './lazy-phone-call.service';

/** A call that the backend has let the user into. */
export interface JoinedCall {
  readonly phone: PhoneModel;
  /** For the meeting server. */
  readonly token?: string;
}

/** Does the work of `LazyPhoneCallService`, which others use. */
@Injectable({ providedIn: 'root' })
export class PhoneCallService {
  private readonly phones = inject(PhoneService);
  private readonly links = inject(LateLinkService);
  private readonly errors = inject(ErrorNotificationService);
  private readonly login = inject(LoginService);
  private readonly messages = inject(IncomingMessageService);
  private readonly latest = new ReplaySubject<JoinedCall>(1);

  /** The calls whose meeting is to open. */
  readonly joined: Observable<JoinedCall> = this.latest.asObservable();

  async create({ joinImmediately, ...creation }: CallCreation, popup: PopupTab): Promise<boolean> {
    const phone = await this.result(this.phones.create(creation));
    if (!phone) {
      popup.tab?.close();
      return false;
    }
    // The window opens with the first message about a call, and that of the backend may be late.
    this.messages.handleReply([{ type: 'PHONE_CHANGE', data: { phoneId: phone.phoneId } }]);
    // Two people may call each other at the same time.
    if (joinImmediately || phone.creatorId !== this.login.accountId()) return this.joinId(phone.phoneId, popup);
    void this.joinWhenAnswered(phone.phoneId);
    return true;
  }

  async joinId(phoneId: string, popup: PopupTab = {}): Promise<boolean> {
    const joined = await this.result(this.phones.join(phoneId));
    if (joined?.phone.phoneType === PhoneType.JITSI) this.latest.next(joined);
    else if (joined?.phone.url) await this.links.open(joined.phone.url, popup);
    else popup.tab?.close();
    return !!joined;
  }

  async stop(): Promise<boolean> {
    const call = await firstValueFrom(this.phones.current);
    return !call || isOver(call.state) || !!(await this.result(this.phones.hangup(call.phone.phoneId)));
  }

  private async joinWhenAnswered(phoneId: string): Promise<void> {
    const answered = this.phones.current.pipe(
      takeWhile((call) => call?.phone.phoneId === phoneId),
      filter((call) => call?.state === PhoneState.IN_CALL),
    );
    if (await firstValueFrom(answered, { defaultValue: undefined })) await this.joinId(phoneId);
  }

  /** Undefined if the backend has refused, which the user has been told then. */
  private async result<T>(change: Observable<Mutation<T>>): Promise<T | undefined> {
    await this.errors.follow(change, refusalOf);
    const outcome = await lastValueFrom(change);
    return outcome.status === 'SUCCESS' ? outcome.model : undefined;
  }
}

function refusalOf(refusal: Refusal): string {
  switch (refusal.reason?.split('.')[1]) {
    case 'EXPIRED':
      return $localize`:@@phone_lib.error.expired:This call has already ended.`;
    case 'FORBIDDEN':
    case 'NOT_FOUND':
      return $localize`:@@phone_lib.error.forbidden:You do not have access to this call.`;
    default:
      return refusalWords(refusal);
  }
}
