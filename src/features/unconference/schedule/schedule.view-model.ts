import { inject, Injectable } from '@angular/core';
import { OrgFormatId, type OrgEventId, OrgProfileId } from '@core/ids/org-ids';
import { LoginService } from '@core/session/login.service';
import { StatusArray } from '@core/store/status-array';
import { isSameArray } from '@core/values/same-array';
import { ViewState } from '@core/view-model/view-state';
import type { LectureActionEvent } from '@features/programme/shared/participation/lecture-action-event';
import { LectureActionsActionService } from '@features/programme/shared/participation/lecture-actions-action.service';
import type { MobileHeader } from '@navigation/mobile/show-mobile-header';
import { AgendaLibRouteService } from '@navigation/screens/agenda-lib-route.service';
import { injectScreen } from '@navigation/screens/inject-screen';
import { unconferenceScreens } from '@navigation/screens/unconference-lib-route.service';
import type { Attendee, AttendeeList } from '@repositories/enrollment/lecture-attendee-list.service';
import { type FormatModel, FormatService } from '@repositories/format/format.service';
import { EventLectureService, type LectureModel } from '@repositories/lecture/lecture.service';
import { LectureProgramDataService, type ProgramData, type ProgramItem } from '@repositories/program/lecture-program-data.service';
import { VisibleLectureListService } from '@repositories/program/visible-lecture-list.service';
import { type PositionQuery, scrollToTop } from '@ui-kit/virtual-scroll/virtual-scroll-viewport.component';
import {
  combineLatest,
  distinctUntilChanged,
  filter,
  map,
  merge,
  type Observable,
  of,
  shareReplay,
  startWith,
  Subject,
  switchMap,
  take,
} from 'rxjs';
import { CreatorColors } from '../shared/creator-colors';
import type { FilterButton, SessionFilter, WallBarEvent } from '../shared/session-filter';
import { WallMemoryService } from '../shared/wall-memory.service';
import { AttendeesInTurnService } from './attendees-in-turn.service';
import { chooseSessions } from './choose-sessions';
import { type ParticipateButton, participateButton } from './participate-button';
import { ProposeSessionService } from './propose/propose-session.service';
import { startTimes } from './propose/start-times';

/** A session that a participant has proposed. */
export interface ProposedSession {
  readonly orgEventId: OrgEventId;
  readonly name: string;
  /** That of its creator. */
  readonly color: string;
  readonly day: string;
  readonly times: string;
  readonly room?: string;
  /** It is certain that the session takes place. */
  readonly isConfirmed: boolean;
  readonly speakers: readonly OrgProfileId[];
  readonly attendees: readonly OrgProfileId[];
  readonly button?: ParticipateButton;
}

interface Wall {
  readonly filters: readonly FilterButton[];
  readonly found: readonly ProposedSession[];
  readonly isLoading: boolean;
  readonly hasFailed: boolean;
  /** It is certain that there are no sessions. */
  readonly isEmpty: boolean;
  /** The user can propose a session, or register to do so. */
  readonly canPropose: boolean;
  /** The organisers offer times for new sessions. */
  readonly hasTimes: boolean;
  /** Participants propose no sessions any more. */
  readonly isOff: boolean;
}

export interface ScheduleView extends Wall {
  /** The name of the format. */
  readonly title: string;
  readonly header: MobileHeader;
  /** The event has no such format. */
  readonly isMissing: boolean;
}

export type ProposedSessionEvent = { readonly type: 'OPEN'; readonly orgEventId: OrgEventId } | LectureActionEvent;

export type ScheduleEvent = WallBarEvent | { readonly type: 'SESSION'; readonly action: ProposedSessionEvent } | { readonly type: 'RETRY' };

type AttendeeLists = ReadonlyMap<OrgEventId, AttendeeList>;

const loading: Wall = {
  filters: [],
  found: [],
  isLoading: true,
  hasFailed: false,
  isEmpty: false,
  canPropose: true,
  hasTimes: true,
  isOff: false,
};

/** When the list opens at a session, this much of the window is above it. */
const PEEK = 1 / 3;

/** The sessions of a format that participants have proposed. */
@Injectable()
export class ScheduleViewModel {
  private readonly params = injectScreen(unconferenceScreens.schedule).params;
  private readonly orgId = this.params.orgId;
  private readonly formatId = OrgFormatId.make(this.orgId, this.params.formatId);
  private readonly login = inject(LoginService);
  private readonly formats = inject(FormatService);
  private readonly lectures = inject(EventLectureService);
  private readonly attendeeLists = inject(AttendeesInTurnService);
  private readonly agenda = inject(AgendaLibRouteService);
  private readonly lectureActions = inject(LectureActionsActionService);
  private readonly memory = inject(WallMemoryService);
  private readonly proposing = inject(ProposeSessionService);
  private readonly colors = new CreatorColors();
  private readonly state = new ViewState<{ readonly filter: SessionFilter }>({ filter: this.memory.filters.get(this.formatId) ?? 'NEW' });
  private readonly tops = new Subject<void>();
  private readonly wasOpened = ({ orgEventId }: ProposedSession) => orgEventId === this.memory.opened;

