import { ChangeDetectionStrategy, Component, computed, inject, Injector, signal } from '@angular/core';
import { ChatId } from '@core/ids/chat-id';
import { LoginService } from '@core/session/login.service';
import { StatusArray } from '@core/store/status-array';
import { ClockService } from '@core/time/clock.service';
import { MINUTE } from '@core/time/time-units';
import { InvitationReplyService } from '@features/agenda/shared/invitation-reply.service';
import { UpcomingCalendarEventsService } from '@features/agenda/shared/upcoming-calendar-events.service';
import type { BlurbAction, BlurbCollectionOptions, BlurbDisplayStyle } from '@features/chat/shared/chat-view';
import type { BlurbCollectionView } from '@features/chat/shared/list/blurb-collection.view-model';
import { BlurbListComponent } from '@features/chat/shared/list/blurb-list.component';
import { ListItems } from '@features/chat/shared/list/list-items';
import { blurbFromJson } from '@repositories/chat/blurb-json';
import type { BlurbModel, SendProgress } from '@repositories/chat/blurb-model';
import { BlurbService } from '@repositories/chat/blurb.service';
import { ChatUploadFilesModel } from '@repositories/chat/chat-upload-files';
import { ContactService } from '@repositories/contact/contact.service';
import { SignedUrlService } from '@repositories/file/signed-url.service';
import { ButtonToggleModule } from '@ui-kit/material/button-toggle';
import { of } from 'rxjs';
import { messages } from '../samples/messages';
import { people } from '../samples/people';
import { putMeetings } from '../samples/put-samples';
import { SampleComponent } from './sample.component';

const { accountId } = people.guest;
const chatId = ChatId.fromPairId(people.host.accountId, accountId);
const now = Date.now();

function own(preview: string, more?: { readonly progress: SendProgress; readonly files?: ChatUploadFilesModel }): BlurbModel {
  const blurbType = more?.files ? 'FILE' : 'TEXT';
  return { ...blurbFromJson({ blurbId: preview, blurbType, accountId, preview, time: now }, chatId, accountId), ...more };
}

const pick = { caption: '', filename: 'route-maps.pdf', blob: new Blob(), isOriginal: true };

/** What can become of an own message. */
const sent = [
  own('That is exactly what we are looking for. Shall we take half an hour tomorrow?'), // the others have read it
  own('I am in Hall 1'),
  own('On my way', { progress: { progressId: 'text', status: 'SENDING' } }),
  own('By the coffee bar', { progress: { progressId: 'failed', status: 'FAILED', error: 'There is no connection.' } }),
  own('The maps', {
    progress: { progressId: 'upload', status: 'SENDING' },
    files: ChatUploadFilesModel.fromPicks('', [pick]).with(pick, { percent: 42 }),
  }),
].map((it, index) => ({ ...it, time: new Date(now + index * 15 * MINUTE) })); // each stands by itself

const blurbs = [...messages.map((json) => blurbFromJson(json, chatId, accountId)), ...sent].reverse();

@Component({
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [BlurbListComponent, ButtonToggleModule, SampleComponent],
  providers: [
    { provide: LoginService, useValue: { accountId: () => accountId, isLoggedIn: () => true } },
    { provide: UpcomingCalendarEventsService, useValue: { eventsAndEnrollments: of({ busy: new StatusArray([], 'COMPLETE') }) } },
    { provide: InvitationReplyService, useValue: { reply: async () => true } },
    { provide: BlurbService, useValue: { complete: () => undefined } },
    {
      provide: SignedUrlService,
      useValue: { blurb: () => of({ name: '', url: '/sample/media/photos/depot.jpg', expires: new Date(now) }) },
    },
  ],
  template: `
    <mat-button-toggle-group aria-label="Style" [value]="displayStyle()" (change)="displayStyle.set($event.value)">
      @for (style of styles; track style) {
        <mat-button-toggle [value]="style">{{ style }}</mat-button-toggle>
      }
    </mat-button-toggle-group>
    <mv-sample [caption]="last() || 'Press anything in a message: what it asks for appears here'">
      <div [class]="displayStyle()">
        <kiv-chat-lib-blurb-list [view]="view()" [options]="options()" (action)="show($event)" />
      </div>
    </mv-sample>
  `,
  styles: `
    mat-button-toggle-group {
      justify-self: start;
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

  private readonly contacts = new Map(
    inject(ContactService)
      .put('', Object.values(people), {})
      .map((it) => [it.accountId, it]),
  );
  private readonly listItems = new ListItems(inject(ClockService).here);

  protected readonly options = computed((): BlurbCollectionOptions => ({
    displayStyle: this.displayStyle(),
    direction: 'BOTTOM_UP',
    isInPage: true,
  }));
  protected readonly view = computed((): BlurbCollectionView => {
    const data = { blurbs, isComplete: true, readUntil: new Date(now), contacts: this.contacts, options: this.options() };
    return { chatId, status: 'READY', items: this.listItems.of(data), older: 'NONE' };
  });

  constructor() {
    putMeetings(inject(Injector), accountId);
  }

  protected show(action: BlurbAction): void {
    this.last.set(Object.values(action).join(' · '));
  }
}
