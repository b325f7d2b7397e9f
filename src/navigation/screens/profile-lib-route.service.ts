import { inject, Injectable } from '@angular/core';
import { ChatId } from '@core/ids/chat-id';
import { OrgProfileId } from '@core/ids/org-ids';
import { soon } from '@core/requests/soon';
import { LoginService } from '@core/session/login.service';
import { OrgProfileService } from '@repositories/org-profile/org-profile.service';
import { chatTypesWithProfile, InboxLibRouteService } from './inbox-lib-route.service';
import { ParticipantLibRouteService } from './participant-lib-route.service';

/** Shows who somebody is, wherever that can be seen. */
@Injectable({ providedIn: 'root' })
export class ProfileLibRouteService {
  private readonly profiles = inject(OrgProfileService);
  private readonly login = inject(LoginService);
  private readonly inbox = inject(InboxLibRouteService);
  private readonly participants = inject(ParticipantLibRouteService);

  /** In the event, if both take part in it; else beside the chat with the person. */
  async gotoProfile(profileId: string, orgId: string | undefined, contact: { readonly accountId: string }): Promise<void> {
    const id = orgId && OrgProfileId.make(orgId, profileId);
    if (id && (await this.isParticipant(this.login.profileId(), id.orgId)) && (await this.isParticipant(profileId, id.orgId)))
      return this.participants.gotoDetail(id);
    return this.inbox.gotoProfile(ChatId.fromPairId(this.login.accountId()!, contact.accountId));
  }

  /** Who a chat is with; other chats open themselves. */
  gotoChatProfile(chatId: ChatId): Promise<void> {
    return chatTypesWithProfile.includes(chatId.chatType) ? this.inbox.gotoProfile(chatId) : this.inbox.gotoChat(chatId);
  }

  private async isParticipant(profileId: string | undefined, orgId: string): Promise<boolean> {
    const profile = profileId && (await soon(this.profiles.orgProfileModel(OrgProfileId.make(orgId, profileId), true), (it) => !!it));
    return !!profile && profile.isNormal();
  }
}
