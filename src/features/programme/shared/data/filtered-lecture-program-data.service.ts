import { inject, Injectable } from '@angular/core';
import { combinedStatus, StatusArray } from '@core/store/status-array';
import { Day } from '@core/time/day.api';
import { searchWords } from '@core/values/search-text';
import { FavoriteService } from '@repositories/favorite/favorite.service';
import { EventLectureService } from '@repositories/lecture/lecture.service';
import { LectureProgramDataService, ProgramData, ProgramItem } from '@repositories/program/lecture-program-data.service';
import { VisibleLectureListService } from '@repositories/program/visible-lecture-list.service';
import { BehaviorSubject, combineLatest, filter, map, Observable, of, shareReplay, switchMap, take } from 'rxjs';
import { LectureSearchScorer } from './lecture-search-scorer';
import { programFilterPredicate } from './program-filter-predicate';
import { ProgramFilterFacade } from './program-filter.facade';
import { ProgramLookupService } from './program-lookup.service';

export interface ProgramDays {
  /** Those on which a session begins, in the programme's time zone. */
  readonly days: readonly Day[];
  readonly hasSomeFuture: boolean;
}

/** The programme of the event that was last given to `ProgramFilterFacade.setOrgId`, computed once for all its screens. */
@Injectable({ providedIn: 'root' })
export class FilteredLectureProgramDataService {
  private readonly filters = inject(ProgramFilterFacade);
  private readonly lectures = inject(VisibleLectureListService);
  private readonly lectureStore = inject(EventLectureService);
  private readonly programs = inject(LectureProgramDataService);
  private readonly favorites = inject(FavoriteService);
  private readonly lookup = inject(ProgramLookupService);
  private readonly attempts = new BehaviorSubject<void>(undefined);

  readonly allProgramData: Observable<ProgramData> = this.ofOrg((orgId) => this.programs.programData(orgId, this.lectures.userList(orgId)));
  readonly allDays: Observable<ProgramDays> = this.allProgramData.pipe(map(programDays), shareReplay({ bufferSize: 1, refCount: true }));

  /** In the order of the programme. It counts as loading for as long as a search may still find more. */
  readonly filteredProgramData: Observable<ProgramData> = this.ofOrg((orgId) =>
    combineLatest([
      this.allProgramData.pipe(filter(({ org }) => org.orgId === orgId)),
      this.filters.filterTagState,
      this.filters.filterDay,
      this.filters.onlyFavorites.pipe(switchMap((isOn) => (isOn ? this.favorites.lectures(orgId) : of([undefined, 'COMPLETE'] as const)))),
      this.lookup.search(orgId, this.filters.searchQuery),
    ]).pipe(
      map(([data, ticked, day, [favorites, favoritesStatus], search]) => {
        const words = searchWords(search.query);
        const scorer = new LectureSearchScorer(words, search.speakerIds, search.orgVendorIds);
        const isTicked = programFilterPredicate(ticked);
        const isAdmitted = (item: ProgramItem) =>
          isTicked(item) &&
          (!(day instanceof Day) || day.contains(item.localized.start)) &&
          (!favorites || favorites.contains(item.lecture.orgEventId.eventId)) &&
          (!words.length || scorer.matches(item));
        const status = [favoritesStatus, search.isPending ? ('PARTIAL' as const) : ('COMPLETE' as const)]
          .filter((it) => it !== 'COMPLETE')
          .reduce(combinedStatus, data.program.status);
        return { ...data, program: new StatusArray(data.program.array.filter(isAdmitted), status) };
      }),
    ),
  );

  /** Asks again for whatever could not be loaded. */
  retry(): void {
    this.filters.orgId.pipe(take(1), filter(Boolean)).subscribe((orgId) => this.lectureStore.retryList(orgId));
    this.attempts.next();
  }

  private ofOrg<T>(select: (orgId: string) => Observable<T>): Observable<T> {
    return combineLatest([this.filters.orgId.pipe(filter((orgId) => orgId !== undefined)), this.attempts]).pipe(
      switchMap(([orgId]) => select(orgId)),
      shareReplay({ bufferSize: 1, refCount: true }),
    );
  }
}

function programDays({ program }: ProgramData): ProgramDays {
  const days: Day[] = [];
  for (const { localized } of program.array) if (!days.at(-1)?.contains(localized.start)) days.push(localized.startDay);
  return { days, hasSomeFuture: program.array.some((item) => item.isInFuture) };
}
