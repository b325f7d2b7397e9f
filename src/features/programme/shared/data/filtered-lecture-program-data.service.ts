import { inject, Injectable, Injector, runInInjectionContext } from '@angular/core';
import { combinedStatus, StatusArray } from '@core/store/status-array';
import { Day } from '@core/time/day.api';
import { type DayPart, partsAhead } from '@core/time/day-parts';
import { FavoriteService } from '@repositories/favorite/favorite.service';
import { EventLectureService } from '@repositories/lecture/lecture.service';
import { distinctDays } from '@repositories/organization/event-days';
import {
  LectureProgramDataService,
  type ProgramData,
  type ProgramItem,
  sessionParts,
  sessionPartsOn,
} from '@repositories/program/lecture-program-data.service';
import { VisibleLectureListService } from '@repositories/program/visible-lecture-list.service';
import { BehaviorSubject, combineLatest, distinctUntilChanged, map, type Observable, of, shareReplay, switchMap } from 'rxjs';
import { LectureSearchScorer } from './lecture-search-scorer';
import { programFilterPredicate } from './program-filter-predicate';
import { type FilterDay, meantDay, ProgramFilterFacade, type ProgramFilters } from './program-filter.facade';
import { ProgramLookupService } from './program-lookup.service';

export interface ProgramDays {
  /** The days under which sessions are listed, in the programme's time zone. */
  readonly days: readonly Day[];
  /** Those of them under which the upcoming sessions are listed. */
  readonly daysAhead: readonly Day[];
}

@Injectable({ providedIn: 'root' })
export class FilteredLectureProgramDataService {
  private readonly filters = inject(ProgramFilterFacade);
  private readonly injector = inject(Injector);
  private readonly programmes = new WeakMap<ProgramFilters, FilteredProgramme>();

  /** Returns the same object for the same event, so that its programme is computed only once. */
  of(orgId: string): FilteredProgramme {
    const filters = this.filters.of(orgId);
    const programme = this.programmes.get(filters) ?? runInInjectionContext(this.injector, () => new FilteredProgramme(filters));
    this.programmes.set(filters, programme);
    return programme;
  }
}

/** The programme of one event, with the user's filters. */
export class FilteredProgramme {
  private readonly lectures = inject(VisibleLectureListService);
  private readonly lectureStore = inject(EventLectureService);
  private readonly programs = inject(LectureProgramDataService);
  private readonly favorites = inject(FavoriteService);
  private readonly lookup = inject(ProgramLookupService);
  private readonly attempts = new BehaviorSubject<void>(undefined);

  readonly allProgramData: Observable<ProgramData> = this.shared((orgId) =>
    this.programs.programData(orgId, this.lectures.userList(orgId)),
  );
  readonly allDays: Observable<ProgramDays> = this.allProgramData.pipe(map(programDays), shareReplay({ bufferSize: 1, refCount: true }));

  /** Undefined until the user has chosen. */
  readonly filterDay: Observable<FilterDay | undefined> = this.shared(() =>
    combineLatest([this.filters.dayChoice, this.allProgramData]).pipe(
      map(([choice, data]) => meantDay(choice, data)),
      distinctUntilChanged(),
    ),
  );

  /** In the order of the programme. It counts as loading for as long as a search may still find more. */
  readonly filteredProgramData: Observable<ProgramData> = this.shared((orgId) =>
    combineLatest([
      this.allProgramData,
      this.filters.filterTagState,
      this.filters.dayChoice,
      this.filters.onlyFavorites.pipe(switchMap((isOn) => (isOn ? this.favorites.lectures(orgId) : of([undefined, 'COMPLETE'] as const)))),
      this.lookup.search(orgId, this.filters.searchQuery),
    ]).pipe(
      map(([data, ticked, choice, [favorites, favoritesStatus], search]) => {
        const day = meantDay(choice, data);
        const scorer = new LectureSearchScorer(search.words);
        const isTicked = programFilterPredicate(ticked);
        const isAdmitted = (item: ProgramItem) =>
          isTicked(item) &&
          (!(day instanceof Day) || sessionPartsOn(day, item, data).length > 0) &&
          (!favorites || favorites.contains(item.lecture.orgEventId.eventId)) &&
          scorer.matches(item);
        const status = [favoritesStatus, search.status].filter((it) => it !== 'COMPLETE').reduce(combinedStatus, data.program.status);
        return { ...data, program: new StatusArray(data.program.array.filter(isAdmitted), status) };
      }),
    ),
  );

  constructor(readonly filters: ProgramFilters) {}

  /** Retries whatever failed to load. */
  retry(): void {
    this.lectureStore.retryList(this.filters.orgId);
    this.attempts.next();
  }

  private shared<T>(select: (orgId: string) => Observable<T>): Observable<T> {
    return this.attempts.pipe(
      switchMap(() => select(this.filters.orgId)),
      shareReplay({ bufferSize: 1, refCount: true }),
    );
  }
}

export function programDays({ program, today, referenceDate }: ProgramData): ProgramDays {
  const parts = program.array.map((item) => ({ item, parts: sessionParts(item, today) }));
  const ahead = parts.flatMap(({ item, parts }) => (item.isInFuture ? partsAhead(parts, referenceDate) : []));
  const daysOf = (parts: readonly DayPart[]) => distinctDays(parts.map(({ day }) => day));
  return { days: daysOf(parts.flatMap(({ parts }) => parts)), daysAhead: daysOf(ahead) };
}
