import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { ChatId } from '@core/ids/chat-id';
import { LoginService } from '@core/session/login.service';
import { StatusArray } from '@core/store/status-array';
import { ClockService } from '@core/time/clock.service';
import { DAY, MINUTE } from '@core/time/time-units';
import { InvitationReplyService } from '@features/agenda/shared/invitation-reply.service';
import { UpcomingCalendarEventsService } from '@features/agenda/shared/upcoming-calendar-events.service';
import type {
  BlurbAction,
  BlurbDisplayStyle,
  DeliveryStatus,
  EmailItem,
  FutureItem,
  InvitationItem,
  SenderView,
  StreakBlurb,
  StreakItem,
  SystemItem,
  UploadItem,
} from '@features/chat/shared/chat-view';
import { EmailBlurbComponent } from '@features/chat/shared/messages/email-blurb.component';
import { EventInvitationBlurbComponent } from '@features/chat/shared/messages/event-invitation-blurb.component';
import { FutureBlurbComponent } from '@features/chat/shared/messages/future-blurb.component';
import { SimpleSysBlurbComponent } from '@features/chat/shared/messages/simple-sys-blurb.component';
import { StreakComponent } from '@features/chat/shared/messages/streak.component';
import { systemText } from '@features/chat/shared/messages/system-text';
import { UploadProgressBlurbComponent } from '@features/chat/shared/messages/upload-progress-blurb.component';
import { PeriodBallotService } from '@repositories/ballot/period-ballot.service';
import type { SendProgress, TextBlurb } from '@repositories/chat/blurb-model';
import { BlurbType } from '@repositories/chat/blurb-type';
import { ChatUploadFilesModel } from '@repositories/chat/chat-upload-files';
import { messageFontSize, messageMarkup } from '@repositories/chat/message-markup';
import type { EventJson } from '@repositories/event/event.api';
import { EventService } from '@repositories/event/event.service';
import { Reply } from '@repositories/event/meeting-fields';
import { SignedUrlService } from '@repositories/file/signed-url.service';
import { EventType } from '@repositories/organization/event-type';
import { ButtonToggleModule } from '@ui-kit/material/button-toggle';
import { of } from 'rxjs';
import { SampleComponent } from './sample.component';

const time = new Date();
const chatId = ChatId.fromPairId('anna', 'ingrid');
const me: SenderView = { display: 'MYSELF', accountId: 'anna', name: 'Anna Berger', photo: 'people/myself.svg' };
const ingrid: SenderView = { display: 'REMOTE', accountId: 'ingrid', name: 'Ingrid Solheim', photo: 'people/anybody.svg' };
const names = new Map([me, ingrid].map(({ accountId, name }) => [accountId, { nameOrEmail: name, isMyself: accountId === 'anna' }]));

let count = 0;
function blurb(sender: SenderView, progress?: SendProgress) {
  const blurbId = `${++count}`;
  return { chatId, blurbId, trackBy: blurbId, accountId: sender.accountId, isMyself: sender === me, time, isComplete: true, progress };
}

function text(sender: SenderView, fulltext: string, progress?: SendProgress, html = messageMarkup(fulltext)): StreakBlurb {
  const fontSize = messageFontSize(fulltext);
  return { ...blurb(sender, progress), blurbType: BlurbType.TEXT, preview: fulltext, fulltext, html, fontSize };
}

const failed: SendProgress = { progressId: 'failed', status: 'FAILED', error: 'There is no connection.' };
const lines = Array.from({ length: 24 }, (_, i) => `Row ${i + 1}: a crate of apples, to be at the ring road before six.`);
const paragraph = 'We have two empty depots near the ring road, and nobody to run them. ';

