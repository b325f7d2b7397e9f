/*
 * Turns a session's attendees into rows, counts and permissions, and carries out what the user
 * does with them. Setting params selects the session; its attendees and the search text are
 * combined into the view, and user events come back through handle. Scroll position and search
 * text sit in one state, which also determines how many people are requested, so scrolling or
 * searching loads more without a separate call. Changes to the attendees are not patched into the
 * view: the list is reloaded and flows through the same path again.
 */
import { inject, Injectable, InjectionToken } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { DeviceDetectService } from '@core/config/device-detect.service';
import type { OrgEventId, OrgProfileId } from '@core/ids/org-ids';
import { searchWords } from '@core/values/search-text';
import { ViewState } from '@core/view-model/view-state';
import { WidgetParams } from '@core/view-model/widget-params';
import { attendanceBadge } from '@features/participants/shared/attendance-badge';
import { AttendeeCheckInService } from '@features/check-in/shared/attendee-check-in.service';
import { HistoryService } from '@navigation/history/history.service';
import { ParticipantLibRouteService } from '@navigation/screens/participant-lib-route.service';
import { LectureAttendeeListService } from '@repositories/enrollment/lecture-attendee-list.service';
import { LectureEnrollmentMode } from '@repositories/lecture/read-lecture';
import { ActionSheetService } from '@ui-kit/action-sheet/action-sheet.service';
import { DeletionService } from '@ui-kit/dialogs/deletion.service';
import type { PersonBadge, PersonView } from '@ui-kit/people/person.component';
import {
  combineLatest,
  debounceTime,
  distinctUntilChanged,
  filter,
  map,
  type Observable,
  shareReplay,
  startWith,
  Subject,
  switchMap,
} from 'rxjs';
import { type AttendeeCountRow, makeAttendeeCountView } from './attendee-count-view';
import { AttendeeSelectDialogService } from './select/attendee-select-dialog.service';
import { type SessionAttendees, SessionAttendeesService } from './session-attendees.service';

/**
 * One attendee, ready to draw. The whole row travels back in an event, so that handlers have both
 * the id and the name for their messages.
 */
export interface AttendeeRow {
  readonly orgProfileId: OrgProfileId;
  readonly person: PersonView;
  readonly badge?: PersonBadge;
  readonly isCheckedIn: boolean;
}

export interface AttendeeListView {
  readonly counts: readonly AttendeeCountRow[];
  /** Absent while loading. */
  readonly rows?: readonly AttendeeRow[];
  /** More rows are loading. */
  readonly isLoading: boolean;
  readonly searchText: string;
  readonly words: readonly string[];
  /** How many attendees are hidden from the user, unless the counts already show it. */
  readonly hiddenCount: number;
  /**
   * Organisers may remove attendees, and so may a speaker of the session if its enrollment mode
   * lets speakers do so.
   */
  readonly canRemove: boolean;
  readonly canCheckIn: boolean;
  /** A tap on a row opens a menu, as a phone has no space for all buttons. */
  readonly hasMenu: boolean;
  readonly hasFailed: boolean;
}

/**
 * All that the user can do in the list. The row actions share one shape, so that the menu can pass
 * its chosen type straight on to handle.
 */
export type AttendeeListEvent =
  | { readonly type: 'SEARCH'; readonly text: string }
  /** The rows before `end` are drawn. */
  | { readonly type: 'SCROLL'; readonly end: number }
  | { readonly type: 'RETRY' }
  | { readonly type: 'ADD'; readonly isLocal: boolean }
  | { readonly type: 'OPEN' | 'REMOVE' | 'CHECK_IN' | 'MENU'; readonly row: AttendeeRow };

/**
 * Shown at once for each new session, so that the rows of the previous one do not linger. It has
 * no rows property, which distinguishes loading from a list without attendees.
 */
const loading: AttendeeListView = {
  counts: [],
  isLoading: true,
  searchText: '',
  words: [],
  hiddenCount: 0,
  canRemove: false,
  canCheckIn: false,
  hasMenu: false,
  hasFailed: false,
};

