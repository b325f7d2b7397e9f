/*
 * Combines the search, the organization, the user's own profile and the favourites into one view,
 * and takes every event of the page in `handle`. Events that change the search go to `search` or
 * `controls`, whose streams then produce the next view; the others open a page, store a favourite
 * or start a download. The query lives in the search, not here, so nothing has to be kept in step
 * by hand. Hints, people and cards are derived streams that the view joins at the end.
 */
import { inject, Injectable } from '@angular/core';
import { DEPLOYMENT } from '@core/config/deployment';
import { SpreadsheetFormat } from '@core/files/org-export.api';
import type { OrgAnonConfigId, OrgProfileId } from '@core/ids/org-ids';
import { LocaleService } from '@core/locale/locale.service';
import type { FlagSet } from '@core/values/flag-set';
import { searchWords } from '@core/values/search-text';
import { UserAction } from '@core/view-model/user-action';
import { HistoryService } from '@navigation/history/history.service';
import { AvailableOrgMenuService } from '@navigation/menu/available-org-menu.service';
import { directoryHeader } from '@navigation/mobile/directory-header';
import type { MobileHeader } from '@navigation/mobile/show-mobile-header';
import { injectScreen } from '@navigation/screens/inject-screen';
import { OnboardLibRouteService } from '@navigation/onboarding/onboard-lib-route.service';
import { ParticipantLibRouteService, ParticipantListFilter, participantScreens } from '@navigation/screens/participant-lib-route.service';
import { OrgAnonRegistrationService } from '@navigation/signin/org-anon-registration.service';
import { SubmenuState } from '@navigation/states/route-enums';
import { FavoriteService } from '@repositories/favorite/favorite.service';
import { KeywordTarget } from '@repositories/organization/onboard-form';
import { OrgProfileService } from '@repositories/org-profile/org-profile.service';
import { DirectoryControls, type DirectoryEvent } from '@ui-kit/directory/directory-controls';
import { type DirectoryResults, directoryResults } from '@ui-kit/directory/directory-results';
import { ErrorNotificationService } from '@ui-kit/error-notification/error-notification.service';
import { OrgCsvFileDownloadService } from '@ui-kit/file-transfer/org-csv-file-download.service';
import { combineLatest, map, type Observable, startWith } from 'rxjs';
import { type OfferedList, offeredLists } from '../data/offered-lists';
import { type FoundPerson, isNarrowed, type ParticipantQuery, ParticipantSearchService } from '../data/participant-search.service';
import { allHints, fittingHints, type SearchHint, soughtKeywords } from '../data/search-hints';
import { type KeywordTag, keywordTags } from '../shared/matching/keyword-tag';
import { KeywordMatchSplitter } from '../shared/matching/profile-interest-matcher';

export interface ParticipantListView {
  readonly title: string;
  /** The event does not offer it, or no longer. */
  readonly isOff: boolean;
  /**
   * Read by the phone's page. When the list is off, it has nothing but the title and the way back.
   */
  readonly header: MobileHeader<ParticipantListEvent>;
  readonly lists: readonly OfferedList[];
  /**
   * Its filter has a value even while onlyFavorites is set, so look at onlyFavorites first when
   * asking which list shows.
   */
  readonly query: ParticipantQuery;
  /** What else the user can search for, given the text so far. */
  readonly hints: readonly SearchHint[];
  /** The event asks people what they offer, or what they seek. Without that, nobody matches. */
  readonly hasKeywords: boolean;
  /** The user has said neither what they offer nor what they seek, so nobody matches them. */
  readonly hasSaidNothing: boolean;
  /** A phone's search field. */
  readonly isSearchShown: boolean;
  /** For organisers. */
  readonly download?: { readonly inProgress: boolean };
  /**
   * Its `empty` tells why there is nobody, from which the list chooses its text.
   */
  readonly people: DirectoryResults<FoundPerson>;
  /** A visitor without an account has to register to see the list. */
  readonly registration?: OrgAnonConfigId;
  readonly cards: CardContext;
}

