/*
 * Carries out links to what belongs to the user: meetings, chats, contacts, blocks, agencies,
 * settings and consent requests. `open` chooses by `actionType`, and meetings branch once more by
 * target in `openMeeting`. Accepting a contact, blocking somebody and answering a meeting change
 * data first and navigate after that, so a failed request leaves the user where they are. Errors
 * are not caught here but reach the caller of `open` as rejections. Where a screen depends on a
 * meeting, the meeting is loaded and checked before anything is sent or opened.
 */
import { inject, Injectable } from '@angular/core';
import { resultOf } from '@core/hyperlinks/hyperlink-error';
import type { ActionOf, OwnAction } from '@core/hyperlinks/hyperlink.api';
import { ChatId } from '@core/ids/chat-id';
import { completeOrLatest } from '@core/requests/complete-or-latest';
import { UserError } from '@core/requests/refusal';
import { LoginService } from '@core/session/login.service';
import { ClockService } from '@core/time/clock.service';
import { AgencyService } from '@repositories/agency/agency.service';
import { mayEnterAgency } from '@repositories/agency/may-administer';
import { BlockService } from '@repositories/block/block.service';
import { ContactService } from '@repositories/contact/contact.service';
import { EventService } from '@repositories/event/event.service';
import { isAskedToMove } from '@repositories/event/meeting-status';
import { MeetingReply } from '@repositories/event/read-meeting';
import { GenericDialogService } from '@ui-kit/dialogs/generic-dialog.service';
import { ToastService } from '@ui-kit/toasts/toast.service';
import { AgencyAdminMenuLibRouteService } from '../screens/agency-admin-menu-lib-route.service';
import { AgendaLibRouteService } from '../screens/agenda-lib-route.service';
import { editableEventTypes, EditEventBoothLibRouteService } from '../screens/edit-event-booth-lib-route.service';
import { InboxLibRouteService } from '../screens/inbox-lib-route.service';
import { OAuthConsentLibRouteService } from '../screens/oauth-consent-lib-route.service';
import { ProfileLibRouteService } from '../screens/profile-lib-route.service';
import { SettingsLibRouteService } from '../screens/settings-lib-route.service';
import { VendorLibRouteService } from '../screens/vendor-lib-route.service';
import { AgencyMenuItem } from '../states/route-enums';
import { SessionLinkService } from './session-link.service';

/**
 * Texts for the toast after an answer. The keys also define which replies `answer` accepts, by way
 * of `keyof typeof answered`, so a further reply needs a text here before it compiles. `$localize`
 * runs when the module is loaded, so translations have to be in place by then.
 */
const answered = {
  [MeetingReply.YES]: $localize`:@@agenda_lib.detail.rsvp.yes:Accepted`,
  [MeetingReply.MAYBE]: $localize`:@@agenda_lib.detail.rsvp.maybe:Maybe`,
  [MeetingReply.NO]: $localize`:@@agenda_lib.detail.rsvp.no:Declined`,
};

/** Opens links to the user's meetings, chats, contacts and settings. */
@Injectable({ providedIn: 'root' })
export class OwnLinkService {
  private readonly login = inject(LoginService);
  private readonly agencies = inject(AgencyService);
  private readonly blocks = inject(BlockService);
  private readonly contacts = inject(ContactService);
  private readonly events = inject(EventService);
  private readonly dialogs = inject(GenericDialogService);
  private readonly toasts = inject(ToastService);
  private readonly sessionLinks = inject(SessionLinkService);
  private readonly clock = inject(ClockService).here;

  private readonly agencyRoutes = inject(AgencyAdminMenuLibRouteService);
  private readonly agenda = inject(AgendaLibRouteService);
  private readonly booths = inject(EditEventBoothLibRouteService);
  private readonly inbox = inject(InboxLibRouteService);
  private readonly consent = inject(OAuthConsentLibRouteService);
  private readonly profiles = inject(ProfileLibRouteService);
  private readonly settings = inject(SettingsLibRouteService);
  private readonly vendors = inject(VendorLibRouteService);

  /** `token` is the token of the link itself, and `to` the address that got it. */
  async open(action: OwnAction, token: string, to?: string): Promise<void> {
    switch (action.actionType) {
      case 'EVENT':
        return this.openMeeting(action);
      case 'CHAT': {
        const chatId = ChatId.parse(action.chatId);
        return action.actionTarget === 'PROFILE' ? this.profiles.gotoChatProfile(chatId) : this.inbox.gotoChat(chatId);
      }
      case 'CONTACT_REQUEST': {
        // The link's own token is the code that accepts the request. This has to come first,
        // because the profile screen is handed the contact that results from it; a rejection keeps
        // the screen from opening.
        const accepted = await resultOf(this.contacts.acceptRequest({ code: token }));
        return this.profiles.gotoProfile(action.profileId, action.orgId, accepted!.contact);
      }
      case 'BLOCK':
        return this.block(action.blockId);
      case 'AGENCY':
        return this.openAgency(action.agencyId, to);
      case 'SETTINGS':
        // Targets other than the notification settings lead to the account screen.
        return action.actionTarget === 'SETTINGS_NOTIFICATION' ? this.settings.gotoNotification() : this.settings.gotoAccount();
      case 'OAUTH2_REQUEST':
        return this.consent.gotoOAuth2Consent(action);
    }
  }