/** The runs of messages, each with its sender and what has become of it. */
const streaks: readonly (readonly [SenderView, DeliveryStatus, readonly StreakBlurb[]])[] = [
  [ingrid, 'NONE', [text(ingrid, `I liked your question about shared depots. ${paragraph}`), text(ingrid, 'Coffee is on the city.')]],
  [me, 'READ', [text(me, 'That is exactly what we are looking for. Shall we take half an hour tomorrow?')]],
  [me, 'SENT', [text(me, 'Tomorrow at *nine*, then:\n- the route maps\n- the _night_ timetable\n\n> Coffee is on the city.')]],
  [me, 'SENDING', [text(me, 'On my way')]],
  [me, 'FAILED', [text(me, 'I am in Hall 1'), text(me, 'By the coffee bar', failed)]],
  [ingrid, 'NONE', [text(ingrid, '👍🎉')]],
  [
    ingrid,
    'NONE',
    [
      {
        ...blurb(ingrid),
        blurbType: BlurbType.IMAGE,
        caption: 'The depot at four in the morning',
        mobileWidth: 300,
        mobileHeight: 200,
        desktopWidth: 450,
        desktopHeight: 300,
        isOriginal: false,
      },
      { ...blurb(ingrid), blurbType: BlurbType.VIDEO, caption: '' },
      {
        ...blurb(ingrid),
        blurbType: BlurbType.FILE,
        caption: '',
        file: { filename: 'route-maps.pdf', mimeType: 'application/pdf', size: 1_240_000 },
      },
    ],
  ],
  [
    ingrid,
    'NONE',
    [
      {
        ...(text(ingrid, 'Our plan: https://example.test/depots. Questions to depots@example.test') as TextBlurb),
        blurbType: BlurbType.LINK,
        link: {
          url: 'https://example.test/depots',
          domain: 'example.test',
          title: 'Shared depots for the last mile',
          description: 'Four haulers, two halls and one timetable: what a year of sharing has shown.',
          imageUrl: '/sample/media/photos/depot.jpg',
        },
      },
    ],
  ],
  [ingrid, 'NONE', [text(ingrid, 'x'.repeat(400)), text(ingrid, 'مرحبا، هل نلتقي غدا؟\nSee you there')]],
];

const tomorrow = time.getTime() + DAY;
const period = { start: tomorrow, end: tomorrow + 30 * MINUTE };
const meeting: EventJson = {
  eventId: 'depots',
  mtime: 0,
  eventType: 'GENERIC',
  eventState: 'SCHEDULED',
  name: 'Two empty depots',
  place: 'Meeting point 4, Hall 1',
  creator: 'anna',
  period,
};
/** Who has sent the invitation, and the meeting. */
const meetings: readonly (readonly [SenderView, EventJson])[] = [
  [me, meeting],
  [ingrid, { ...meeting, eventId: 'call', eventType: 'VIDEOCALL', name: 'The night timetable', creator: 'ingrid', rsvp: { anna: 'YES' } }],
  [ingrid, { ...meeting, eventId: 'cancelled', eventState: 'CANCELED', creator: 'ingrid' }],
  [
    ingrid,
    {
      ...{ ...meeting, eventId: 'invitation', creator: 'ingrid', rsvp: { ingrid: 'YES', anna: 'NONE' } },
      description: '<p>I will bring the route maps. Could you ask who has the keys?</p>',
    },
  ],
  [
    ingrid,
    {
      ...meeting,
      ...{ eventId: 'poll', eventState: 'VOTING', creator: 'ingrid', period: undefined, dueDate: tomorrow },
      rsvp: { ingrid: 'YES', anna: 'NONE', ben: 'NONE' },
    },
  ],
];

@Component({
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    ButtonToggleModule,
    EmailBlurbComponent,
    EventInvitationBlurbComponent,
    FutureBlurbComponent,
    SampleComponent,
    SimpleSysBlurbComponent,
    StreakComponent,
    UploadProgressBlurbComponent,
  ],
  providers: [
    { provide: LoginService, useValue: { accountId: () => 'anna', isLoggedIn: () => true } },
    { provide: UpcomingCalendarEventsService, useValue: { eventsAndEnrollments: of({ busy: new StatusArray([], 'COMPLETE') }) } },
    { provide: PeriodBallotService, useValue: { ballotModel: () => of({ hasVoted: () => false }) } },
    { provide: InvitationReplyService, useValue: { reply: async () => true } },
    { provide: SignedUrlService, useValue: { blurb: () => of({ name: '', url: '/sample/media/photos/depot.jpg', expires: time }) } },
  ],
  template: `
    <mat-button-toggle-group aria-label="Style" [value]="displayStyle()" (change)="displayStyle.set($event.value)">
      @for (style of styles; track style) {
        <mat-button-toggle [value]="style">{{ style }}</mat-button-toggle>
      }
    </mat-button-toggle-group>
    <mv-sample [caption]="last() || 'Press anything in a message: here stands what it asks for'">
      <div [class]="displayStyle()">
        @for (item of streaks(); track item.trackBy) {
          <kiv-chat-lib-streak [item]="item" (action)="show($event)" />
        }
        <kiv-chat-lib-email-blurb [item]="email()" (action)="show($event)" />
        @for (item of invitations(); track item.trackBy) {
          <kiv-chat-lib-event-invitation-blurb [item]="item" (action)="show($event)" />
        }
        <kiv-chat-lib-upload-progress-blurb [item]="upload()" (action)="show($event)" />
        @for (item of sentences; track item.trackBy) {
          <kiv-chat-lib-simple-sys-blurb [item]="item" (action)="show($event)" />
        }
        <kiv-chat-lib-future-blurb [item]="future" />
      </div>
    </mv-sample>
  `,
  styles: `
    mat-button-toggle-group {
      justify-self: start;
    }

    div {
      display: grid;
      grid-template-columns: minmax(0, 1fr);
      gap: var(--mv-4);
    }

    .CONDENSED {
      max-width: 390px;
    }

    .COMMENT {
      max-width: 300px;
    }
  `,
})
export class MessagesSection {
  protected readonly styles: readonly BlurbDisplayStyle[] = ['WIDE', 'CONDENSED', 'COMMENT'];
  protected readonly displayStyle = signal<BlurbDisplayStyle>('WIDE');
  protected readonly last = signal('');

