import { inject, Injectable } from '@angular/core';
import { ChatType } from '@core/ids/chat-id';
import { chatIdOf } from '@core/ids/chat-id-of';
import type { EntityModel } from '@core/store/model';
import { UserAction } from '@core/view-model/user-action';
import { ChatNameService } from '@features/chat/shared/names/chat-name.service';
import { HistoryRouteService } from '@navigation/history/history-route.service';
import type { MobileHeader } from '@navigation/mobile/show-mobile-header';
import { injectScreen } from '@navigation/screens/inject-screen';
import { ChatService } from '@repositories/chat/chat.service';
import { EventService } from '@repositories/event/event.service';
import { EventLectureService, type LectureModel } from '@repositories/lecture/lecture.service';
import { PhoneService } from '@repositories/phone/phone.service';
import { combineLatest, map, type Observable, of, startWith, tap } from 'rxjs';
import { LazyPhoneCallService } from '../shared/lazy-phone-call.service';

export interface CallEntryView {
  readonly title: string;
  readonly header: MobileHeader;
  readonly isBusy: boolean;
  /** It is a call of others. */
  readonly isForbidden: boolean;
  /** There is nothing to enter: the user is in this call, or would leave another one for a test. */
  readonly isInCall: boolean;
}

/** Enters the call of a chat. Without a chat, it is a test call. */
@Injectable()
export class CallEntryViewModel {
  private readonly calls = inject(LazyPhoneCallService);
  private readonly history = inject(HistoryRouteService);
  private readonly lectures = inject(EventLectureService);
  private readonly meetings = inject(EventService);
  private readonly chats = inject(ChatService);
  private readonly entering = new UserAction();

  private readonly screen = injectScreen();
  /** Its provider has to be known before the press, which may open a new tab. */
  private lecture?: LectureModel;

  readonly chatId = chatIdOf(this.screen.params.chatId ?? '');
  readonly isTest = !this.screen.params.chatId;
  /** The link names no chat. */
  readonly isInvalid = !this.isTest && !this.chatId;
  readonly isPhone = this.screen.isPhone;

  readonly view: Observable<CallEntryView> = combineLatest([
    this.chatId ? inject(ChatNameService).name(this.chatId).pipe(startWith('')) : of(''),
    this.chatId?.chatType === ChatType.LECTURE
      ? this.lectures.lectureModel(this.chatId.orgEventId(), true).pipe(
          startWith(undefined),
          tap((lecture) => (this.lecture = lecture)),
        )
      : of(null),
    this.place().pipe(
      map((it) => !!it && !it.isNormal() && !it.isSpecialNetwork()),
      startWith(false),
    ),
    this.entering.state,
    inject(PhoneService).entered,
  ]).pipe(
    map(([name, lecture, isForbidden, { inProgress }, phone]) => {
      const title = name || this.screen.title;
      return {
        ...{ title, header: { title, showGoBackButton: true } },
        isForbidden,
        isBusy: inProgress || lecture === undefined,
        isInCall: !inProgress && !!phone && (this.isTest || phone.chatId === this.chatId),
      };
    }),
  );

  /** A failure is shown to the user, who can try again. */
  enter(): void {
    this.entering.run(async () => {
      if (await this.call()) await this.history.up();
    });
  }

  /** Whoever may see it may be in its call. */
  private place(): Observable<Pick<EntityModel, 'isNormal' | 'isSpecialNetwork'> | undefined> {
    const { chatId } = this;
    switch (chatId?.chatType) {
      case undefined:
        return of(undefined);
      case ChatType.LECTURE:
        return this.lectures.lectureModel(chatId!.orgEventId(), true);
      case ChatType.EVENT:
      case ChatType.MEET:
        return this.meetings.eventModel(chatId!.eventId(), true);
      default:
        return this.chats.chatModel(chatId!, true);
    }
  }

  private call(): Promise<boolean> {
    const { chatId } = this;
    switch (chatId?.chatType) {
      case undefined:
        return this.calls.testCall();
      case ChatType.EVENT:
      case ChatType.MEET:
      case ChatType.LECTURE:
        return this.calls.createEvent({ chatId: chatId!, eventId: chatId!.eventId(), phoneType: this.lecture?.phoneType });
      default:
        return this.calls.create({ chatId: chatId!, joinImmediately: true });
    }
  }
}
