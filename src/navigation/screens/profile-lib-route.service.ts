import { inject, Injectable } from '@angular/core';
import { ChatId, ChatType } from '@core/ids/chat-id';
import { OrgProfileId } from '@core/ids/org-ids';
import { completeOrLatest } from '@core/requests/complete-or-latest';
import { LoginService } from '@core/session/login.service';
import { OrgProfileService } from '@repositories/org-profile/org-profile.service';
import { AgendaLibRouteService } from './agenda-lib-route.service';
import { InboxLibRouteService } from './inbox-lib-route.service';
import { ParticipantLibRouteService } from './participant-lib-route.service';
import { ProgramLibRouteService } from './program-lib-route.service';
import { VendorLibRouteService } from './vendor-lib-route.service';

/** Opens a person's profile, on whichever screen the user can see it. */
@Injectable({ providedIn: 'root' })
export class ProfileLibRouteService {
  private readonly profiles = inject(OrgProfileService);
  private readonly login = inject(LoginService);
  private readonly agenda = inject(AgendaLibRouteService);
  private readonly program = inject(ProgramLibRouteService);
  private readonly inbox = inject(InboxLibRouteService);
  private readonly participants = inject(ParticipantLibRouteService);
  private readonly vendors = inject(VendorLibRouteService);

  /** Opens the participant page if the user and the person are both in the event; otherwise the profile in their chat. */
  async gotoProfile(profileId: string, orgId: string | undefined, contact: { readonly accountId: string }): Promise<void> {
    const id = orgId && OrgProfileId.make(orgId, profileId);
    if (id && (await this.isParticipant(this.login.profileId(), id.orgId)) && (await this.isParticipant(profileId, id.orgId)))
      return this.participants.gotoDetail(id);
    return this.inbox.gotoProfile(ChatId.fromPairId(this.login.accountId()!, contact.accountId));
  }

  /** Opens what the chat is about: a person or a group, a session or a meeting, an exhibitor or its visitor. For chats without such a page, the chat itself. */
  gotoChatProfile(chatId: ChatId): Promise<void> {
    switch (chatId.chatType) {
      case ChatType.PAIR:
      case ChatType.PROFILE:
      case ChatType.GROUP:
        return this.inbox.gotoProfile(chatId);
      case ChatType.LECTURE:
        return this.program.gotoDetail(chatId.orgEventId());
      case ChatType.EVENT:
      case ChatType.MEET:
        return this.agenda.gotoDetail(chatId.eventId());
      case ChatType.VENDOR_ANON:
        return this.vendors.gotoDetailWithGuessedRole(chatId.orgVendorId());
      case ChatType.VENDOR_USER: {
        const [own, visitor] = [this.login.accountId() ?? '', chatId.visitorId()];
        if (own === visitor) return this.vendors.gotoDetailWithGuessedRole(chatId.orgVendorId());
        return this.inbox.gotoProfile(ChatId.fromPairId(own, visitor));
      }
      default:
        return this.inbox.gotoChat(chatId);
    }
  }

  private async isParticipant(profileId: string | undefined, orgId: string): Promise<boolean> {
    const profile =
      profileId && (await completeOrLatest(this.profiles.orgProfileModel(OrgProfileId.make(orgId, profileId), true), (it) => !!it));
    return !!profile && profile.isNormal();
  }
}
