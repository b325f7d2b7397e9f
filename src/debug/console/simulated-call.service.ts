import { inject, Injectable } from '@angular/core';
import { ConfigService } from '@core/config/config.service';
import { meetingHost } from '@core/config/meeting-host';
import { ChatId } from '@core/ids/chat-id';
import { log } from '@core/log/logger';
import { IncomingMessageService } from '@core/messages/incoming-message.service';
import { LoginService } from '@core/session/login.service';
import { LazyPhoneCallService } from '@features/calls/shared/lazy-phone-call.service';
import { MenuService } from '@navigation/menu/menu.service';
import { ContactService } from '@repositories/contact/contact.service';
import { PhoneType } from '@repositories/phone/phone-type';
import { phoneApi, type PhoneJson } from '@repositories/phone/phone.api';
import { firstValueFrom } from 'rxjs';
import { people } from '../samples/people';
import { LocalAnswers } from './local-answers';

const stateAfter: Readonly<Record<string, PhoneJson['phoneState']>> = {
  [phoneApi.join.url]: 'IN_CALL',
  [phoneApi.decline.url]: 'DECLINED',
  [phoneApi.hangup.url]: 'HANGUP',
};

interface Asked {
  readonly phoneId: string;
  readonly phoneIdList: readonly string[];
}

/** Calls in any phase, without a second device. The app learns of them as of real ones. */
@Injectable({ providedIn: 'root' })
export class SimulatedCallService {
  private readonly calls = inject(LazyPhoneCallService);
  private readonly config = inject(ConfigService);
  private readonly contacts = inject(ContactService);
  private readonly login = inject(LoginService);
  private readonly menu = inject(MenuService);
  private readonly messages = inject(IncomingMessageService);
  private readonly phones = new Map<string, PhoneJson>();
  private latest?: PhoneJson;

  constructor() {
    inject(LocalAnswers).add<Asked>((url, request) => this.answer(url, request));
  }

  /** Really calls the members of the chat on the screen. */
  async create(): Promise<boolean> {
    const chatId = await firstValueFrom(this.menu.chatId);
    if (!chatId) throw new Error('no chat id for current route');
    const isCalling = this.calls.create({ chatId, phoneType: PhoneType.JITSI, joinImmediately: true });
    log.debug('initiated call:', isCalling);
    return isCalling;
  }

  ringing(): PhoneJson {
    if (this.latest) this.hangup();
    this.latest = undefined; // a call that the user has left never rings again
    return this.tell('RINGING');
  }

  /** The user talks: the meeting opens. */
  inCall(): PhoneJson {
    const phone = this.tell('IN_CALL');
    void this.calls.joinId(phone.phoneId);
    return phone;
  }

  hangup(): PhoneJson {
    return this.tell('HANGUP');
  }

  declined(): PhoneJson {
    return this.tell('DECLINED');
  }

  private tell(phoneState: PhoneJson['phoneState']): PhoneJson {
    const phone = this.change(this.latest ?? this.newCall(), phoneState);
    this.messages.handleReply([{ type: 'PHONE_CHANGE', data: { phoneId: phone.phoneId } }]);
    return phone;
  }

  private newCall(): PhoneJson {
    const [server, room] = [meetingHost(this.config), 'debug-room'];
    const caller = people.host;
    this.contacts.put('', [caller], {});
    return {
      ...{ phoneId: `debug-call-${this.phones.size + 1}`, ctime: Date.now(), mtime: 0, phoneState: 'RINGING', phoneType: 'JITSI' },
      creatorId: caller.accountId,
      chatId: `${ChatId.fromPairId(caller.accountId, this.login.accountId() ?? people.guest.accountId)}`,
      ...{ server, room, url: `https://${server}/${room}`, subject: 'Subjectively Named' },
    };
  }

  private change(phone: PhoneJson, phoneState: PhoneJson['phoneState']): PhoneJson {
    this.latest = { ...phone, phoneState, mtime: Math.max(Date.now(), phone.mtime + 1) };
    this.phones.set(phone.phoneId, this.latest);
    return this.latest;
  }

  private answer(url: string, { phoneId = '', phoneIdList = [phoneId] }: Partial<Asked>): object | undefined {
    const asked = phoneIdList.flatMap((id) => this.phones.get(id) ?? []);
    if (!asked.length || asked.length < phoneIdList.length) return undefined;
    const state = stateAfter[url];
    const phones = state ? asked.map((phone) => this.change(phone, state)) : asked;
    return {
      phone: phones[0],
      phoneById: Object.fromEntries(phones.map((model) => [model.phoneId, { success: true, model }])),
      members: [],
      cinema: { phoneId, mtime: 1, items: [] },
    };
  }
}
