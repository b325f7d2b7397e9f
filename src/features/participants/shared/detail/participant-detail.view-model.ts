/*
 * Builds the detail view of one person as a stream and carries out the events that the view sends
 * back. The `cardId` in `params` decides the path: an `OrgProfileId` leads to the profile inside
 * an event, a plain string to the profile outside of events. Both paths combine several
 * repositories and pass the results to the `make…Detail` functions; without a usable profile an
 * `Absence` comes out instead. `handle` passes events on to other services and reads `params`
 * again where an event does not name the person.
 */
import { inject, Injectable } from '@angular/core';
import { OrgProfileId } from '@core/ids/org-ids';
import { ExternalLinkService } from '@core/links/external-link.service';
import { LocaleService } from '@core/locale/locale.service';
import { LoginService } from '@core/session/login.service';
import { type Absence, absenceOf } from '@core/store/absence';
import { ClockService } from '@core/time/clock.service';
import { countryName } from '@core/values/country';
import { WidgetParams } from '@core/view-model/widget-params';
import { ChatCallService } from '@features/chat/shared/actions/chat-call.service';
import { SpeakerRatingService } from '@features/programme/shared/rating/speaker-rating.service';
import { ParticipantLibRouteService } from '@navigation/screens/participant-lib-route.service';
import { VendorLibRouteService } from '@navigation/screens/vendor-lib-route.service';
import { OrgAnonRegistrationService } from '@navigation/signin/org-anon-registration.service';
import { type ContactModel, ContactService } from '@repositories/contact/contact.service';
import { FavoriteService } from '@repositories/favorite/favorite.service';
import { FullProfileService } from '@repositories/full-profile/full-profile.service';
import { OrgAccessPermissionsService } from '@repositories/org-access/org-access-permissions.service';
import { type OrgProfileModel, OrgProfileService } from '@repositories/org-profile/org-profile.service';
import { OrganizationService } from '@repositories/organization/organization.service';
import { ErrorNotificationService } from '@ui-kit/error-notification/error-notification.service';
import { combineLatest, map, type Observable, of, startWith, Subject, switchMap } from 'rxjs';
import { ParticipantCardInputService } from '../card/participant-card-input.service';
import { OrgProfileContactActionService } from '../org-profile-contact-action.service';
import { StaffOfVendorsService } from '../staff-of-vendors.service';
import {
  type DetailFormats,
  makeIndependentDetail,
  makeListedDetail,
  makeParticipantDetail,
  mediaView,
  type ParticipantDetailEvent,
  type ParticipantDetailView,
} from './participant-detail-view';
import { ParticipantMenuService } from './participant-menu.service';
import { SPEAKER_FORM } from './speaker-form';

@Injectable()
export class ParticipantDetailViewModel {
  private readonly profiles = inject(OrgProfileService);
  private readonly organizations = inject(OrganizationService);
  private readonly fullProfiles = inject(FullProfileService);
  private readonly inputs = inject(ParticipantCardInputService);
  private readonly favorites = inject(FavoriteService);
  private readonly calls = inject(ChatCallService);
  private readonly contacts = inject(ContactService);
  private readonly staff = inject(StaffOfVendorsService);
  private readonly ratings = inject(SpeakerRatingService);
  private readonly contactActions = inject(OrgProfileContactActionService);
  private readonly menus = inject(ParticipantMenuService);
  private readonly participants = inject(ParticipantLibRouteService);
  private readonly vendors = inject(VendorLibRouteService);
  private readonly speakerForm = inject(SPEAKER_FORM);
  private readonly access = inject(OrgAccessPermissionsService);
  private readonly registration = inject(OrgAnonRegistrationService);
  private readonly errors = inject(ErrorNotificationService);
  /**
   * Read once when the view model is created, like `locale` below. The streams branch on this
   * value, so a login during its lifetime does not change them.
   */
  private readonly isLoggedIn = inject(LoginService).isLoggedIn();
  private readonly locale = inject(LocaleService).acceptLanguage();
  private readonly formats: DetailFormats;
  /**
   * Fed by the callback given to the menu in `handle`, and exposed to the outside as the plain
   * observable `blocked`.
   */
  private readonly blocks = new Subject<void>();

  readonly params = new WidgetParams<{ readonly cardId: OrgProfileId | string | undefined }>();
  /**
   * A new `cardId` makes `switchMap` drop the streams of the previous person, so late answers for
   * that person cannot overwrite the new view.
   */
  readonly view: Observable<ParticipantDetailView | Absence> = this.params.select('cardId').pipe(
    switchMap((cardId) => {
      if (!cardId) return of('LOADING' as const);
      return typeof cardId === 'string' ? this.outsideOfEvents(cardId) : this.inEvent(cardId);
    }),
  );
  /** For a visitor without an account, who sees few people before they have one. */
  readonly canRegister: Observable<boolean> = this.params
    .select('cardId')
    .pipe(switchMap((cardId) => (cardId instanceof OrgProfileId ? this.access.canRegister(cardId.orgId) : of(false))));
  /** Emits when the user has blocked the person. */
  readonly blocked: Observable<void> = this.blocks;

  constructor() {
    // `inject` works only in an injection context such as this constructor. The functions in
    // `formats` run later, so they close over the two objects fetched here.
    const [clock, links] = [inject(ClockService).here, inject(ExternalLinkService)];
    this.formats = {
      day: (day) => clock.day(day),
      country: (country) => countryName(country, this.locale),
      link: (link) => links.addressOf(link),
    };
  }

