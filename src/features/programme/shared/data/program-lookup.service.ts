import { inject, Injectable } from '@angular/core';
import type { OrgVendorId } from '@core/ids/org-ids';
import { combinedStatus, type ListStatus, StatusArray } from '@core/store/status-array';
import { searchText } from '@core/values/search-text';
import type { OrgProfileProjection } from '@repositories/org-profile/org-profile.service';
import { OrgProfileSearchService } from '@repositories/search/org-profile-search.service';
import { VendorSearchService } from '@repositories/search/vendor-search.service';
import {
  combineLatest,
  debounceTime,
  distinctUntilChanged,
  filter,
  map,
  type Observable,
  of,
  startWith,
  switchMap,
  takeWhile,
  throttleTime,
} from 'rxjs';

const MIN_LENGTH = 3;
const PAUSE_MS = 500;
/** Longer than the search field takes from one text to the next, so that the words are not looked up with each letter. */
const REST_MS = 800;
const MAX_VENDORS = 5;
/** So many words of a query are looked up by themselves. Further ones, as of a pasted title, have to stand in the session's texts. */
const MAX_WORDS = 4;

/** A word of a query, with the people and exhibitors that the backend found for it. */
export interface ProgramSearchWord {
  readonly text: string;
  readonly speakerIds: ReadonlySet<string>;
  readonly orgVendorIds: ReadonlySet<OrgVendorId>;
}

export interface ProgramSearch {
  readonly words: readonly ProgramSearchWord[];
  /** PARTIAL until the backend has answered this query, ERROR if one of the look-ups has failed. */
  readonly status: ListStatus;
}

interface Answer {
  readonly text: string;
  readonly speakerIds: readonly string[];
  readonly orgVendorIds: readonly OrgVendorId[];
  readonly status: ListStatus;
}

const noAnswer: Answer = { text: '', speakerIds: [], orgVendorIds: [], status: 'COMPLETE' };

/** Looks up the people and exhibitors that match a query or one of its words, so that their sessions are found as well. */
@Injectable({ providedIn: 'root' })
export class ProgramLookupService {
  private readonly profiles = inject(OrgProfileSearchService);
  private readonly vendors = inject(VendorSearchService);

  /** Emits at once for each query, and again when the backend has responded. */
  search(orgId: string, queries: Observable<string>): Observable<ProgramSearch> {
    const trimmed = queries.pipe(map((query) => query.trim()));
    const whole = trimmed.pipe(
      filter((query) => query.length >= MIN_LENGTH),
      throttleTime(PAUSE_MS, undefined, { leading: true, trailing: true }),
    );
    const words = trimmed.pipe(debounceTime(REST_MS), map(separateWords));
    const wordAt = (place: number) => words.pipe(map((them) => them[place] ?? ''));
    const answers = [whole, ...Array.from({ length: MAX_WORDS }, (_, place) => wordAt(place))].map((texts, place) =>
      texts.pipe(
        startWith(''),
        distinctUntilChanged(),
        switchMap((text) => (text ? this.lookUp(orgId, text, place) : of(noAnswer))),
      ),
    );
    return combineLatest([trimmed, combineLatest(answers)]).pipe(map(([query, answers]) => programSearch(query, answers)));
  }

  private lookUp(orgId: string, text: string, place: number): Observable<Answer> {
    return combineLatest([
      this.people(orgId, text, place),
      this.vendors.searchBuilder(orgId, `program-search ${place}`).start({ text, limit: MAX_VENDORS }),
    ]).pipe(
      filter(([, vendors]) => !vendors.isStatusInitial),
      map(([people, vendors]): Answer => ({
        text,
        speakerIds: people.array.map((it) => it.getId().profileId),
        orgVendorIds: vendors.array.map(({ vendor }) => vendor.orgVendorId),
        status: vendors.status === 'ERROR' ? 'ERROR' : people.status,
      })),
      // A search that has failed is read again when the connection is back.
      takeWhile(({ status }) => status !== 'COMPLETE', true),
    );
  }

  /** If more people match than the backend sends at once, the speakers among them are looked up too: hosts of a session need not be any. */
  private people(orgId: string, text: string, place: number): Observable<StatusArray<OrgProfileProjection>> {
    const find = (onlySpeakers: boolean) =>
      this.profiles
        .searchBuilder(orgId, `session-${onlySpeakers ? 'speakers' : 'people'}-search ${place}`)
        .start({ text, onlySpeakers })
        .pipe(filter((found) => !found.isStatusInitial));
    return find(false).pipe(
      switchMap((people) =>
        people.status === 'PARTIAL'
          ? find(true).pipe(
              map(({ array, status }) => new StatusArray([...people.array, ...array], status === 'ERROR' ? status : 'COMPLETE')),
              startWith(people),
            )
          : of(people),
      ),
    );
  }
}

/** Those that are looked up by themselves: a session may have one in its title, and another in the name of a speaker. */
function separateWords(query: string): readonly string[] {
  const words = query.split(/\s+/);
  return words.length > 1 ? words.filter((word) => word.length >= MIN_LENGTH).slice(0, MAX_WORDS) : [];
}

function programSearch(query: string, answers: readonly Answer[]): ProgramSearch {
  const words = query.split(/\s+/).filter(Boolean);
  if (query.length < MIN_LENGTH) return { words: words.map((word) => searchWord(word, [])), status: 'COMPLETE' };
  // Keeps the previous results while the user continues typing a name, so that its sessions stay in the list.
  const isRelated = (text: string, answer: Answer) => !!answer.text && (text.startsWith(answer.text) || answer.text.startsWith(text));
  const [whole] = answers;
  const found = (word: string) => answers.filter((it) => isRelated(word, it) || (it === whole && isRelated(query, it)));
  const statuses = [query, ...separateWords(query)].map((text) => answers.find((it) => it.text === text)?.status ?? 'PARTIAL');
  return { words: words.map((word) => searchWord(word, found(word))), status: statuses.reduce(combinedStatus) };
}

function searchWord(word: string, answers: readonly Answer[]): ProgramSearchWord {
  return {
    text: searchText(word),
    speakerIds: new Set(answers.flatMap(({ speakerIds }) => speakerIds)),
    orgVendorIds: new Set(answers.flatMap(({ orgVendorIds }) => orgVendorIds)),
  };
}