/** What the cards show of everybody. */
export interface CardContext {
  /** What the user searches for. */
  readonly words: readonly string[];
  /** Undefined until they are known. */
  readonly favorites?: FlagSet;
  /** The keywords of a person that the user searches for, then those that fit the user. */
  readonly keywordsOf: (person: FoundPerson) => readonly KeywordTag[];
}

/**
 * Part of the list's events as well, so an event of a card can be passed up as it is.
 */
export type ParticipantCardEvent =
  | { readonly type: 'PARTICIPANT_CLICK'; readonly orgProfileId: OrgProfileId }
  | { readonly type: 'FAVORITE_CHANGE'; readonly orgProfileId: OrgProfileId; readonly isFavorite: boolean };

/**
 * DIRECTORY wraps what the directory controls handle themselves; the other types are specific to
 * people.
 */
export type ParticipantListEvent =
  | ParticipantCardEvent
  | { readonly type: 'DIRECTORY'; readonly action: DirectoryEvent<ParticipantQuery> }
  | { readonly type: 'REGISTER'; readonly orgAnonConfigId: OrgAnonConfigId }
  | { readonly type: 'ADD_HINT' | 'REMOVE_HINT'; readonly hint: SearchHint }
  | { readonly type: 'DOWNLOAD' | 'EDIT_PROFILE' };

/** The address that the app calls "favorites" shows the best matches. */
const filterOf = new Map<SubmenuState, ParticipantListFilter>([
  [SubmenuState.PARTICIPANT_LIST_FAVORITES, ParticipantListFilter.BEST_MATCHES],
  [SubmenuState.PARTICIPANT_LIST_SPEAKERS, ParticipantListFilter.SPEAKERS_MODERATORS],
]);

/** The lists of an event's people, for desktops and phones alike. */
@Injectable()
export class ParticipantListViewModel {
  private readonly screen = injectScreen(participantScreens.all);
  private readonly orgId = this.screen.params.orgId;
  /**
   * An address without an entry in the map opens with everybody, while PARTICIPANT_LIST_SPEAKERS,
   * for example, opens with SPEAKERS_MODERATORS. Fields are initialised from top to bottom, so
   * this has to stay above the controls and streams that use it, and below the screen and the
   * orgId that it needs.
   */
  private readonly search = inject(ParticipantSearchService)
    .of(this.orgId)
    .open(filterOf.get(this.screen.submenuState) ?? ParticipantListFilter.ALL, inject(HistoryService).hasReturned);
  private readonly controls = new DirectoryControls(this.search);
  private readonly menu = inject(AvailableOrgMenuService);
  private readonly routes = inject(ParticipantLibRouteService);
  private readonly registration = inject(OrgAnonRegistrationService);
  private readonly onboarding = inject(OnboardLibRouteService);
  private readonly favorites = inject(FavoriteService);
  private readonly errors = inject(ErrorNotificationService);
  private readonly exports = inject(OrgCsvFileDownloadService);
  private readonly deployment = inject(DEPLOYMENT);
  private readonly locale = inject(LocaleService).acceptLanguage();
  private readonly own = inject(OrgProfileService).ownProfileModel(this.orgId, true);
  /**
   * Runs the download and reports its progress, which reaches the view as `download`.
   */
  private readonly downloading = new UserAction();

  /**
   * The full set of hints is built once for each organization that is emitted; a change of the
   * query merely selects from it again. Nothing is emitted before both are known.
   */
  private readonly hints = combineLatest([this.search.organization.pipe(map((it) => allHints(it, this.locale))), this.search.query]).pipe(
    map(([hints, query]) => fittingHints(hints, query)),
  );

  private readonly people = directoryResults(this.search.searchResults, this.search, isNarrowed);