/** How long somebody rests who has typed a name, in milliseconds. */
const SEARCH_PAUSE = 300;

/** What the user has searched for last, for the way back from one of its hits. */
const LAST_SEARCH = new InjectionToken<{ session?: OrgEventId; text: string }>('LAST_SEARCH', { factory: () => ({ text: '' }) });

@Injectable()
export class AttendeeListViewModel {
  private readonly session = inject(SessionAttendeesService);
  private readonly lists = inject(LectureAttendeeListService);
  private readonly checkIns = inject(AttendeeCheckInService);
  private readonly choice = inject(AttendeeSelectDialogService);
  private readonly participants = inject(ParticipantLibRouteService);
  private readonly device = inject(DeviceDetectService);
  private readonly deletion = inject(DeletionService);
  private readonly sheets = inject(ActionSheetService);

  private readonly last = inject(LAST_SEARCH);
  /**
   * The end is the number of rows drawn so far. With end 0 one person is requested, and with end
   * 20 it is 21; a search text that is more than blanks requests everybody, because the filter in
   * show sees loaded people only.
   */
  private readonly state = new ViewState({ searchText: '', end: 0 });
  private readonly removals = new Subject<void>();
  /** How many people to load: one more than are rendered, or all of them for a search. */
  private readonly wanted = this.state.pipe(map(({ searchText, end }) => (searchText.trim() ? Infinity : end + 1)));

  readonly params = new WidgetParams<{ readonly orgEventId: OrgEventId }>();
  /**
   * A new session switches to new streams and starts again from the loading view. The result is
   * shared, since both the component and the constructor subscribe, and should not each load the
   * attendees.
   */
  readonly view: Observable<AttendeeListView> = this.params.changes.pipe(
    switchMap(({ orgEventId }) =>
      combineLatest([this.session.attendees(orgEventId, this.wanted), this.state.select('searchText')]).pipe(
        map(([attendees, searchText]) => this.show(attendees, searchText)),
        startWith(loading),
      ),
    ),
    shareReplay({ bufferSize: 1, refCount: true }),
  );
  /** Emits when a row was removed, and with it the focused button. */
  readonly removed: Observable<void> = this.removals;

  constructor() {
    const history = inject(HistoryService);
    // Runs for each session that is set, not just the first. The scroll end is reset, so that a
    // long list seen before does not make the next one load as many people. The old search text
    // returns only if the user came back and it belongs to this same session; otherwise the search
    // is emptied. The remembered text is read before search overwrites it.
    this.params.changes.pipe(takeUntilDestroyed()).subscribe(({ orgEventId }) => {
      this.state.update({ end: 0 });
      this.search(history.hasReturned && this.last.session === orgEventId ? this.last.text : '');
    });
    // Whoever takes a seat in front of the door is not in a list that was read before.
    const missed = this.view.pipe(
      debounceTime(SEARCH_PAUSE),
      map(({ rows, words, isLoading, searchText }) => (rows?.length || !words.length || isLoading ? '' : searchText)),
      distinctUntilChanged(),
    );
    // A search that is still without hits after the pause reloads the list once. If "ann" finds
    // nobody, "ann" passes and triggers the reload; if the next result is empty too, the same text
    // is dropped as a repeat, which keeps the reload from triggering itself again. The empty
    // string stands for nothing missing and is filtered out.
    missed.pipe(filter(Boolean), takeUntilDestroyed()).subscribe(() => this.lists.reloadList(this.params.value.orgEventId));
  }

  handle(event: AttendeeListEvent): void {
    switch (event.type) {
      case 'SEARCH':
        return this.search(event.text);
      case 'SCROLL':
        return this.state.update({ end: event.end });
      case 'RETRY':
        return this.lists.reloadList(this.params.value.orgEventId);
      case 'ADD':
        return this.choice.open({ orgEventId: this.params.value.orgEventId, isLocal: event.isLocal });
      case 'OPEN':
        return void this.participants.gotoDetail(event.row.orgProfileId);
      case 'REMOVE':
        return void this.remove(event.row);
      case 'CHECK_IN':
        return this.checkIn(event.row);
      case 'MENU':
        return this.sheet(event.row);
    }
  }

