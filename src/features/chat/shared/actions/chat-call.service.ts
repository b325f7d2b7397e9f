import { inject, Injectable } from '@angular/core';
import { ChatId, ChatType } from '@core/ids/chat-id';
import { LoginService } from '@core/session/login.service';
import { isSameArray } from '@core/values/same-array';
import { VideoCallAccess } from '@features/agenda/shared/video-call-access';
import { LazyPhoneCallService } from '@features/calls/shared/lazy-phone-call.service';
import { ChatService } from '@repositories/chat/chat.service';
import { FullProfileService } from '@repositories/full-profile/full-profile.service';
import { PhoneService } from '@repositories/phone/phone.service';
import { VendorService } from '@repositories/vendor/vendor.service';
import { combineLatest, distinctUntilChanged, map, type Observable, of, startWith, switchMap } from 'rxjs';
import type { ChatCallStatus } from './chat-call-status';

/** The video calls of chats. That of a session is entered from the session's page. */
@Injectable({ providedIn: 'root' })
export class ChatCallService {
  private readonly calls = inject(LazyPhoneCallService);
  private readonly login = inject(LoginService);
  private readonly meetings = inject(VideoCallAccess);
  private readonly chats = inject(ChatService);
  private readonly phones = inject(PhoneService);
  private readonly profiles = inject(FullProfileService);
  private readonly vendors = inject(VendorService);

  /** Undefined where nobody can be called. */
  status(chatId: ChatId): Observable<ChatCallStatus | undefined> {
    return this.canCall(chatId).pipe(
      startWith(false),
      distinctUntilChanged(),
      switchMap((canCall) => (canCall ? this.statusOf(chatId) : of(undefined))),
      distinctUntilChanged(),
    );
  }

  /** For somebody with whom the user may have no chat yet. */
  statusOfPerson(profileId: string): Observable<ChatCallStatus | undefined> {
    const ownId = this.login.profileId();
    if (!ownId || profileId === ownId) return of(undefined);
    return combineLatest([this.canCall(ChatId.fromProfileId(ownId, profileId)), this.calls.inProgress]).pipe(
      map(([canCall, isStarting]) => (canCall ? (isStarting ? 'BUSY' : 'AVAILABLE') : undefined)),
      startWith(undefined),
      distinctUntilChanged(),
    );
  }

  /** Calls the others, or joins them. A failure is shown to the user. */
  async start(chatId: ChatId): Promise<void> {
    const eventId = chatId.chatType === ChatType.EVENT ? chatId.eventId() : undefined;
    await this.calls.create({ chatId, eventId, joinImmediately: true });
  }

  private canCall(chatId: ChatId): Observable<boolean> {
    const [accountId, profileId] = [this.login.accountId(), this.login.profileId()];
    if (!accountId || !profileId) return of(false);
    switch (chatId.chatType) {
      case ChatType.PAIR: {
        const other = chatId.remoteId(accountId);
        return other === accountId ? of(false) : this.takesCalls(other);
      }
      case ChatType.PROFILE:
        return this.profiles.fullProfileByProfileId(chatId.remoteProfileId(profileId), true).pipe(map(isReachable));
      case ChatType.GROUP:
        return this.chats.chatModel(chatId, true).pipe(
          map((chat) => chat?.members.filter((it) => it !== accountId) ?? []),
          distinctUntilChanged(isSameArray),
          switchMap((others) => (others.length === 1 ? this.takesCalls(others[0]!) : of(others.length > 1))),
        );
      case ChatType.EVENT:
        return this.meetings.canEnter(chatId.eventId());
      case ChatType.VENDOR_USER: {
        const visitor = chatId.visitorId();
        const isOpen = this.vendors.vendorModel(chatId.orgVendorId(), true).pipe(map((vendor) => !!vendor?.quota.isDirectCallEnabled));
        if (visitor === accountId) return isOpen;
        return isOpen.pipe(switchMap((it) => (it ? this.takesCalls(visitor) : of(false))));
      }
      case ChatType.VENDOR:
      case ChatType.VENDOR_ANON:
      case ChatType.LECTURE:
      case ChatType.MEET:
      case ChatType.COMMENT:
      case ChatType.ORGA:
      case ChatType.POST:
        return of(false);
    }
  }

  private takesCalls(accountId: string): Observable<boolean> {
    return this.profiles.fullProfileByAccountId(accountId, true).pipe(map(isReachable));
  }

  private statusOf(chatId: ChatId): Observable<ChatCallStatus> {
    return combineLatest([this.chats.chatModel(chatId, true), this.phones.current, this.calls.inProgress]).pipe(
      map(([chat, current, isStarting]) => {
        if (isStarting || (chat?.phoneId && chat.phoneId === current?.phone.phoneId)) return 'BUSY';
        return chat?.phoneId ? 'RUNNING' : 'AVAILABLE';
      }),
    );
  }
}

/** People choose whether others may call them. */
function isReachable(profile: { readonly isReachableVideo: boolean } | undefined): boolean {
  return !!profile?.isReachableVideo;
}
