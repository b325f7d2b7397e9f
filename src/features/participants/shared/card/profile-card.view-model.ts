/*
 * Finds out which kind of card fits a person, loads it and carries out what the user does on it.
 * New params start the search: an `OrgProfileId` leads straight to a participant, while an account
 * or profile is first resolved to a card id. That id is an `OrgProfileId` for a participant, a
 * string for a plain profile, false for none and undefined while loading. Components provide this
 * class themselves and have to fill `params` before `view` has anything to load.
 */
import { inject, Injectable } from '@angular/core';
import { type OrgEventId, OrgProfileId } from '@core/ids/org-ids';
import { LocaleService } from '@core/locale/locale.service';
import { WidgetParams } from '@core/view-model/widget-params';
import { ChatCallService } from '@features/chat/shared/actions/chat-call.service';
import { InboxLibRouteService } from '@navigation/screens/inbox-lib-route.service';
import { ParticipantLibRouteService } from '@navigation/screens/participant-lib-route.service';
import { ContactService } from '@repositories/contact/contact.service';
import { FavoriteService } from '@repositories/favorite/favorite.service';
import { FullProfileService } from '@repositories/full-profile/full-profile.service';
import { OrgProfileService } from '@repositories/org-profile/org-profile.service';
import { ErrorNotificationService } from '@ui-kit/error-notification/error-notification.service';
import { combineLatest, map, type Observable, of, switchMap } from 'rxjs';
import { CardIdService } from '../card-id.service';
import { OrgProfileContactActionService } from '../org-profile-contact-action.service';
import type { ContactAction } from '../contact/contact-buttons';
import { ParticipantCardInputService } from './participant-card-input.service';
import { contactCard, listedCard, participantCard, plainCard, type ProfileCardView } from './profile-card-view';

/** Who the card is about. Somebody who is not named within an event is shown as a participant of the one that the user is in, if possible. */
export type ProfileCardPerson = OrgProfileId | { readonly accountId: string } | { readonly profileId: string };

export interface ProfileCardParams {
  readonly person: ProfileCardPerson;
  /** The session whose attendee this is: organisers can check the person in. */
  readonly orgEventId?: OrgEventId;
}

/**
 * The type of `cardId` decides where `SHOW_FULL` leads: a string opens the profile in the inbox,
 * an `OrgProfileId` the participant's detail screen.
 */
export type ProfileCardEvent =
  | { readonly type: 'MARK_FAVORITE'; readonly orgProfileId: OrgProfileId; readonly isFavorite: boolean }
  | { readonly type: 'SHOW_FULL'; readonly cardId: OrgProfileId | string }
  | { readonly type: 'CONTACT'; readonly action: ContactAction };

/** Undefined while it is loading, false if the person cannot be shown. */
export type LoadedProfileCard = ProfileCardView | false | undefined;

/** A person's card, or the frame of their profile on a phone. */
@Injectable()
export class ProfileCardViewModel {
  private readonly profiles = inject(OrgProfileService);
  private readonly inputs = inject(ParticipantCardInputService);
  private readonly favorites = inject(FavoriteService);
  private readonly fullProfiles = inject(FullProfileService);
  private readonly calls = inject(ChatCallService);
  private readonly contacts = inject(ContactService);
  private readonly cardIds = inject(CardIdService);
  private readonly contactActions = inject(OrgProfileContactActionService);
  private readonly participants = inject(ParticipantLibRouteService);
  private readonly inbox = inject(InboxLibRouteService);
  private readonly errors = inject(ErrorNotificationService);
  /**
   * Read once, so a plain card keeps the locale that was set when its view model was created.
   */
  private readonly locale = inject(LocaleService).acceptLanguage();

  /**
   * Must be declared before `view`, whose initializer already reads `changes`.
   */
  readonly params = new WidgetParams<ProfileCardParams>();
  /**
   * `switchMap` drops the loading of the former person when the params change, so a late answer
   * cannot replace the newer card.
   */
  readonly view: Observable<LoadedProfileCard> = this.params.changes.pipe(
    switchMap(({ person, orgEventId }) => {
      // This check has to come first, because an `OrgProfileId` has a `profileId` as well and
      // would pass for a plain profile below. `orgEventId` is used on this path alone, so people
      // named by account or profile get no check-in button.
      if (person instanceof OrgProfileId) return this.participant(person, orgEventId);
      const cardId = 'profileId' in person ? this.cardIds.ofProfile(person.profileId) : this.cardIds.ofAccount(person.accountId);
      return cardId.pipe(
        switchMap((cardId) => {
          if (cardId === undefined) return of(undefined);
          // An account without a card id may still be known as a contact; for a profile id there
          // is nothing else to try.
          if (cardId === false) return 'accountId' in person ? this.contact(person.accountId) : of(false as const);
          return typeof cardId === 'string' ? this.plain(cardId) : this.participant(cardId);
        }),
      );
    }),
  );

  handle(event: ProfileCardEvent): void {
    switch (event.type) {
      case 'MARK_FAVORITE':
        return void this.errors.follow(this.favorites.updateProfile(event.orgProfileId, event.isFavorite));
      case 'SHOW_FULL': {
        const { cardId } = event;
        return void (typeof cardId === 'string' ? this.inbox.gotoInboxInfoProfile(cardId) : this.participants.gotoDetail(cardId));
      }
      case 'CONTACT':
        return void this.contactActions.handle(event.action);
    }
  }

  /**
   * Shows the full card once the profile is normal, and until then the list entry if that one is
   * normal. `combineLatest` waits for a first value of all three sources, so even the list card
   * needs each of them to have emitted.
   */
  private participant(orgProfileId: OrgProfileId, checkInTo?: OrgEventId): Observable<LoadedProfileCard> {
    return combineLatest([
      this.profiles.orgProfileModel(orgProfileId, true),
      this.profiles.orgProfileProjection(orgProfileId, false),
      this.inputs.inputFor(orgProfileId),
    ]).pipe(
      map(([profile, listed, input]) => {
        if (profile?.isNormal()) return participantCard({ ...input, profile, checkInTo });
        // With no usable list entry, an undefined profile stays undefined, which means loading,
        // and a profile that is there but not normal becomes false.
        return listed?.isNormal() ? listedCard(listed, input) : profile && false;
      }),
    );
  }

  private plain(profileId: string): Observable<LoadedProfileCard> {
    // Undefined and false pass through `&&` unchanged, and a profile that is not normal turns into
    // false. The call status has to emit once before the card appears.
    return combineLatest([this.fullProfiles.fullProfileByProfileId(profileId, true), this.calls.statusOfPerson(profileId)]).pipe(
      map(([profile, call]) => profile && profile.isNormal() && plainCard(profile, this.locale, call)),
    );
  }

  /**
   * Reached when `ofAccount` answers false; loading and failure are told apart as in `plain`.
   */
  private contact(accountId: string): Observable<LoadedProfileCard> {
    return this.contacts.contactModel(accountId, true).pipe(map((contact) => contact && contact.isNormal() && contactCard(contact)));
  }
}