  /**
   * Results of the called actions are discarded with `void`; callers learn of effects through the
   * streams, such as `view` and `blocked`.
   */
  handle(event: ParticipantDetailEvent): void {
    switch (event.type) {
      case 'CONTACT':
        return void this.contactActions.handle(event.action);
      case 'MARK_FAVORITE':
        // The update is handed to `errors.follow` rather than being dropped like the other
        // results.
        return void this.errors.follow(this.favorites.updateProfile(event.orgProfileId, event.isFavorite));
      case 'OPEN_MENU':
        return this.menus.open(event.button as HTMLElement, event.person, () => this.blocks.next());
      case 'RATE':
        return this.ratings.handle(event.action);
      case 'VENDOR_CLICK':
        return void this.vendors.gotoDetail(event.orgVendorId, event.vendorRole);
      case 'EDIT_SPEAKER':
        return void this.speakerForm(event.orgProfileId);
      case 'OPEN_IN_EVENT':
        return void this.participants.gotoDetail(event.orgProfileId);
      case 'RETRY':
        return this.retry();
      case 'REGISTER':
        return void this.registration.askForAccount();
      case 'OPEN_LIST': {
        // The event carries no id, so the event to list is taken from the current card. For a
        // person outside of events there is no `orgId`, and nothing happens.
        const { cardId } = this.params.value;
        return void (cardId instanceof OrgProfileId && this.participants.gotoListDefault(cardId.orgId));
      }
    }
  }

  /**
   * Reloads from the same repository that `view` reads for this kind of id: `profiles` within an
   * event, `fullProfiles` for a string. Without an id there is nothing to reload.
   */
  private retry(): void {
    const { cardId } = this.params.value;
    if (cardId instanceof OrgProfileId) this.profiles.reload([cardId]);
    else if (cardId) this.fullProfiles.reload([cardId]);
  }

  private inEvent(orgProfileId: OrgProfileId): Observable<ParticipantDetailView | Absence> {
    // The choice is made anew at each emission. A person can therefore start with the listed view
    // and change to the full one as soon as a normal profile arrives, or fall back if it stops
    // being normal.
    return this.profiles
      .orgProfileModel(orgProfileId, true)
      .pipe(switchMap((profile) => (profile?.isNormal() ? this.participant(profile) : this.listed(orgProfileId, absenceOf(profile)))));
  }

  /** As long as there is no whole profile. */
  private listed(orgProfileId: OrgProfileId, absence: Absence): Observable<ParticipantDetailView | Absence> {
    // `combineLatest` emits only after each source has done so. Logged-out users get
    // `of(undefined)` as favourite state, which keeps the view from waiting for it. The `absence`
    // goes along with the listed data, and is the whole result if the projection is not normal
    // either.
    const { isLoggedIn } = this;
    return combineLatest([
      this.profiles.orgProfileProjection(orgProfileId, false),
      this.organizations.organizationModel(orgProfileId.orgId, true),
      isLoggedIn ? this.favorites.isFavoriteProfile(orgProfileId) : of(undefined),
    ]).pipe(
      map(([profile, organization, isFavorite]) =>
        profile?.isNormal() ? makeListedDetail(profile, { organization, isFavorite, isLoggedIn }, absence) : absence,
      ),
    );
  }

  /**
   * Expects a profile that passed `isNormal()` in `inEvent`. Ratings start with `undefined`, so
   * the view appears without a rating first and is rebuilt when `ratingOf` arrives. Logged-out
   * users get an empty object for media, without a request for the full profile. `rest` holds
   * `media` and `contact`; keys written after the spreads win over equal ones from `input`.
   */
  private participant(profile: OrgProfileModel): Observable<ParticipantDetailView> {
    const { orgProfileId, accountId } = profile;
    const { orgId, profileId } = orgProfileId;
    return combineLatest({
      input: this.inputs.inputFor(orgProfileId),
      media: this.isLoggedIn ? this.fullProfiles.fullProfileByProfileId(profileId, true).pipe(map(mediaView)) : of({}),
      contact: this.contact(accountId),
      vendors: this.staff.staffOfVendors(orgProfileId),
      ratingOf: this.ratings.ratings(orgId).pipe(startWith(undefined)),
    }).pipe(
      map(({ input, vendors, ratingOf, ...rest }) =>
        makeParticipantDetail(
          { ...input, ...rest, profile, vendors: vendors.array, rating: ratingOf?.(profile), isLoggedIn: this.isLoggedIn },
          this.formats,
        ),
      ),
    );
  }

  private outsideOfEvents(profileId: string): Observable<ParticipantDetailView | Absence> {
    return this.fullProfiles.fullProfileByProfileId(profileId, true).pipe(
      switchMap((profile) => {
        // Contact and call state are looked up only for a normal profile; otherwise the reason for
        // its absence is the result.
        if (!profile?.isNormal()) return of(absenceOf(profile));
        const { isLoggedIn, locale, formats } = this;
        return combineLatest([this.contact(profile.contactAccountId), this.calls.statusOfPerson(profileId)]).pipe(
          map(([contact, call]) => makeIndependentDetail(profile, { contact, isLoggedIn, locale, call }, formats)),
        );
      }),
    );
  }

  /**
   * Gives `undefined` at once when nobody is logged in or the person has no account id, since the
   * `combineLatest` calls above would otherwise wait for a contact that does not come.
   */
  private contact(accountId: string | undefined): Observable<ContactModel | undefined> {
    return this.isLoggedIn && accountId ? this.contacts.contactModel(accountId, true) : of(undefined);
  }
}
