import { DestroyRef, inject, Injectable, InjectionToken } from '@angular/core';
import type { OrgEventId } from '@core/ids/org-ids';
import type { Mutation } from '@core/store/entity-store';
import { searchWords } from '@core/values/search-text';
import { LectureAttendeeListService } from '@repositories/enrollment/lecture-attendee-list.service';
import type { OrgProfileProjection } from '@repositories/org-profile/org-profile.service';
import { OrgProfileSearchService } from '@repositories/search/org-profile-search.service';
import { ErrorNotificationService } from '@ui-kit/error-notification/error-notification.service';
import type { PersonBadge, PersonView } from '@ui-kit/people/person.component';
import {
  BehaviorSubject,
  combineLatest,
  debounceTime,
  lastValueFrom,
  map,
  type Observable,
  scan,
  startWith,
  Subject,
  switchMap,
} from 'rxjs';
import { attendanceBadge, type SessionAttendees, SessionAttendeesService } from '../session-attendees.service';

/** Whose attendees are chosen: those on site, or the virtual ones. */
export interface AttendeeChoice {
  readonly orgEventId: OrgEventId;
  readonly isLocal: boolean;
}

export const ATTENDEE_CHOICE = new InjectionToken<AttendeeChoice>('ATTENDEE_CHOICE');

export interface AttendeeSelectRow {
  readonly profileId: string;
  readonly person: PersonView;
  readonly badge?: PersonBadge;
  readonly isSelected: boolean;
  /** The user has changed it, and the backend does not know yet. */
  readonly isDirty: boolean;
}

export interface AttendeeSelectView {
  /** Nobody can be chosen until it is known who attends. */
  readonly rows: readonly AttendeeSelectRow[];
  readonly words: readonly string[];
  /** More rows are on their way, or will be when the user scrolls to the end. */
  readonly isLoading: boolean;
  readonly hasFailed: boolean;
  /** Absent while nothing is changed. */
  readonly change?: { readonly selected: number; readonly toAdd: number; readonly toRemove: number };
  readonly inProgress: boolean;
  readonly error?: string;
}

export type AttendeeSelectEvent =
  | { readonly type: 'SEARCH'; readonly text: string }
  | { readonly type: 'TOGGLE'; readonly row: AttendeeSelectRow }
  | { readonly type: 'LOAD_MORE' | 'RETRY' | 'APPLY' };

interface State {
  /** The rows as the user wants them, by profile. */
  readonly changes: ReadonlyMap<string, AttendeeSelectRow>;
  readonly inProgress: boolean;
  readonly error?: string;
}

const TYPING_PAUSE_MS = 250;
const loading: AttendeeSelectView = { rows: [], words: [], isLoading: true, hasFailed: false, inProgress: false };

@Injectable()
export class AttendeeSelectViewModel {
  private readonly choice = inject(ATTENDEE_CHOICE);
  private readonly lists = inject(LectureAttendeeListService);
  private readonly errors = inject(ErrorNotificationService);
  private readonly destroyRef = inject(DestroyRef);
  private readonly search = inject(OrgProfileSearchService).searchBuilder(this.choice.orgEventId.orgId, 'attendee-select');

  private readonly state = new BehaviorSubject<State>({ changes: new Map(), inProgress: false });
  private readonly typed = new Subject<string>();
  private readonly successes = new Subject<void>();

  /** With those who attended when the choice opened. They come first, and stay there whatever becomes of them. */
  private readonly attendees = inject(SessionAttendeesService)
    .attendees(this.choice.orgEventId)
    .pipe(
      scan<SessionAttendees, SessionAttendees & { readonly first?: readonly OrgProfileProjection[] }, undefined>((before, now) => {
        const chosen = now.people.filter((it) => it.isLocal(now.course) === this.choice.isLocal).map((it) => it.profile);
        return { ...now, first: before?.first ?? (now.hasFailed ? undefined : chosen) };
      }, undefined),
    );