  private readonly format = this.formats.formatModel(this.formatId, true);
  private readonly sessions = combineLatest([this.format, this.lectures.list(this.orgId, true)]).pipe(
    map(([format, lectures]) => sessionsOf(format, lectures)),
  );
  private readonly data = inject(LectureProgramDataService).programData(
    this.orgId,
    inject(VisibleLectureListService).listArray(this.orgId, this.sessions),
  );
  private readonly attendees = this.data.pipe(
    map(({ program }) => program.array.map(({ lecture }) => lecture.orgEventId)),
    distinctUntilChanged(isSameArray),
    // Visitors without an account do not see who takes part.
    switchMap((ids) => (this.login.isLoggedIn() ? this.attendeeLists.listMap(ids) : of<AttendeeLists>(new Map()))),
  );

  readonly view: Observable<ScheduleView> = combineLatest([
    this.format,
    combineLatest([this.data, this.attendees, this.state, this.format]).pipe(
      map(([data, attendees, { filter }, format]) => this.wall(data, attendees, filter, format)),
      startWith(loading),
    ),
  ]).pipe(
    map(([format, wall]) => {
      const title = format?.name || unconferenceScreens.schedule.title;
      const isMissing = !!format?.isSpecialExists() || wall.isOff;
      return { ...wall, title, header: { title: format ? title : '', showGoBackButton: true }, isMissing };
    }),
    shareReplay({ bufferSize: 1, refCount: true }),
  );

  /** The list opens at the session that the user comes back from. */
  readonly scrollPosition: Observable<PositionQuery<readonly ProposedSession[]>> = merge(
    this.view.pipe(
      filter(({ isLoading }) => !isLoading),
      take(1),
      filter(({ found }) => found.some(this.wasOpened)),
      map(() => (row: readonly ProposedSession[]) => row.some(this.wasOpened) && -PEEK * window.innerHeight),
    ),
    this.tops.pipe(map(() => scrollToTop)),
  );

  handle(event: ScheduleEvent): void {
    switch (event.type) {
      case 'FILTER':
        return this.choose(event.filter);
      case 'CREATE':
        return this.propose();
      case 'SESSION':
        return this.act(event.action);
      case 'RETRY':
        this.formats.reload([this.formatId]);
        return this.lectures.retryList(this.orgId);
    }
  }

  private act(event: ProposedSessionEvent): void {
    if (event.type !== 'OPEN') return this.lectureActions.handle(event);
    this.memory.opened = event.orgEventId;
    void this.agenda.gotoLectureDetail(event.orgEventId);
  }

  /** Visitors without an account register first. */
  private propose(): void {
    this.data.pipe(take(1)).subscribe(({ orgAccessPermissions: access }) => {
      if (access?.orgAnonConfigId) this.lectureActions.handle({ type: 'REGISTER_ANON', orgAnonConfigId: access.orgAnonConfigId });
      else this.proposing.open(this.formatId).subscribe((isProposed) => isProposed && this.showNewest());
    });
  }

  /** With the session that the user has just proposed at the top. */
  private showNewest(): void {
    this.choose('NEW');
    this.tops.next();
  }

  private choose(filter: SessionFilter): void {
    this.memory.filters.set(this.formatId, filter);
    this.state.update({ filter });
  }

  private wall(data: ProgramData, attendees: AttendeeLists, wanted: SessionFilter, format?: FormatModel): Wall {
    const { array, status, isLoading } = data.program;
    const access = data.orgAccessPermissions;
    const sessions = array.map((item) => {
      const list = attendees.get(item.lecture.orgEventId);
      return { ...item, attendees: list?.array ?? [], attendeeCount: list ? list.localCount + list.remoteCount : 0 };
    });
    const { filters, found } = chooseSessions(sessions, wanted, data.referenceDate);
    const isOff = data.org.isNormal() && !data.org.lectures.isUnconferenceEnabled;
    const hasTimes = !format?.isNormal() || startTimes(format.lectureCreateConfig.timeRanges, data.referenceDate).length > 0;
    return {
      filters,
      found: isOff ? [] : found.map((it) => this.show(it, data)),
      isLoading,
      hasFailed: status === 'ERROR',
      isEmpty: status === 'COMPLETE' && !array.length,
      canPropose: hasTimes && (!access?.isAnonymous || access.isRegistrationEnabled),
      hasTimes,
      isOff,
    };
  }

  private show(item: ProgramItem & { readonly attendees: readonly Attendee[] }, data: ProgramData): ProposedSession {
    const { lecture, clock, room, attendees } = item;
    const profile = (profileId: string) => OrgProfileId.make(this.orgId, profileId);
    return {
      orgEventId: lecture.orgEventId,
      name: lecture.name,
      color: this.colors.color(lecture.creator),
      day: clock.dayInList(lecture.period.start),
      times: clock.named(clock.times(lecture.period), lecture.period),
      room: room?.name,
      isConfirmed: lecture.orgIsPublished,
      speakers: lecture.speakers.map(profile),
      attendees: attendees.map(({ profileId }) => profile(profileId)),
      button: participateButton(item, data),
    };
  }
}

function sessionsOf(format: FormatModel | undefined, lectures: StatusArray<LectureModel>): StatusArray<LectureModel> {
  if (!format) return StatusArray.makeInitial();
  if (!format.isNormal()) return new StatusArray<LectureModel>([], format.isSpecialNetwork() ? 'ERROR' : 'COMPLETE');
  return lectures.filter(({ orgFormat }) => !!orgFormat && orgFormat === format.extId);
}
