import { inject, Injectable, Injector, runInInjectionContext } from '@angular/core';
import { OrgProfileId } from '@core/ids/org-ids';
import { LoginService } from '@core/session/login.service';
import { StatusArray } from '@core/store/status-array';
import { searchText, searchWords } from '@core/values/search-text';
import { isSameParams } from '@core/view-model/widget-params';
import { ParticipantListFilter } from '@navigation/screens/participant-lib-route.service';
import { BlockService } from '@repositories/block/block.service';
import { FavoriteService } from '@repositories/favorite/favorite.service';
import { OrgAccessPermissionsService } from '@repositories/org-access/org-access-permissions.service';
import { type OrgProfileProjection, OrgProfileService } from '@repositories/org-profile/org-profile.service';
import { byPersonSortKey } from '@repositories/org-profile/person';
import { type OrganizationModel, OrganizationService } from '@repositories/organization/organization.service';
import { OrgMatchService } from '@repositories/search/org-match.service';
import { OrgProfileSearchService } from '@repositories/search/org-profile-search.service';
import { type DirectoryQuery, DirectorySearch } from '@ui-kit/directory/directory-search';
import { FavoriteRecords } from '@ui-kit/directory/favorite-records';
import { combineLatest, defer, distinctUntilChanged, filter, map, type Observable, of, shareReplay, switchMap, throttleTime } from 'rxjs';
import { type OfferedList, offeredLists } from './offered-lists';
import { criteriaOf, type SearchHint } from './search-hints';

/** While the user types, the backend is asked at most once in this interval. */
const SEARCH_PAUSE_MS = 300;
/** Fills whole rows of two, three and four cards. */
const limit = 48;

export interface ParticipantQuery extends DirectoryQuery {
  readonly filter: ParticipantListFilter;
  /** Those that the user has picked. */
  readonly hints: readonly SearchHint[];
}

export function isNarrowed({ text, hints }: ParticipantQuery): boolean {
  return !!text.trim() || hints.length > 0;
}

export interface FoundPerson {
  readonly profile: OrgProfileProjection;
  /** How well the person fits the user, from 0 to 100. Only the best matches have it. */
  readonly score?: number;
}

/** What the user looks for among the people of an event, and who was found. */
@Injectable({ providedIn: 'root' })
export class ParticipantSearchService {
  private readonly injector = inject(Injector);
  private last?: ParticipantSearch;

  /** Returns the same object until another event is asked for, so that the list and a person's page share their results. */
  of(orgId: string): ParticipantSearch {
    if (this.last?.orgId !== orgId) this.last = runInInjectionContext(this.injector, () => new ParticipantSearch(orgId));
    return this.last;
  }
}

/** The search among the people of one event. */
export class ParticipantSearch extends DirectorySearch<ParticipantQuery, FoundPerson, OrgProfileId> {
  private readonly searches = inject(OrgProfileSearchService);
  private readonly matches = inject(OrgMatchService);
  private readonly profiles = inject(OrgProfileService);
  private readonly favorites = inject(FavoriteService);
  private readonly blocks = inject(BlockService);
  private readonly login = inject(LoginService);
  private readonly organizations = inject(OrganizationService);
  private readonly permissions = inject(OrgAccessPermissionsService);

  private tab?: ParticipantListFilter;

  readonly organization: Observable<OrganizationModel> = defer(() => this.organizations.organizationModel(this.orgId, true)).pipe(
    filter((it) => !!it),
  );
  /** The way in of a visitor without an account; false for everybody else. */
  private readonly visitor = defer(() => of(this.orgId)).pipe(this.permissions.orgAnonConfigOrFalse());

  readonly lists: Observable<readonly OfferedList[]> = combineLatest([this.organization, this.visitor]).pipe(
    map(([organization, visitor]) => offeredLists(organization, visitor)),
  );

  /** What is searched for. If the event does not offer the list that was asked for, its first one. */
  readonly query: Observable<ParticipantQuery> = combineLatest([this.state, this.lists]).pipe(
    map(([, lists]) => {
      const [first = this.current] = lists;
      return lists.some((it) => it.filter === this.current.filter) ? this.current : { ...this.current, filter: first.filter };
    }),
    distinctUntilChanged(isSameParams),
    shareReplay({ bufferSize: 1, refCount: true }),
  );

  /** Without people whom the user has blocked. */
  readonly searchResults: Observable<StatusArray<FoundPerson>> = combineLatest([
    combineLatest([this.query, this.visitor]).pipe(
      throttleTime(SEARCH_PAUSE_MS, undefined, { leading: true, trailing: true }),
      switchMap(([query, visitor]) => this.find(query, !!visitor)),
    ),
    defer(() => this.isBlocked()),
  ]).pipe(
    map(([found, isBlocked]) => found.filter(({ profile }) => !isBlocked(profile))),
    shareReplay({ bufferSize: 1, refCount: true }),
  );

  /** In the order of the list. */
  readonly participantProfileIds: Observable<readonly OrgProfileId[]> = this.searchResults.pipe(
    map(({ array }) => array.map(({ profile }) => profile.orgProfileId)),
  );