  private readonly found = this.typed.pipe(
    debounceTime(TYPING_PAUSE_MS),
    startWith(''),
    switchMap((text) =>
      this.search.start({ text: text.trim(), onlyParticipants: true }).pipe(map((results) => ({ results, words: searchWords(text) }))),
    ),
  );

  readonly title = this.choice.isLocal
    ? $localize`:@@participant_lib.choose_onsite_participants:Choose On-site participants`
    : $localize`:@@participant_lib.choose_virtual_participants:Choose Virtual participants`;

  readonly view: Observable<AttendeeSelectView> = combineLatest([this.attendees, this.found, this.state]).pipe(
    map(([{ organization, course, list, first }, { results, words }, { changes, inProgress, error }]) => {
      if (!first) return { ...loading, isLoading: false, hasFailed: true };
      const attending = new Set(list.array.filter((it) => it.isLocal(course) === this.choice.isLocal).map((it) => it.profileId));
      const matching = first.filter(({ searchStr }) => words.every((word) => searchStr.includes(word)));
      const people = new Map([...matching, ...(results.isStatusInitial ? [] : results.array)].map((it) => [it.profileId, it]));
      const rows = [...people].map(([profileId, person]) => {
        const badge = attendanceBadge(person, organization.course);
        return changes.get(profileId) ?? { profileId, person, badge, isSelected: attending.has(profileId), isDirty: false };
      });
      const change = changes.size ? summarise(changes, attending) : undefined;
      return { rows, words, isLoading: results.isLoading, hasFailed: results.status === 'ERROR', change, inProgress, error };
    }),
    startWith(loading),
  );

  /** The backend has made all changes. */
  readonly applied: Observable<void> = this.successes;

  handle(event: AttendeeSelectEvent): void {
    switch (event.type) {
      case 'SEARCH':
        return this.typed.next(event.text);
      case 'TOGGLE':
        return this.toggle(event.row);
      case 'LOAD_MORE':
        return this.search.more();
      case 'RETRY':
        this.lists.reloadList(this.choice.orgEventId);
        return this.search.more();
      case 'APPLY':
        return void this.apply();
    }
  }

  private toggle(row: AttendeeSelectRow): void {
    if (this.state.value.inProgress) return;
    const changes = new Map(this.state.value.changes);
    if (!changes.delete(row.profileId)) changes.set(row.profileId, { ...row, isSelected: !row.isSelected, isDirty: true });
    this.state.next({ changes, inProgress: false });
  }

  /** What fails stays chosen, for another try. */
  private async apply(): Promise<void> {
    const { orgEventId, isLocal } = this.choice;
    const { changes, inProgress } = this.state.value;
    if (inProgress || !changes.size) return;
    this.state.next({ changes, inProgress: true });

    const failed = new Map(changes);
    const send = async ({ profileId, isSelected }: AttendeeSelectRow) => {
      const change = isSelected ? this.lists.add(orgEventId, profileId, isLocal) : this.lists.remove(orgEventId, profileId);
      if ((await lastValueFrom<Mutation>(change)).status === 'SUCCESS') failed.delete(profileId);
    };
    // Additions first, or a seat that becomes free goes to the waiting list.
    await Promise.all([...changes.values()].filter((it) => it.isSelected).map(send));
    await Promise.all([...changes.values()].filter((it) => !it.isSelected).map(send));
    this.lists.reloadList(orgEventId);
    if (!failed.size) return this.successes.next();

    const names = [...failed.values()].map((it) => it.person.fullName).join(', ');
    const error = $localize`:@@participant_lib.attendee_select.error:The change could not be saved for ${names}:NAMES:. Please try again.`;
    if (this.destroyRef.destroyed) return this.errors.showErrorPopup(error);
    this.state.next({ changes: failed, inProgress: false, error });
  }
}

function summarise(changes: State['changes'], attending: ReadonlySet<string>): AttendeeSelectView['change'] {
  const toAdd = [...changes.values()].filter((it) => it.isSelected).length;
  const unchanged = [...attending].filter((profileId) => !changes.has(profileId)).length;
  return { selected: unchanged + toAdd, toAdd, toRemove: changes.size - toAdd };
}
