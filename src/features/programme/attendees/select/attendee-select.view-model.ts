/*
 * Lets an organiser mark participants as attendees and saves the marks together. The list merges
 * the session's attendees with the results of a participant search, and laid over it are the
 * user's unsaved changes, the one part kept as state. Toggling edits just those changes; applying
 * sends each of them to the backend and keeps the ones that failed. The search belongs to the
 * current choice, so params must be set before the events that load, retry or apply.
 */
import { DestroyRef, inject, Injectable } from '@angular/core';
import type { Mutation } from '@core/store/mutation';
import { searchWords } from '@core/values/search-text';
import { type ActionState, UserAction } from '@core/view-model/user-action';
import { ViewState } from '@core/view-model/view-state';
import { WidgetParams } from '@core/view-model/widget-params';
import { attendanceBadge } from '@features/participants/shared/attendance-badge';
import { LectureAttendeeListService } from '@repositories/enrollment/lecture-attendee-list.service';
import type { OrgProfileProjection } from '@repositories/org-profile/org-profile.service';
import { byPersonSortKey } from '@repositories/org-profile/person';
import { OrgProfileSearchService } from '@repositories/search/org-profile-search.service';
import { ErrorNotificationService } from '@ui-kit/error-notification/error-notification.service';
import type { PersonBadge, PersonView } from '@ui-kit/people/person.component';
import { combineLatest, debounceTime, filter, lastValueFrom, map, type Observable, of, scan, startWith, Subject, switchMap } from 'rxjs';
import { type SessionAttendees, SessionAttendeesService } from '../session-attendees.service';
import type { AttendeeChoice } from './attendee-choice';

export interface AttendeeSelectRow {
  readonly profileId: string;
  readonly person: PersonView;
  readonly badge?: PersonBadge;
  readonly isSelected: boolean;
  /** The user has changed the row, and the change is not saved yet. */
  readonly isDirty: boolean;
}

/**
 * Extends the state of the save action, so that its progress and the list reach the template
 * together.
 */
export interface AttendeeSelectView extends ActionState {
  /** Nobody can be selected until the current attendees are loaded. */
  readonly rows: readonly AttendeeSelectRow[];
  readonly words: readonly string[];
  /** More rows are loading, or will load when the user scrolls to the end. */
  readonly isLoading: boolean;
  readonly hasFailed: boolean;
  /** Absent while nothing is changed. */
  readonly change?: { readonly selected: number; readonly toAdd: number; readonly toRemove: number };
}

export type AttendeeSelectEvent =
  | { readonly type: 'SEARCH'; readonly text: string }
  | { readonly type: 'TOGGLE'; readonly row: AttendeeSelectRow }
  | { readonly type: 'LOAD_MORE' | 'RETRY' | 'APPLY' };

/**
 * Holds differences rather than the full selection, so a reload of the attendees can update
 * untouched rows without losing the user's changes.
 */
interface State {
  /** The changed rows, by profile id. */
  readonly changes: ReadonlyMap<string, AttendeeSelectRow>;
}

const TYPING_PAUSE_MS = 250;
const loading: AttendeeSelectView = { rows: [], words: [], isLoading: true, hasFailed: false, inProgress: false };

@Injectable()
export class AttendeeSelectViewModel {
  private readonly lists = inject(LectureAttendeeListService);
  private readonly errors = inject(ErrorNotificationService);
  private readonly destroyRef = inject(DestroyRef);
  private readonly session = inject(SessionAttendeesService);
  private readonly searches = inject(OrgProfileSearchService);

  private readonly state = new ViewState<State>({ changes: new Map() });
  private readonly applying = new UserAction();
  private readonly typed = new Subject<string>();
  private readonly successes = new Subject<void>();
  /**
   * Set by found for each new choice, so that LOAD_MORE and RETRY continue the search on screen.
   * Before that, they skip it.
   */
  private search?: ReturnType<OrgProfileSearchService['searchBuilder']>;

  readonly params = new WidgetParams<AttendeeChoice>();
  readonly view: Observable<AttendeeSelectView> = this.params.changes.pipe(
    switchMap((choice) => combineLatest([this.attendees(choice), this.found(choice), this.state, this.applying.state])),
    map(([{ organization, course, list, first }, { results, words }, { changes }, applying]) => {
      // Loading has ended without the attendees ever being known. No rows are shown, because the
      // checkboxes would claim that nobody attends.
      if (!first) return { ...loading, isLoading: false, hasFailed: true };
      // The current attendees on the chosen side only; somebody who attends on the other side
      // counts as not selected here.
      const attending = new Set(list.array.filter((it) => it.isLocal(course) === this.params.value.isLocal).map((it) => it.profileId));
      const matching = first.filter(({ searchStr }) => words.every((word) => searchStr.includes(word)));
      // Each person appears once, although many are in both lists. A Map keeps the first position
      // but the last value: attendees a and b with results b and c give a, b, c, where b has the
      // data of the search result.
      const people = new Map([...matching, ...(results.isStatusInitial ? [] : results.array)].map((it) => [it.profileId, it]));
      const rows = [...people].map(([profileId, person]) => {
        const badge = attendanceBadge(person, organization.course);
        // A changed row is shown as the user left it, whatever the backend says meanwhile.
        return changes.get(profileId) ?? { profileId, person, badge, isSelected: attending.has(profileId), isDirty: false };
      });
      const change = changes.size ? summarise(changes, attending) : undefined;
      return { rows, words, isLoading: results.isLoading, hasFailed: results.status === 'ERROR', change, ...applying };
    }),
    startWith(loading),
  );

