/*
 * Renders one session from a ready-made `LectureDetailView` and works out which tabs exist and
 * which one is open. The view and the layout come in as signal inputs; `tabs` condenses them for
 * `lectureTab`, whose `tab` then feeds the host classes and `makeRoom`. Events leave through
 * `action` and `sideToggle`, so the state behind them belongs to the parent.
 */
import { NgTemplateOutlet } from '@angular/common';
import {
  afterNextRender,
  ChangeDetectionStrategy,
  Component,
  computed,
  ElementRef,
  inject,
  Injector,
  input,
  output,
  viewChild,
} from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MatButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { ChatId } from '@core/ids/chat-id';
import { LazyPhoneCallService } from '@features/calls/shared/lazy-phone-call.service';
import { ConversationComponent } from '@features/chat/shared/conversation/conversation.component';
import { UnsentTextComponent } from '@features/chat/shared/input/unsent-text.component';
import { ChatNewsDotComponent } from '@features/chat/shared/reading/news-dot.component';
import { PhoneService } from '@repositories/phone/phone.service';
import { FavoriteButtonComponent } from '@ui-kit/controls/favorite-button.component';
import { FavoriteNotesComponent } from '@ui-kit/favorites/favorite-notes.component';
import { TabsModule } from '@ui-kit/material/tabs';
import { TagComponent } from '@ui-kit/tags/tag.component';
import { AttendeeListComponent } from '../attendees/attendee-list.component';
import { LectureActionsComponent } from '../shared/participation/lecture-actions.component';
import { LectureAboutComponent } from './blocks/lecture-about.component';
import { LectureCoverComponent } from './blocks/lecture-cover.component';
import { LectureDayComponent } from './blocks/lecture-day.component';
import { LectureStatsComponent } from './blocks/lecture-stats.component';
import { VideoLanguageComponent } from './blocks/video-language.component';
import { chatOptions } from './lecture-chat';
import type { LectureDetailEvent, LectureDetailView } from './lecture-detail-view';
import { type LectureTab, lectureTab, type LectureTabs } from './lecture-tab';

/** A session: its cover, its summary and its tabs. On a phone the summary is part of the first tab. */
@Component({
  selector: 'kiv-lecture-detail-lib-lecture-detail',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    AttendeeListComponent,
    ChatNewsDotComponent,
    ConversationComponent,
    FavoriteButtonComponent,
    FavoriteNotesComponent,
    LectureAboutComponent,
    LectureActionsComponent,
    LectureCoverComponent,
    LectureDayComponent,
    LectureStatsComponent,
    MatButton,
    MatIcon,
    NgTemplateOutlet,
    TabsModule,
    TagComponent,
    UnsentTextComponent,
    VideoLanguageComponent,
  ],
  templateUrl: './lecture-detail.component.html',
  styleUrl: './lecture-detail.component.scss',
  host: { '[class.phone]': 'isPhone()', '[class.shows-list]': "tab() !== 'DETAILS'", '[class.player-on-top]': 'isPlayerOnTop()' },
})
export class LectureDetailComponent {
  private readonly injector = inject(Injector);
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  /**
   * Being required, it has no value during construction, and a read then would throw. The fields
   * derived from it therefore read it inside `computed`.
   */
  readonly view = input.required<LectureDetailView>();
  readonly isPhone = input(false);
  /** Names the chat or survey that a desktop can show beside the session. */
  readonly sideLabel = input<string>();
  /**
   * Read-only in here: a `sideToggle` changes nothing until the parent sets this anew.
   */
  readonly isSideOpen = input(false);
  /** The user has opened the chat where it has little room. */
  readonly isChatBeside = input(false);
  readonly action = output<LectureDetailEvent>();
  readonly sideToggle = output();

  readonly sideButton = viewChild<MatButton>('sideButton');

  /** On a phone, a live video stays on the screen while the user scrolls and changes the tab. */
  protected readonly isPlayerOnTop = computed(() => this.isPhone() && this.view().isLive && !!this.view().video);
  protected readonly isCallStarting = toSignal(inject(LazyPhoneCallService).inProgress);
  private readonly call = toSignal(inject(PhoneService).entered);
  /**
   * Until `entered` has emitted, `call()` is undefined and this is false. The `===` counts on
   * equal chat ids being the identical value.
   */
  protected readonly isInCall = computed(() => this.call()?.chatId === ChatId.fromOrgEventId(this.view().orgEventId));
  protected readonly chatOptions = chatOptions;
  /**
   * A view with `chatId` and `showAttendeesTab` gives DETAILS, CHAT, ATTENDEES on a phone, but
   * DETAILS, ATTENDEES on a desktop. A `closedChatId` adds no tab, so CHAT can turn up while the
   * page is open. Each run returns a new object, which counts as a change even if no field
   * differs.
   */
  protected readonly tabs = computed((): LectureTabs => {
    const { orgEventId, chatId, isLive, showAttendeesTab } = this.view();
    const tabs: LectureTab[] = ['DETAILS'];
    if (this.isPhone() && chatId) tabs.push('CHAT');
    if (showAttendeesTab) tabs.push('ATTENDEES');
    return {
      session: orgEventId,
      tabs,
      isLive,
      isPlayerOnTop: this.isPlayerOnTop(),
      isPhone: this.isPhone(),
      isChatBeside: this.isChatBeside(),
    };
  });
  /**
   * Has to stand after `tabs` and before the two fields that unpack it, because fields are
   * initialised in order.
   */
  private readonly openTab = lectureTab(this.tabs);
  protected readonly tab = this.openTab.tab;
  protected readonly selectTab = this.openTab.select;
  protected readonly tabLabels = computed((): Readonly<Record<LectureTab, string>> => ({
    DETAILS: $localize`:@@lecture_detail_lib.tab.details:Details`,
    CHAT: this.view().chatLabel,
    ATTENDEES: $localize`:@@lecture_detail_lib.tab.attendees:Attendees`,
  }));

  /** Whoever opens a list on a phone, or writes there, gets all of it: in a low window, what is above the tabs scrolls away. */
  protected makeRoom(): void {
    if (!this.isPhone() || this.tab() === 'DETAILS') return;
    // The height is measured after the next render, when the list just opened is in the DOM. The
    // injector is passed because an event handler runs outside an injection context. `scrollTo`
    // clamps its target: with 1000 pixels of content in a parent of 600, asking for 1000 stops at
    // 400, the very end.
    afterNextRender(() => this.element.parentElement?.scrollTo(0, this.element.scrollHeight), { injector: this.injector });
  }
}