  constructor(readonly orgId: string) {
    super(emptyQuery(ParticipantListFilter.ALL));
  }

  /** Begins anew with the list of a tab. Whoever comes back to the tab finds the list and the search as they were. */
  open(tab: ParticipantListFilter, hasReturned = false): this {
    if (hasReturned && tab === this.tab) return this;
    this.tab = tab;
    this.restart(emptyQuery(tab));
    return this;
  }

  /** The user stays in the list. */
  override showAll(text = ''): void {
    this.narrow({ text, hints: noHints });
  }

  protected idOf({ profile }: FoundPerson): OrgProfileId {
    return profile.orgProfileId;
  }

  private find(query: ParticipantQuery, isVisitor: boolean): Observable<StatusArray<FoundPerson>> {
    const { orgId } = this;
    const { filter, onlyFavorites, text, hints } = query;
    this.source = undefined;
    if (onlyFavorites) return this.findFavorites();
    // Visitors see nobody but the speakers.
    if (isVisitor && filter !== ParticipantListFilter.SPEAKERS_MODERATORS) return of(new StatusArray<FoundPerson>([], 'COMPLETE'));
    if (filter === ParticipantListFilter.BEST_MATCHES) {
      const matches = this.matches.orgMatchList(orgId);
      this.source = matches;
      return combineLatest([matches.start({}), this.organization]).pipe(
        map(([found, { keywordLabels }]) => found.filter(({ profile }) => isFitting(profile, text, hints, keywordLabels))),
      );
    }

    const name = this.searchName(isNarrowed(query));
    if (filter === ParticipantListFilter.ALL && !isNarrowed(query)) {
      const participants = this.searches.participants(orgId);
      this.source = participants;
      return participants.start({ limit }).pipe(toPeople);
    }
    const people = this.searches.searchBuilder(orgId, `participant-search ${filter} ${name}`);
    this.source = people;
    return people
      .start({
        limit,
        onlyParticipants: filter === ParticipantListFilter.ALL,
        onlySpeakers: filter === ParticipantListFilter.SPEAKERS_MODERATORS,
        text: text.trim(),
        ...criteriaOf(hints),
      })
      .pipe(toPeople);
  }

  private findFavorites(): Observable<StatusArray<FoundPerson>> {
    const favorites = new FavoriteRecords<OrgProfileId, OrgProfileProjection>(
      this.favorites
        .profiles(this.orgId)
        .pipe(map(([keys, status]) => [keys.toArray().map((profileId) => OrgProfileId.make(this.orgId, profileId)), status] as const)),
      {
        read: (ids) => this.profiles.orgProfileProjectionArray(ids, true),
        reload: (unread) => {
          this.favorites.reload(this.orgId);
          this.profiles.reload(unread);
        },
      },
      byPersonSortKey,
    );
    this.source = favorites;
    return favorites.start().pipe(toPeople);
  }

  /** Waits until the list of blocks is known, so that nobody shows who then disappears. */
  private isBlocked(): Observable<(profile: OrgProfileProjection) => boolean> {
    if (!this.login.isLoggedIn()) return of(() => false);
    return this.blocks.listFirst.pipe(
      filter(({ model, status }) => !!model || status === 'ERROR'),
      map(({ model }) => ({ profileId, accountId }) => {
        return !!model && (model.profileIds.has(profileId) || (!!accountId && model.accountIds.has(accountId)));
      }),
    );
  }
}

/** The same object for the same profile, so that a further page leaves the cards alone that are there. */
const foundPeople = new WeakMap<OrgProfileProjection, FoundPerson>();

function foundPerson(profile: OrgProfileProjection): FoundPerson {
  const known = foundPeople.get(profile) ?? { profile };
  foundPeople.set(profile, known);
  return known;
}

const toPeople = map(({ array, status }: StatusArray<OrgProfileProjection>) => new StatusArray(array.map(foundPerson), status));

const noHints: readonly SearchHint[] = [];

function emptyQuery(filter: ParticipantListFilter): ParticipantQuery {
  return { filter, onlyFavorites: false, text: '', hints: noHints };
}

type Searchable = Pick<OrgProfileProjection, 'searchStr' | 'keywords' | 'seeking'>;

/** Searches the best matches, which are all here. Of the hints, only those of keywords are offered for them. */
export function isFitting(
  { searchStr, keywords, seeking }: Searchable,
  text: string,
  hints: readonly SearchHint[],
  keywordLabels: ReadonlyMap<string, string>,
): boolean {
  const wanted = criteriaOf(hints);
  const hasKeyword =
    (!wanted.seeking.length && !wanted.skills.length) ||
    keywords.some((it) => wanted.seeking.includes(it)) ||
    seeking.some((it) => wanted.skills.includes(it));
  const labels = [...keywords, ...seeking].map((it) => keywordLabels.get(it)).join(' ');
  return hasKeyword && searchWords(text).every((word) => searchStr.includes(word) || searchText(labels).includes(word));
}