  /** Emits when the backend has saved all changes. */
  readonly applied: Observable<void> = this.successes;

  handle(event: AttendeeSelectEvent): void {
    switch (event.type) {
      case 'SEARCH':
        return this.typed.next(event.text);
      case 'TOGGLE':
        return this.toggle(event.row);
      case 'LOAD_MORE':
        return this.search?.more();
      case 'RETRY':
        // Either source may have failed, so both are asked again.
        this.lists.reloadList(this.params.value.orgEventId);
        return this.search?.more();
      case 'APPLY':
        if (this.state.value.changes.size) this.applying.run(() => this.apply(), { done: () => this.successes.next() });
        return;
    }
  }

  /** Adds `first`: the attendees at the time the selection opened. They stay at the top of the list, even if they are removed. */
  private attendees({ orgEventId, isLocal }: AttendeeChoice) {
    // Wants all attendees, since a missing one would appear unselected, and passes nothing on
    // until they are loaded.
    return this.session.attendees(orgEventId, of(Infinity)).pipe(
      filter(({ isLoading }) => !isLoading),
      scan<SessionAttendees, SessionAttendees & { readonly first?: readonly OrgProfileProjection[] }, undefined>((before, now) => {
        const chosen = now.people.filter((it) => it.isLocal(now.course) === isLocal).map((it) => it.profile);
        // Once set, `first` is carried over, so rows do not jump while the user works. A failed
        // load leaves it undefined, so that a later successful one can still fill it.
        return { ...now, first: before?.first ?? (now.hasFailed ? undefined : chosen.sort(byPersonSortKey)) };
      }, undefined),
    );
  }

  /**
   * The empty text is added after the debounce, so the first results load without the pause. A new
   * text drops the results of the one before. The words travel with their results, so the
   * attendees at the top are filtered by the same text as the rest.
   */
  private found({ orgEventId }: AttendeeChoice) {
    const search = (this.search = this.searches.searchBuilder(orgEventId.orgId, 'attendee-select'));
    return this.typed.pipe(
      debounceTime(TYPING_PAUSE_MS),
      startWith(''),
      switchMap((text) =>
        search.start({ text: text.trim(), onlyParticipants: true }).pipe(map((results) => ({ results, words: searchWords(text) }))),
      ),
    );
  }

  private toggle(row: AttendeeSelectRow): void {
    // While saving, apply works on the changes it started with and may replace them at the end, so
    // a toggle in between could get lost.
    if (this.applying.inProgress) return;
    // Works on a copy, because the current map may still be in use by a view.
    const changes = new Map(this.state.value.changes);
    // A second toggle removes the entry, which brings back the backend's state. An unselected
    // person is first stored as selected; toggled again, the entry is gone and no longer counts as
    // a change.
    if (!changes.delete(row.profileId)) changes.set(row.profileId, { ...row, isSelected: !row.isSelected, isDirty: true });
    this.state.update({ changes });
    this.applying.clearError();
  }

  /** Changes that fail stay selected for a retry, and are named in the returned error text. */
  private async apply(): Promise<string | void> {
    const { orgEventId, isLocal } = this.params.value;
    const { changes } = this.state.value;
    // Starts with all changes and drops each one that succeeds, so a change without a confirmed
    // success counts as failed.
    const failed = new Map(changes);
    const send = async ({ profileId, isSelected }: AttendeeSelectRow) => {
      const change = isSelected ? this.lists.add(orgEventId, profileId, isLocal) : this.lists.remove(orgEventId, profileId);
      if ((await lastValueFrom<Mutation>(change)).status === 'SUCCESS') failed.delete(profileId);
    };
    // Additions go first: otherwise a freed seat would go to the waiting list.
    await Promise.all([...changes.values()].filter((it) => it.isSelected).map(send));
    await Promise.all([...changes.values()].filter((it) => !it.isSelected).map(send));
    // Needed even if some changes failed, as the others have altered the list.
    this.lists.reloadList(orgEventId);
    if (!failed.size) return;

    const names = [...failed.values()].map((it) => it.person.fullName).join(', ');
    const error = $localize`:@@participant_lib.attendee_select.error:The change could not be saved for ${names}:NAMES:. Please try again.`;
    // Once the selection is closed, no view is left to show the returned text, so a popup does.
    if (this.destroyRef.destroyed) void this.errors.showErrorPopup(error);
    // Of 5 changes with 2 failures, those 2 stay marked and are the only ones sent on the next
    // attempt.
    this.state.update({ changes: failed });
    return error;
  }
}

/**
 * Counts what the selection will be after saving. With a, b and c attending, a removed and d
 * added, toAdd is 1, b and c are unchanged, so selected is 3 and toRemove is 1. Changed people are
 * left out of the unchanged ones, so nobody is counted twice.
 */
function summarise(changes: State['changes'], attending: ReadonlySet<string>): AttendeeSelectView['change'] {
  const toAdd = [...changes.values()].filter((it) => it.isSelected).length;
  const unchanged = [...attending].filter((profileId) => !changes.has(profileId)).length;
  return { selected: unchanged + toAdd, toAdd, toRemove: changes.size - toAdd };
}
