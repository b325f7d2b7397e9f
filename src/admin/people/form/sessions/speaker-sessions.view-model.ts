/*
 * Splits an event's sessions into those assigned to a speaker, as cards, and the others, as
 * options of a paged select, and creates new sessions. The parameters drive everything: the event
 * decides which sessions, rooms and formats are loaded, and the assigned ids decide on which side
 * a session goes. Both sides and the state of the creation are joined in one view. A new session
 * is not put into either side here: its id goes to the caller, who has to add it to the assigned
 * ones.
 */
import { inject, Injectable } from '@angular/core';
import { type OrgEventId, OrgProfileId } from '@core/ids/org-ids';
import { makeProgressId } from '@core/ids/progress-id';
import { Locale } from '@core/locale/locale.api';
import { StatusArray } from '@core/store/status-array';
import { ClockService } from '@core/time/clock.service';
import { CurrentTimeFacade } from '@core/time/current-time.facade';
import { HOUR } from '@core/time/time-units';
import { UserAction } from '@core/view-model/user-action';
import { WidgetParams } from '@core/view-model/widget-params';
import { type FormatModel, FormatService } from '@repositories/format/format.service';
import { EventLectureService, type LectureModel } from '@repositories/lecture/lecture.service';
import { type LectureContent, newLecture, usualTags } from '@repositories/lecture/new-lecture';
import { type OrgProfileProjection, OrgProfileService } from '@repositories/org-profile/org-profile.service';
import { phoneProvider } from '@repositories/phone/phone-provider';
import { PhoneType } from '@repositories/phone/phone-type';
import { type RoomModel, RoomService } from '@repositories/room/room.service';
import { matchingOptions, type OptionSource, type SelectOption } from '@ui-kit/controls/paged-select/option-source';
import { BehaviorSubject, combineLatest, map, type Observable, shareReplay, switchMap, takeLast } from 'rxjs';
import { refusedChange } from '../../../card/refused-change';
import type { EventSource } from '../../../frame/console-page';

/**
 * The lists of the programme depend on the event alone; cards and options depend on both fields.
 */
export interface SpeakerSessionsParams {
  readonly event: EventSource;
  readonly assigned: readonly OrgEventId[];
}

export interface SessionCard {
  readonly orgEventId: OrgEventId;
  /** With its time as the event's clock shows it. */
  readonly event: Pick<LectureModel, 'name' | 'period'> & { readonly eventId: string; readonly dueDate: Date };
  readonly format?: string;
  readonly formatColor?: string;
  /**
   * Missing if none of the listed rooms has the id of the session's room.
   */
  readonly room?: string;
  /** Of its speakers. */
  readonly photos: readonly string[];
}

export interface SpeakerSessionsView {
  readonly cards: readonly SessionCard[];
  /** The event's other sessions. */
  readonly others: OptionSource<OrgEventId>;
  /**
   * Comes with the error from the state of the same user action, so both are about the latest
   * creation.
   */
  readonly isCreating: boolean;
  readonly error?: string;
}

/**
 * How many options the select has at first, and how many each call of more() adds.
 */
const pageSize = 50;

/** The sessions in which somebody speaks, and all others of the event. */
@Injectable()
export class SpeakerSessionsViewModel {
  private readonly lectures = inject(EventLectureService);
  private readonly rooms = inject(RoomService);
  private readonly formats = inject(FormatService);
  private readonly people = inject(OrgProfileService);
  private readonly time = inject(CurrentTimeFacade);
  private readonly clocks = inject(ClockService);
  private readonly creating = new UserAction();
  /** Of the session that is created next, however many attempts it takes. */
  private progressId = makeProgressId();

  readonly params = new WidgetParams<SpeakerSessionsParams>();

  /**
   * Emits once all three lists are there, and again when one of them changes. Cards and options
   * both subscribe to it, so it is shared: without that, each would load the lists for itself. The
   * last value is kept for late subscribers until nobody listens any more.
   */
  private readonly programme = this.params.select('event').pipe(
    switchMap(({ orgId }) =>
      combineLatest([this.lectures.list(orgId, true), this.rooms.list(orgId, true), this.formats.list(orgId, true)]),
    ),
    shareReplay({ bufferSize: 1, refCount: true }),
  );

  /**
   * The speakers' profiles arrive later than the sessions, so switchMap drops a pending lookup
   * when the choice changes; otherwise photos for an old choice could bring back its cards.
   */
  private readonly cards = combineLatest([this.programme, this.params.changes]).pipe(
    switchMap(([[{ array }, rooms, formats], { event, assigned }]) => {
      // Cards are in the order of the session list, not in that of assignment, and an assigned id
      // which the list lacks has no card. The ids are compared by identity, so equal ids have to
      // be the same object, here as in the set and the map of profiles.
      const chosen = array.filter(({ orgEventId }) => assigned.includes(orgEventId));
      const speakers = new Set(chosen.flatMap((it) => it.speakers.map((id) => OrgProfileId.make(event.orgId, id))));
      return this.people
        .orgProfileProjectionMap(speakers, true)
        .pipe(map((people) => chosen.map((lecture) => this.card(lecture, event, rooms.array, formats.array, people))));
    }),
  );