  protected readonly streaks = computed(() =>
    streaks.map(([sender, delivery, blurbs]): StreakItem => ({
      ...this.written(sender, delivery),
      modelType: 'STREAK',
      trackBy: blurbs.map((it) => it.trackBy).join('/'),
      blurbs,
    })),
  );

  protected readonly email = computed((): EmailItem => ({
    ...this.written(ingrid),
    modelType: 'EMAIL',
    trackBy: 'email',
    blurb: {
      ...(text(ingrid, lines.join('\n\n'), undefined, lines.map((it) => `<p class="msg_p">${it}</p>`).join('')) as TextBlurb),
      blurbType: BlurbType.EMAIL,
      subject: 'Timetable of the night deliveries',
      isReply: false,
      hasAttachments: false,
    },
  }));

  protected readonly invitations = computed(() =>
    meetings.map(([sender, { eventId, eventType, period }]): InvitationItem => ({
      ...this.written(sender, sender === me ? 'READ' : 'NONE'),
      modelType: 'EVENT_INVITATION',
      trackBy: eventId,
      blurb: {
        ...blurb(sender),
        blurbType: BlurbType.PAIR_EVENT_INVITATION,
        eventId,
        eventType: EventType.fromJson(eventType),
        isPoll: !period,
      },
    })),
  );

  protected readonly upload = computed((): UploadItem => {
    const pick = { caption: '', filename: 'route-maps.pdf', blob: new Blob(), isOriginal: true };
    const files = ChatUploadFilesModel.fromPicks('', [pick]).with(pick, { percent: 64 });
    return {
      ...this.written(me, 'SENDING'),
      modelType: 'UPLOAD_PROGRESS',
      trackBy: 'upload',
      blurb: { ...blurb(me, { progressId: 'upload', status: 'SENDING' }), blurbType: BlurbType.FILE, files },
    };
  });

  protected readonly sentences: readonly SystemItem[] = [
    { ...blurb(ingrid), blurbType: BlurbType.SYS_CHANGE_MEMBERS, oldMembers: [], newMembers: [], added: ['anna'], removed: [] } as const,
    { ...blurb(ingrid), blurbType: BlurbType.SYS_PHONE_MISSED } as const,
    { ...blurb(ingrid), blurbType: BlurbType.SYS_EVENT_RSVP, reply: Reply.YES, chatId: ChatId.fromEventId('depots') } as const,
  ].map((it) => ({ modelType: 'SIMPLE_SYS', trackBy: it.blurbId, date: time, ...systemText(it, names, inject(ClockService).here) }));

  protected readonly future: FutureItem = {
    modelType: 'FUTURE',
    trackBy: 'future',
    blurb: { ...blurb(ingrid), blurbType: BlurbType.UNKNOWN },
  };

  constructor() {
    inject(EventService).put(
      '',
      meetings.map(([, meeting]) => meeting),
      {},
    );
  }

  protected show(action: BlurbAction): void {
    this.last.set(Object.values(action).join(' · '));
  }

  private written(sender: SenderView, delivery: DeliveryStatus = 'NONE') {
    return { sender, delivery, date: time, displayStyle: this.displayStyle() };
  }
}
