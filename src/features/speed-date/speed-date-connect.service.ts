import { inject, Injectable } from '@angular/core';
import { ChatId } from '@core/ids/chat-id';
import type { OrgProfileId } from '@core/ids/org-ids';
import { makeProgressId } from '@core/ids/progress-id';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { LoginService } from '@core/session/login.service';
import { chatApi } from '@repositories/chat/chat.api';
import { SupersededChatResolverService } from '@repositories/chat/superseded-chat-resolver.service';
import { ErrorNotificationService } from '@ui-kit/error-notification/error-notification.service';
import { BehaviorSubject, distinctUntilChanged, map, type Observable, switchMap, take } from 'rxjs';

/** Sends a message to the partners of speed dates with whom the user wants to stay in contact. */
@Injectable({ providedIn: 'root' })
export class SpeedDateConnectService {
  private readonly login = inject(LoginService);
  private readonly chats = inject(SupersededChatResolverService);
  private readonly http = inject(HttpApiCallService);
  private readonly errors = inject(ErrorNotificationService);

  /** Kept until the next page load. */
  private readonly partners = new BehaviorSubject<ReadonlySet<OrgProfileId>>(new Set());

  isConnectionRequested(partner: OrgProfileId): Observable<boolean> {
    return this.partners.pipe(
      map((partners) => partners.has(partner)),
      distinctUntilChanged(),
    );
  }

  /** Shows a failure to the user, who can try again then. */
  async connect(partner: OrgProfileId): Promise<void> {
    const ownProfileId = this.login.profileId();
    if (!ownProfileId) return;
    const preview = $localize`:@@speed_date_lib.connect.blurb:We met at the speed date, and I would like to connect with you.`;
    const blurb = { blurbType: 'TEXT', preview, fulltext: null } as const;
    const sent = this.chats.resolve(ChatId.fromProfileId(ownProfileId, partner.profileId)).pipe(
      take(1),
      switchMap((chatId) => this.http.post(chatApi.addBlurb, { chatId: `${chatId}`, progressId: makeProgressId(), blurb })),
    );
    const hasArrived = await this.errors.follow(sent, () => $localize`:@@chat_lib.send.refused:This message could not be sent.`);
    if (hasArrived) this.partners.next(new Set([...this.partners.value, partner]));
  }
}
