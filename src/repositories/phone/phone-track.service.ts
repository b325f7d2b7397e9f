import { inject, Injectable } from '@angular/core';
import type { ChatId } from '@core/ids/chat-id';
import { IncomingMessageService } from '@core/messages/incoming-message.service';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { BehaviorSubject, map, type Observable, of, switchMap } from 'rxjs';
import { phoneApi, type PhoneMemberJson, phoneTrackApi } from './phone.api';

/** Who was in a call when the list was last read. */
export interface PhoneTrack {
  readonly chatId: ChatId;
  /** By the clock of this device. */
  readonly deviceTime: Date;
  /** Undefined if there was no answer yet. */
  readonly members?: readonly PhoneMemberJson[];
}

/** Who is in which call. */
@Injectable({ providedIn: 'root' })
export class PhoneTrackService {
  private readonly http = inject(HttpApiCallService);
  private readonly messages = inject(IncomingMessageService);
  private readonly tracks = new BehaviorSubject<ReadonlyMap<string, PhoneTrack>>(new Map());

  /** By call. */
  readonly all: Observable<ReadonlyMap<string, PhoneTrack>> = this.tracks.asObservable();

  loadMembers(phoneId: string, chatId: ChatId): void {
    this.http.post(phoneTrackApi.list, { phoneId }).subscribe((reply) => {
      // A call that is refused has ended.
      const members = reply.success ? reply.members : reply.reason ? [] : this.tracks.value.get(phoneId)?.members;
      this.tracks.next(new Map(this.tracks.value).set(phoneId, { chatId, deviceTime: new Date(), members }));
    });
  }

  /**
   * Reports that the user is in the call. If that is refused, something has become of the call. Emits whether the report alone does not get
   * through, while another call does: an ad blocker may drop addresses with "track".
   */
  heartbeat(phoneId: string): Observable<boolean> {
    return this.http.post(phoneTrackApi.update, { phoneId }).pipe(
      switchMap((reply) => {
        if (!reply.success && !reply.reason) return this.http.post(phoneApi.read, { phoneIdList: [phoneId] }).pipe(map((it) => it.success));
        if (!reply.success) this.messages.handleReply([{ type: 'PHONE_CHANGE', data: { phoneId } }]);
        return of(false);
      }),
    );
  }
}