  /**
   * The exact complement of the cards' filter, so a session is either a card or an option. Each
   * emission makes a new source, whose paging starts from the first page again.
   */
  private readonly others = combineLatest([this.programme, this.params.changes]).pipe(
    map(([[lectures], { event, assigned }]) => {
      // Sessions can share a name, so the label adds the start by the event's clock, with its
      // zone.
      const clock = this.clocks.of(event);
      const others = lectures.array.filter(({ orgEventId }) => !assigned.includes(orgEventId));
      return inPages(
        others.map(({ orgEventId, name, period }) => ({ id: orgEventId, label: `${name} · ${clock.dateTimeAndZone(period.start)}` })),
      );
    }),
  );

  /**
   * Has no value until cards, options and the state of the creation have each emitted once.
   */
  readonly view: Observable<SpeakerSessionsView> = combineLatest([this.cards, this.others, this.creating.state]).pipe(
    map(([cards, others, { inProgress, error }]) => ({ cards, others, isCreating: inProgress, error })),
  );

  /** Creates a session for the speaker, to be completed later. */
  create(speaker: string, done: (id: OrgEventId) => void): void {
    // The event is read when the user asks for the session, not when the view was built.
    const { event } = this.params.value;
    const session = sessionWith(event, speaker, this.time.now);
    // A creation can emit more than once on its way; takeLast(1) waits for its completion, so that
    // the final answer alone counts.
    this.creating.run(() => this.lectures.create(newLecture(event, this.progressId, session)).pipe(takeLast(1)), {
      // Success alone renews the id. After a refusal or a failure it stays, so the next attempt is
      // known as the same creation, while the session after this one needs another.
      done: ({ model }) => {
        this.progressId = makeProgressId();
        done(model.orgEventId);
      },
      refused: refusedChange,
    });
  }

  /**
   * Photos can be fewer than speakers: one without a profile or a photo adds an empty array, which
   * flatMap drops.
   */
  private card(
    { orgEventId, name, period, orgFormat, orgRoomId, speakers }: LectureModel,
    event: EventSource,
    rooms: readonly RoomModel[],
    formats: readonly FormatModel[],
    people: ReadonlyMap<OrgProfileId, OrgProfileProjection>,
  ): SessionCard {
    // What the event itself sets for a format wins over the format's own name and colour. An empty
    // label falls through to the name because of ||, whereas ?? replaces a colour only if it is
    // missing.
    const format = orgFormat ? formats.find(({ extId }) => extId === orgFormat) : undefined;
    return {
      orgEventId,
      event: { eventId: orgEventId.eventId, name, period, dueDate: period.start },
      format: event.formatLabels.get(orgFormat ?? '') || format?.name,
      formatColor: event.formatColors.get(orgFormat ?? '') ?? format?.color,
      room: rooms.find((room) => room.getId() === orgRoomId)?.name,
      photos: speakers.flatMap((id) => people.get(OrgProfileId.make(event.orgId, id))?.photo ?? []),
    };
  }
}

/** The event gets this text, so it is in the event's main language, whichever the organiser reads. Others than these get it in English. */
const names: Readonly<Partial<Record<Locale, (speaker: string) => string>>> = {
  // An empty name gets the placeholder as well, hence || and not ??. "Ada" gives "Neue Session mit
  // Ada", no name gives "Neue Session mit neuem Speaker".
  [Locale.DE_DE]: (speaker) => `Neue Session mit ${speaker || 'neuem Speaker'}`,
  [Locale.FR_FR]: (speaker) => `Nouvelle session avec ${speaker || 'un nouvel intervenant'}`,
  [Locale.ES_ES]: (speaker) => `Nueva sesión con ${speaker || 'un nuevo ponente'}`,
  [Locale.PT_PT]: (speaker) => `Nova sessão com ${speaker || 'um novo orador'}`,
};

/** What is special about a session for a speaker: an hour from now on, not for others yet, and completed later. */
function sessionWith(event: EventSource, speaker: string, now: Date): LectureContent {
  // The name is stored under the main language alone. Start and end come from the same moment: at
  // 10:20 the period is from 10:20 to 11:20.
  const { orgId, primaryLocale } = event;
  const name = names[primaryLocale]?.(speaker) ?? `New Session with ${speaker || 'New Speaker'}`;
  return {
    name: { [Locale.toJson(primaryLocale)]: name },
    period: { start: now.getTime(), end: now.getTime() + HOUR },
    tags: usualTags(event),
    phoneProvider: { ...phoneProvider(PhoneType.JITSI, orgId), url: '' },
    ...{ course: 'ON_PREMISE', enrollment: 'ASSIGNED', chatEngagement: 'ASK_SPEAKER', languages: ['ENG'], speedDate: { duration: 60 } },
    ...{ isPublic: false, isMeetBlocker: false, commentChat: false, showAttendeeList: false },
  };
}

/** An event can have thousands of sessions, too many to draw at once. */
function inPages<Id>(options: readonly SelectOption<Id>[]): OptionSource<Id> {
  // Belongs to the source, so more() extends what the latest search shows. With 120 matches, the
  // list has 50, then 100, both PARTIAL; at 150 the slice ends at 120 and the list is COMPLETE.
  const count = new BehaviorSubject(pageSize);
  return {
    search: (text) => {
      const found = matchingOptions(options, text);
      count.next(pageSize);
      return count.pipe(map((shown) => new StatusArray(found.slice(0, shown), shown < found.length ? 'PARTIAL' : 'COMPLETE')));
    },
    // May go past the number of matches, as slice() stops at the end by itself.
    more: () => count.next(count.value + pageSize),
    read: () => count.pipe(map(() => [])),
  };
}
