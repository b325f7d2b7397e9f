/*
 * Combines the discussions of an event with its settings, the user's rights, the clock, the call
 * in progress and the page's own state into one view for the wall. Events come back through
 * handle, which changes the state or passes the work to a service; a changed state then flows
 * through the same combination into a new view. The chosen filter is also kept in a memory outside
 * this class, from which the state begins. A newly created discussion switches the wall to the
 * newest ones and asks it to scroll up.
 */
import { inject, Injectable } from '@angular/core';
import { ChatId } from '@core/ids/chat-id';
import type { OrgAnonConfigId, OrgEventId } from '@core/ids/org-ids';
import { LocaleService } from '@core/locale/locale.service';
import { CurrentTimeFacade } from '@core/time/current-time.facade';
import { ViewState } from '@core/view-model/view-state';
import { LazyPhoneCallService } from '@features/calls/shared/lazy-phone-call.service';
import { LectureActionsActionService } from '@features/programme/shared/participation/lecture-actions-action.service';
import { AvailableOrgMenuService } from '@navigation/menu/available-org-menu.service';
import type { MobileHeader } from '@navigation/mobile/show-mobile-header';
import { AgendaLibRouteService } from '@navigation/screens/agenda-lib-route.service';
import { injectScreen } from '@navigation/screens/inject-screen';
import { unconferenceScreens } from '@navigation/screens/unconference-lib-route.service';
import { EventLectureService } from '@repositories/lecture/lecture.service';
import { OrgAccessPermissionsService } from '@repositories/org-access/org-access-permissions.service';
import type { OrgProfileProjection } from '@repositories/org-profile/org-profile.service';
import { OrganizationService } from '@repositories/organization/organization.service';
import { PhoneService } from '@repositories/phone/phone.service';
import { type PositionQuery, scrollToTop } from '@ui-kit/virtual-scroll/virtual-scroll-viewport.component';
import { combineLatest, filter, map, type Observable, of, Subject, tap } from 'rxjs';
import { CreatorColors } from '../shared/creator-colors';
import { DiscussionsService } from '../shared/discussions.service';
import { type JoinButton, joinButton } from '../shared/join-button';
import { newOwnSession } from '../shared/new-own-session';
import type { FilterButton, SessionFilter } from '../shared/session-filter';
import { WallMemoryService } from '../shared/wall-memory.service';
import { chooseDiscussions, filterButtons, filterInForce, startText } from './choose-discussions';

/**
 * A complete snapshot for the template, built afresh whenever a source changes. An empty found
 * does not say why nothing is there: isOff, isLoading, hasFailed and isEmpty tell the cases apart.
 */
export interface DiscussionsView {
  readonly title: string;
  /** The event does not offer them, or no longer. */
  readonly isOff: boolean;
  readonly header: MobileHeader;
  readonly filters: readonly FilterButton[];
  readonly found: readonly DiscussionTile[];
  readonly isLoading: boolean;
  readonly hasFailed: boolean;
  /** It is certain that there are no discussions. */
  readonly isEmpty: boolean;
  /** The user can start or join a discussion, or register to do so. */
  readonly canTakePart: boolean;
  /** For a visitor without an account, who has to register first. */
  readonly registration?: DiscussionsEvent;
}

export interface DiscussionTile {
  readonly orgEventId: OrgEventId;
  readonly name: string;
  readonly color: string;
  readonly creator?: OrgProfileProjection;
  /** When it was started, or is to start, in words. */
  readonly start: string;
  readonly members: readonly OrgProfileProjection[];
  /** It is certain that nobody is in the call. */
  readonly isVacant: boolean;
  /** Absent for a visitor who cannot register either. */
  readonly join?: JoinButton & { readonly event: DiscussionsEvent };
  readonly isJoining: boolean;
}

/**
 * What the user can ask of the wall. REGISTER takes the place of JOIN on the tiles of a visitor
 * who has to register first.
 */
export type DiscussionsEvent =
  | { readonly type: 'FILTER'; readonly filter: SessionFilter }
  | { readonly type: 'JOIN'; readonly orgEventId: OrgEventId }
  | { readonly type: 'REGISTER'; readonly orgAnonConfigId: OrgAnonConfigId }
  | { readonly type: 'DETAIL'; readonly orgEventId: OrgEventId }
  | { readonly type: 'RETRY' };

/**
 * Without a filter, the user has chosen none and the wall picks one itself. While joining is set,
 * further joins are ignored.
 */
interface State {
  readonly filter?: SessionFilter;
  readonly joining?: OrgEventId;
}

@Injectable()
export class DiscussionsViewModel {
  private readonly discussions = inject(DiscussionsService);
  private readonly lectures = inject(EventLectureService);
  private readonly calls = inject(LazyPhoneCallService);
  private readonly phones = inject(PhoneService);
  private readonly access = inject(OrgAccessPermissionsService);
  private readonly lectureActions = inject(LectureActionsActionService);
  private readonly agenda = inject(AgendaLibRouteService);
  private readonly time = inject(CurrentTimeFacade);
  /**
   * Read once, so the start texts keep this language for as long as the view model lives.
   */
  private readonly language = inject(LocaleService).acceptLanguage();
  private readonly orgMenu = inject(AvailableOrgMenuService);
  private readonly organizations = inject(OrganizationService);

