import { formatDate } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { MatButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import type { ChatId } from '@core/ids/chat-id';
import { LocaleService } from '@core/locale/locale.service';
import { LoginService } from '@core/session/login.service';
import { StatusArray } from '@core/store/status-array';
import { TimeFormatService } from '@core/time/time-format.service';
import { ChatService } from '@repositories/chat/chat.service';
import { EventState } from '@repositories/event/event-fields';
import { EventModel, EventService } from '@repositories/event/event.service';
import { EventType, isVideocall } from '@repositories/organization/event-type';
import { OrganizationService } from '@repositories/organization/organization.service';
import { TagComponent } from '@ui-kit/tags/tag.component';
import { isSameMonth } from 'date-fns';
import { distinctUntilChanged, map, Observable, of, startWith, switchMap } from 'rxjs';
import type { BlurbAction, InvitationItem } from '../chat-view';
import { AgendaEntry, StatusBadge, statusBadge } from './invitation-badge';
import { invitationText } from './invitation-text';
import { StreakContainerComponent } from './streak-container.component';
import { TimeLineComponent } from './time-line.component';
import { UserAgendaService } from './user-agenda.service';

/** An invitation to a meeting, with the meeting. */
@Component({
  selector: 'kiv-chat-lib-event-invitation-blurb',
  imports: [MatButton, MatIcon, StreakContainerComponent, TagComponent, TimeLineComponent],
  templateUrl: './event-invitation-blurb.component.html',
  styleUrl: './event-invitation-blurb.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class EventInvitationBlurbComponent {
  readonly item = input.required<InvitationItem>();
  readonly action = output<BlurbAction>();

  private readonly locale = inject(LocaleService).acceptLanguage();
  private readonly times = inject(TimeFormatService);
  private readonly login = inject(LoginService);
  private readonly chats = inject(ChatService);
  private readonly events = inject(EventService);
  private readonly organizations = inject(OrganizationService);
  private readonly agenda = inject(UserAgendaService);

  private readonly eventId = computed(() => this.item().blurb.eventId);
  protected readonly event = toSignal(toObservable(this.eventId).pipe(switchMap((id) => this.events.eventModel(id, true))));
  protected readonly isCancelled = computed(() => this.event()?.eventState === EventState.CANCELED);
  protected readonly badge = toSignal(
    toObservable(this.event).pipe(
      switchMap((event) => (event?.isNormal() ? this.badgeOf(event, this.item().blurb.chatId) : of(undefined))),
    ),
  );

  /** The event for whose VIP meetings somebody has applied. */
  private readonly orgId = computed(() => {
    const { eventType } = this.item().blurb;
    return eventType === EventType.VIP_SPOT || eventType === EventType.PHONE_VIP_SPOT ? this.event()?.orgId : undefined;
  });
  private readonly org = toSignal(
    toObservable(this.orgId).pipe(switchMap((id) => (id ? this.organizations.organizationModel(id, true) : of(undefined)))),
  );
  protected readonly sentence = computed(() => {
    const { blurb, sender } = this.item();
    return sender.name && invitationText(blurb, sender.name, this.org()?.name);
  });

  /** Undefined while the time is not decided. */
  protected readonly when = computed(() => {
    const event = this.event();
    const period = event?.period ?? event?.periodCollection.periods[0];
    if (!period || event?.isTimePoll) return undefined;
    const { start } = period;
    return {
      label: formatDate(start, isSameMonth(start, new Date()) ? 'EEE' : 'LLL', this.locale),
      day: formatDate(start, 'd', this.locale),
      fullDate: formatDate(start, 'fullDate', this.locale),
      times: period.isTimed ? this.times.formatTimes(period) : '',
    };
  });
  protected readonly facts = computed(() => {
    const event = this.event();
    if (!event) return '';
    const due = formatDate(event.dueDate, 'short', this.locale);
    const time = event.isTimePoll
      ? $localize`:@@chat_lib.event-invitation-blurb.event_box.poll:Vote until ${due}:date:`
      : this.when()?.times;
    const place = isVideocall(event.eventType)
      ? $localize`:@@chat_lib.event-invitation-blurb.event_box.video_call:Video call`
      : event.placeAndAddress;
    return [time, place].filter(Boolean).join(' · ');
  });

  private badgeOf(event: EventModel, chatId: ChatId): Observable<StatusBadge | undefined> {
    return this.chats.chatModel(chatId, false).pipe(
      map((chat) => chat?.members),
      startWith(undefined),
      distinctUntilChanged(),
      switchMap((members = []) => {
        const badge = (agenda: StatusArray<AgendaEntry>) => statusBadge(event, this.login.accountId(), members, agenda);
        const known = badge(StatusArray.makeInitial());
        return known ? of(known) : this.agenda.entries.pipe(map(badge), startWith(undefined));
      }),
    );
  }
}