  /**
   * The own profile starts as undefined so that the cards need not wait for it. The tags are
   * computed again when it arrives.
   */
  private readonly cards: Observable<CardContext> = combineLatest([
    this.search.organization,
    this.own.pipe(startWith(undefined)),
    this.favorites.profiles(this.orgId),
    this.search.query,
  ]).pipe(
    map(([organization, own, [favorites, status], query]) => {
      const isSought = soughtKeywords(query, organization.keywordLabels);
      // A profile that is not normal is treated like a missing one.
      const splitter = new KeywordMatchSplitter(own?.isNormal() ? own : undefined, organization, this.deployment);
      // In the states INITIAL and ERROR the favourites are left undefined instead of empty, so a
      // star is not drawn as unset when nobody knows whether it is set.
      return {
        words: searchWords(query.text),
        favorites: status === 'INITIAL' || status === 'ERROR' ? undefined : favorites,
        keywordsOf: ({ profile: { keywords, seeking } }) => {
          const [offered] = splitter.split(keywords, KeywordTarget.SKILLS);
          const [wanted] = splitter.split(seeking, KeywordTarget.SEEKING);
          const found = [...keywords, ...seeking].filter((it) => isSought.has(it));
          // A set keeps the first place of a value, so sought keywords lead and none occurs twice.
          // With keywords [a, b], seeking [b, c], a search for c, and a splitter that returns [b]
          // and [c], found is [c], the joined list [c, b, c] and the result [c, b].
          return keywordTags([], [...new Set([...found, ...offered, ...wanted])], undefined, organization);
        },
      };
    }),
  );

  /**
   * Waits until each input has emitted, which the own profile does at once thanks to startWith.
   * The query also feeds hints, people and cards, so one change of it may build several views in a
   * row, the first of them with parts that belong to the query before.
   */
  readonly view: Observable<ParticipantListView> = combineLatest([
    this.search.organization,
    this.search.lists,
    this.search.query,
    this.hints,
    this.people,
    this.cards,
    this.own.pipe(startWith(undefined)),
    this.controls.state,
    this.downloading.state,
  ]).pipe(
    map(([organization, lists, query, hints, people, cards, own, { isSearchShown }, download]) => {
      const title = this.menu.participantsLabel(organization);
      // Decided only for a normal organization: for another one, an empty set of lists is no proof
      // that the event lacks them.
      const isOff = organization.isNormal() && !offeredLists(organization, false).length;
      // Undefined hides a part: the download for those who are not admins, the registration while
      // favourites show or when the list of the current filter asks for none. `hasSaidNothing`
      // stays false until the own profile is there, so nobody is told too early to fill it in.
      return {
        title,
        isOff,
        header: isOff ? { title, showGoBackButton: true } : directoryHeader(title, { ...query, isSearchShown }),
        lists,
        query,
        hints,
        hasKeywords: organization.onboardForm.forms.some((form) => 'keywords' in form),
        hasSaidNothing: !!own?.isNormal() && !own.keywords.length && !own.seeking.length,
        isSearchShown,
        download: organization.iAmAdmin ? download : undefined,
        people,
        registration: query.onlyFavorites ? undefined : lists.find((it) => it.filter === query.filter)?.registration,
        cards,
      };
    }),
  );

  readonly scrollPosition = this.search.scrollPosition();

  /**
   * Returns nothing; `void` drops what the services return. A change of a favourite is handed to
   * the error notifications.
   */
  handle(event: ParticipantListEvent): void {
    // Read at the time of the event, so the hints are the latest ones. Both hint events build a
    // new array: with the text "ann" and hints [a], adding b gives an empty text and [a, b], as
    // the hint takes the place of the typed words. Removing compares ids, not objects, and leaves
    // the text alone.
    const { hints } = this.search.current;
    switch (event.type) {
      case 'PARTICIPANT_CLICK':
        return void this.routes.gotoDetail(event.orgProfileId);
      case 'FAVORITE_CHANGE':
        return void this.errors.follow(this.favorites.updateProfile(event.orgProfileId, event.isFavorite));
      case 'REGISTER':
        return void this.registration.handleRegistrationOption(event.orgAnonConfigId);
      case 'EDIT_PROFILE':
        return void this.onboarding.gotoEditProfile(this.orgId);
      case 'ADD_HINT':
        return this.search.narrow({ text: '', hints: [...hints, event.hint] });
      case 'REMOVE_HINT':
        return this.search.narrow({ hints: hints.filter(({ id }) => id !== event.hint.id) });
      case 'DOWNLOAD':
        return this.downloading.run(() => this.exports.downloadOrgParticipantCsv(this.orgId, SpreadsheetFormat.CSV));
      case 'DIRECTORY':
        return this.controls.handle(event.action);
    }
  }
}