  /**
   * Remembers the text together with its session before the state changes. The remembered object
   * is shared beyond this view model, so it is changed in place rather than replaced.
   */
  private search(text: string): void {
    Object.assign(this.last, { session: this.params.value.orgEventId, text });
    this.state.update({ searchText: text });
  }

  /**
   * Builds the view from one state of the attendees. A person must match every search word, and
   * with no words everybody matches. If loading failed with nobody to show, the counts are left
   * out, as they would describe an empty list.
   */
  private show(
    { organization, lecture, course, list, people, hasFailed, isLoading }: SessionAttendees,
    searchText: string,
  ): AttendeeListView {
    const { iAmAdmin } = organization;
    const words = searchWords(searchText);
    const counts = hasFailed && !people.length ? [] : makeAttendeeCountView(organization, lecture, list);
    const rows = people
      .filter(({ profile }) => words.every((word) => profile.searchStr.includes(word)))
      .map((it) => ({
        orgProfileId: it.profile.orgProfileId,
        person: it.profile,
        badge: attendanceBadge(it, course),
        isCheckedIn: iAmAdmin && it.isCheckedIn,
      }));
    // With 3 hidden attendees, an organiser gets them as a row of the counts and 0 here; other
    // users get no counts, and 3 here.
    const hiddenCount = counts.length ? 0 : list.hiddenCount;
    return {
      counts,
      rows,
      isLoading,
      searchText,
      words,
      hiddenCount,
      canRemove: iAmAdmin || (lecture.iAmSpeaker && lecture.enrollment === LectureEnrollmentMode.SPEAKER_KICK),
      canCheckIn: iAmAdmin,
      hasMenu: iAmAdmin && this.device.isPhone,
      hasFailed,
    };
  }

  /**
   * The actions carry event types of handle, so a choice in the menu takes the same path as a
   * button on the row.
   */
  private sheet(row: AttendeeRow): void {
    this.sheets.builder
      .title($localize`:@@program_lib.attendee.menu.title:Select action`)
      .addAction({ label: $localize`:@@program_lib.attendee.menu.open:View profile`, icon: 'kiv-contact', event: 'OPEN' })
      .addAction({
        label: $localize`:@@program_lib.attendee.menu.check_in:Check-in to session`,
        icon: 'kiv-checkin-circle',
        event: 'CHECK_IN',
      })
      .addCancel($localize`:@@confirmation_dialog.cancel:Cancel`)
      .open()
      .subscribe((type) => this.handle({ type, row }));
  }

  private checkIn({ orgProfileId: { profileId }, person: { fullName } }: AttendeeRow): void {
    void this.checkIns.checkIn({ orgEventId: this.params.value.orgEventId, profileId }, fullName);
  }

  /**
   * Asks first, then removes the attendee while the dialog service runs the request. The session
   * id is read before the wait, so that a change of params meanwhile cannot redirect the removal
   * or the reload to another session.
   */
  private async remove({ orgProfileId, person: { fullName } }: AttendeeRow): Promise<void> {
    const { orgEventId } = this.params.value;
    const failure = $localize`:@@program_lib.attendee.remove.error:${fullName}:NAME: could not be removed. Please try again.`;
    const isRemoved = await this.deletion.ask({
      title: $localize`:@@program_lib.attendee.remove.title:Remove this attendee?`,
      text: $localize`:@@program_lib.attendee.remove.text:${fullName}:NAME: will no longer have a seat in this session.`,
      answers: [$localize`:@@confirmation_dialog.cancel:Cancel`, $localize`:@@program_lib.attendee.remove.submit:Remove attendee`],
      run: () => this.lists.remove(orgEventId, orgProfileId.profileId),
      refused: () => failure,
    });
    // Without a removal the list stays as it is, and so does the focus.
    if (!isRemoved) return;
    this.lists.reloadList(orgEventId); // the seat may have gone to somebody who was waiting
    this.removals.next();
  }
}
