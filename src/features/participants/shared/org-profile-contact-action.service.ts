/*
 * Turns a press on a contact button or a staff row into a navigation, a chat, a call, a check-in
 * or a registration. One method switches on the type of the action and hands over to the service
 * in charge. A chat from a list takes a longer way: the action is marked as awaited, the person is
 * read, and then either the chat opens or a dialog tells why not. Chats and calls need a user who
 * is logged in.
 */
import { Location } from '@angular/common';
import { inject, Injectable } from '@angular/core';
import { ChatId } from '@core/ids/chat-id';
import type { OrgProfileId } from '@core/ids/org-ids';
import { completeOrLatest } from '@core/requests/complete-or-latest';
import { LoginService } from '@core/session/login.service';
import { ChatCallService } from '@features/chat/shared/actions/chat-call.service';
import { closedChatText } from '@features/chat/shared/list/closed-chat.service';
import { ChatWindowService } from '@features/chat/shared/windows/chat-window.service';
import { AttendeeCheckInService } from '@features/check-in/shared/attendee-check-in.service';
import { OnboardLibRouteService } from '@navigation/onboarding/onboard-lib-route.service';
import { PairFinderLibRouteService } from '@navigation/screens/pair-finder-lib-route.service';
import { ParticipantLibRouteService } from '@navigation/screens/participant-lib-route.service';
import { OrgAnonRegistrationService } from '@navigation/signin/org-anon-registration.service';
import { FullProfileService, isOpenToChat } from '@repositories/full-profile/full-profile.service';
import { EventType } from '@repositories/organization/event-type';
import { GenericDialogService } from '@ui-kit/dialogs/generic-dialog.service';
import { AWAITED_ACTION } from './contact/contact-buttons';
import type { StaffAction } from './contact/staff-item';

/** What the contact buttons of a person do, and their row in a list of staff. */
@Injectable({ providedIn: 'root' })
export class OrgProfileContactActionService {
  private readonly login = inject(LoginService);
  private readonly windows = inject(ChatWindowService);
  private readonly calls = inject(ChatCallService);
  private readonly participants = inject(ParticipantLibRouteService);
  private readonly meetings = inject(PairFinderLibRouteService);
  private readonly onboarding = inject(OnboardLibRouteService);
  private readonly registration = inject(OrgAnonRegistrationService);
  private readonly checkIns = inject(AttendeeCheckInService);
  private readonly people = inject(FullProfileService);
  private readonly dialogs = inject(GenericDialogService);
  private readonly awaited = inject(AWAITED_ACTION);
  private readonly location = inject(Location);

  /**
   * Since the method is async, whatever goes wrong in a branch, even a plain throw, reaches the
   * caller as a rejected promise. The promise settles when the work of the branch has ended.
   */
  async handle(action: StaffAction): Promise<void> {
    switch (action.type) {
      case 'OPEN':
        return this.participants.gotoDetail(action.orgProfileId);
      case 'CHAT':
        // Marked before the person is read, because that may take a while and the signal is how
        // others learn which press is pending.
        this.awaited.set(action);
        // The mark goes in finally, so it is also cleared if the reading fails or the user has
        // left the screen.
        return this.chatIfOpen(action.orgProfileId.profileId).finally(() => this.awaited.set(undefined));
      // The notes are the chat with oneself.
      case 'NOTES':
        // No check whether the person is open to chats: the profile id is expected to be the
        // user's own, which chat() turns into the notes.
        return this.chat(action.orgProfileId.profileId);
      case 'WRITE':
        return this.chat(action.profileId);
      case 'CALL':
        return this.directCall(action.profileId);
      case 'MEET_ON_PREMISE':
        return this.meetOnPremise(action.orgProfileId);
      case 'MEET_ONLINE':
        return this.meetOnline(action.orgProfileId);
      case 'EDIT_PROFILE':
        return this.editProfile(action.orgProfileId.orgId);
      case 'CHECK_IN': {
        const { orgEventId, orgProfileId, fullName } = action;
        await this.checkIns.checkIn({ orgEventId, profileId: orgProfileId.profileId }, fullName);
        return;
      }
      case 'REGISTER_ANON':
        return this.registration.handleRegistrationOption(action.orgAnonConfigId);
      case 'VIP_SPOT_APPLY':
      case 'LEAD_LIST':
        // These two belong to the shared action type but have no meaning for a person in a list,
        // so arriving here is an error of the caller.
        throw new Error('only the page of an exhibitor offers this');
    }
  }

  /** Lists of people do not know who is open to chats, so they offer one with everybody. */
  private async chatIfOpen(profileId: string): Promise<void> {
    // Noted before the wait, to be compared after it. Taken later, it would already be the new
    // page, and a chat would pop up where nobody asked for it.
    const screen = this.location.path();
    const person = await completeOrLatest(this.people.fullProfileByProfileId(profileId, true), Boolean);
    if (this.location.path() !== screen) return; // the user has gone elsewhere meanwhile
    if (isOpenToChat(person)) return this.chat(profileId);
    // Without a person the name is empty, so the text must make sense without one.
    const { heading, text } = closedChatText(person?.fullName ?? '');
    this.dialogs.open({ title: heading, text, submitButton: { label: $localize`:@@ok:OK` } });
  }

  /** Opens the chat between the user and another person, by their profile id; with the user's own, the notes. */
  async chat(profileId: string): Promise<void> {
    // The profile id identifies the user towards others, the account id is needed for the notes,
    // hence both are required.
    const [own, accountId] = [this.login.profileId(), this.login.accountId()];
    if (!own || !accountId) throw new Error('must be logged in to chat');
    // The notes are a pair made of the same account twice; with anybody else the pair is made of
    // the two profile ids.
    await this.windows.open(profileId === own ? ChatId.fromPairId(accountId, accountId) : ChatId.fromProfileId(own, profileId), false);
  }

  async directCall(profileId: string): Promise<void> {
    // Calls use the same kind of id as a chat with another person, so there is no case for the
    // user's own profile and no need of the account id.
    const own = this.login.profileId();
    if (!own) throw new Error('not logged in');
    await this.calls.start(ChatId.fromProfileId(own, profileId));
  }

  /** Looks for a time at which both can meet on site. */
  meetOnPremise(orgProfileId: OrgProfileId): Promise<void> {
    return this.meetings.gotoPairFinderCreate(orgProfileId, EventType.SPOT);
  }

  /** Looks for a time at which both can meet online. */
  meetOnline(orgProfileId: OrgProfileId): Promise<void> {
    return this.meetings.gotoPairFinderCreate(orgProfileId, EventType.PHONE_SPOT);
  }

  /** Opens the event's questions about the user. */
  editProfile(orgId: string): Promise<void> {
    return this.onboarding.gotoEditProfile(orgId);
  }
}