  private readonly orgId = injectScreen(unconferenceScreens.immediate).params.orgId;
  private readonly memory = inject(WallMemoryService);
  /**
   * Must stay below orgId and memory, since fields are initialised in order and this one reads
   * both.
   */
  private readonly state = new ViewState<State>({ filter: this.memory.filters.get(this.orgId) });
  private readonly colors = new CreatorColors();
  /**
   * Each emission asks for one scroll to the top. A Subject replays nothing, so a subscriber that
   * comes later does not scroll for an earlier request.
   */
  private readonly tops = new Subject<void>();

  /**
   * Emits first when all six sources have delivered a value, so a silent one holds back the whole
   * page. After that, a change in any of them is enough; a new reference date, for example, renews
   * the start texts.
   */
  readonly view: Observable<DiscussionsView> = combineLatest([
    this.discussions.list(this.orgId),
    this.organizations.organizationModel(this.orgId, true).pipe(filter((it) => !!it)),
    this.state,
    this.time.referenceDate,
    this.phones.entered,
    of(this.orgId).pipe(this.access.permissions()),
  ]).pipe(
    map(([{ array, isLoading, status }, organization, { filter, joining }, referenceDate, call, access]) => {
      const title = this.orgMenu.phoneUnconferenceLabel(organization);
      const isOff = organization.isNormal() && !organization.lectures.phoneUnconference.isEnabled;
      // The choice itself stays in the state: with POPULAR chosen and nobody talking, ALL is in
      // force, and POPULAR returns as soon as somebody talks.
      const inForce = filterInForce(array, filter);
      const hasFailed = status === 'ERROR';
      // If the permissions are undefined, the user counts as able to take part. An anonymous
      // visitor needs registration to be enabled.
      const canTakePart = !access?.isAnonymous || access.isRegistrationEnabled;
      const registration = access?.orgAnonConfigId && ({ type: 'REGISTER', orgAnonConfigId: access.orgAnonConfigId } as const);
      // When the event has switched discussions off, found is emptied, but filters and isEmpty
      // still go by the full list.
      return {
        title,
        isOff,
        header: { title, showGoBackButton: true },
        filters: filterButtons(array, inForce),
        found: (isOff ? [] : chooseDiscussions(array, inForce)).map((discussion): DiscussionTile => {
          // The count may be undefined, which is not the same as 0: only an exact 0 makes the tile
          // vacant.
          const { lecture, creator, count, members } = discussion;
          const { orgEventId, name, period } = lecture;
          return {
            orgEventId,
            name,
            color: this.colors.color(lecture.creator),
            creator,
            start: startText(period.start, referenceDate, this.language),
            members,
            isVacant: count === 0,
            join: canTakePart
              ? { ...joinButton(discussion, referenceDate, call?.phoneId), event: registration ?? { type: 'JOIN', orgEventId } }
              : undefined,
            isJoining: joining === orgEventId,
          };
        }),
        isLoading,
        hasFailed,
        isEmpty: !array.length && !isLoading && !hasFailed,
        canTakePart,
        registration,
      };
    }),
  );

  readonly scrollPosition: Observable<PositionQuery<unknown>> = this.tops.pipe(map(() => scrollToTop));

  /**
   * The promises of JOIN and DETAIL are discarded with void, so a caller learns of a join only
   * through isJoining in the view.
   */
  handle(event: DiscussionsEvent): void {
    switch (event.type) {
      case 'FILTER':
        return this.choose(event.filter);
      case 'JOIN':
        return void this.join(event.orgEventId);
      case 'REGISTER':
        return this.lectureActions.handle({ type: 'REGISTER_ANON', orgAnonConfigId: event.orgAnonConfigId });
      case 'DETAIL':
        return void this.agenda.gotoLectureDetail(event.orgEventId);
      case 'RETRY':
        return this.discussions.retry(this.orgId);
    }
  }

  /** For a dialog that opens a discussion, which then shows at the top of the new ones. */
  newDiscussion() {
    // The wall changes only on SUCCESS; any other status leaves the filter and the scroll position
    // as they are.
    return newOwnSession(({ title }: { readonly title: string }, progressId) =>
      this.lectures
        .createImmediateUnconference({ orgId: this.orgId, title }, progressId)
        .pipe(tap(({ status }) => status === 'SUCCESS' && this.showNewest())),
    );
  }

  private showNewest(): void {
    // The filter comes first, so that the scroll is requested for the wall of new discussions.
    // This also replaces the remembered choice of the user.
    this.choose('NEW');
    this.tops.next();
  }

  private choose(filter: SessionFilter): void {
    // Both writes are needed: the memory serves a wall that is opened later for the same event,
    // the state the one on screen.
    this.memory.filters.set(this.orgId, filter);
    this.state.update({ filter });
  }

  private async join(orgEventId: OrgEventId): Promise<void> {
    // One join at a time for the whole wall, not per tile. As joining is set before the first
    // await, a quick second press already finds it.
    if (this.state.value.joining) return;
    this.state.update({ joining: orgEventId });
    try {
      await this.calls.createEvent({ chatId: ChatId.fromOrgEventId(orgEventId), eventId: orgEventId.eventId });
    } finally {
      // Cleared after a failure too, as otherwise the check at the start would block every later
      // join on this wall.
      this.state.update({ joining: undefined });
    }
  }
}