  /** The agency's pages tell who may open them, unless the link is for another account. */
  private async openAgency(agencyId: string, to?: string): Promise<void> {
    // Without `to` there is nobody to compare with, and the permission is not even looked up.
    // `checkOwner` throws for an address of another account; for the user's own it returns, and
    // the agency's page opens although they may not enter it.
    if (to && !(await mayEnterAgency(agencyId, this.agencies, this.login))) await this.sessionLinks.checkOwner(to);
    return this.agencyRoutes.gotoAdmin(agencyId, undefined, AgencyMenuItem.AGENCY_EVENTS_OVERVIEW);
  }

  private async openMeeting({ eventId, actionTarget }: ActionOf<'EVENT'>): Promise<void> {
    switch (actionTarget) {
      case 'CHAT':
        return this.inbox.gotoChat(ChatId.fromEventId(eventId));
      case 'RSVP_YES':
        return this.answer(eventId, MeetingReply.YES);
      case 'RSVP_MAYBE':
        return this.answer(eventId, MeetingReply.MAYBE);
      case 'RSVP_NO':
        return this.answer(eventId, MeetingReply.NO);
      case 'EDIT_BOOTH':
        return this.editBooth(eventId);
      // Also takes links that have no target: they simply show the meeting.
      default:
        return this.agenda.gotoDetail(eventId);
    }
  }

  /**
   * Sends the reply, then opens the meeting's chat and confirms with a toast. Two cases end before
   * anything is sent: a meeting that cannot be shown, and a refusal of a proposed new time, which
   * is left to the meeting's page.
   */
  private async answer(eventId: string, reply: keyof typeof answered): Promise<void> {
    const event = await completeOrLatest(this.events.eventModel(eventId, true), (it) => !!it);
    // Covers both a meeting that was not found and one that is not normal. The check also lets the
    // code below read the meeting's details without further tests.
    if (!event?.isNormal())
      throw new UserError($localize`:@@hyperlink.meeting_hidden:This meeting does not exist, or you do not have access to it.`);
    // There, the user learns that declining the new time ends the whole meeting.
    if (reply === MeetingReply.NO && isAskedToMove(event, this.login.accountId())) return this.agenda.gotoDetail(eventId);
    // Awaited before the chat opens, so that the toast cannot confirm a reply that was turned
    // down.
    await resultOf(this.events.rsvp(eventId, reply));
    await this.inbox.gotoChat(event.chatId);
    const { name, period, placeAndAddress } = event;
    // Period and place may be missing and are then filtered out along with their separator. A yes
    // to a meeting in "Hall 2" without a period reads "Accepted · Hall 2".
    const facts = [answered[reply], period && this.clock.period(period), placeAndAddress];
    // Not awaited, so the link counts as done without waiting for the toast.
    void this.toasts.notification(name, facts.filter(Boolean).join(' · '));
  }

  private async editBooth(eventId: string): Promise<void> {
    const event = await completeOrLatest(this.events.eventModel(eventId, true), (it) => !!it);
    // The empty object lets the destructuring work for a meeting that was not found; the check
    // below then rejects it.
    const { eventType, orgEventId, orgVendorId } = event ?? {};
    // Both ids are needed by the two navigations that follow: the vendor's for the screen behind,
    // the event's for the form. A meeting without either cannot be edited this way, whatever its
    // type.
    if (!event?.isNormal() || !editableEventTypes.includes(eventType!) || !orgEventId || !orgVendorId)
      throw new UserError($localize`:@@hyperlink.meeting_missing:This meeting does not exist, or it is not yours to edit.`);
    await this.vendors.gotoDetailWithGuessedRole(orgVendorId); // the screen to return to after the meeting form
    // Has to come second, or the vendor's page would cover the form.
    return this.booths.gotoEditEvent(orgEventId);
  }

  /**
   * Blocks first and moves to the inbox list after that, so the list is not opened for a block
   * that failed. The contact is loaded last, since it merely supplies the name for the dialog.
   */
  private async block(accountId: string): Promise<void> {
    await resultOf(this.blocks.blockByAccountId(accountId));
    await this.inbox.gotoList();
    const contact = await completeOrLatest(this.contacts.contactModel(accountId, true), (it) => !!it);
    const name = contact?.nameOrEmail;
    // Without a name the dialog has no text, and its title alone confirms the block.
    // `closeOnNavigation: false` asks for it to stay open if the route changes while it is shown.
    this.dialogs.open({
      title: $localize`:@@hyperlink_action_lib.block.title:Blocked`,
      text: name && $localize`:@@hyperlink_action_lib.block.text:Successfully blocked ${name}:name:.`,
      submitButton: { label: $localize`:@@program_lib.enrollment_confirmation.capacity.ok:OK` },
      closeOnNavigation: false,
    });
  }
}
