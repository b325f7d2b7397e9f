/*
 * Connects the view model of a session's page with its template, the mobile header and the columns
 * beside the session. The view comes in as a signal, and events go back to the view model's
 * handle. Since the component outlives a switch of sessions, whatever belongs to one session is
 * computed from the id in the current view. The constructor also reopens the chat column for a
 * user who left it open, and connects the scrolling area to the id.
 */
import { NgTemplateOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, effect, ElementRef, inject, viewChild } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MatButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { ChatId } from '@core/ids/chat-id';
import { ConversationComponent } from '@features/chat/shared/conversation/conversation.component';
import { UnsentTextComponent } from '@features/chat/shared/input/unsent-text.component';
import { ScreenVisits } from '@navigation/history/screen-visits.service';
import { showMobileHeader } from '@navigation/mobile/show-mobile-header';
import { KeptNoteComponent } from '@ui-kit/favorites/kept-note.component';
import { CenterContainerComponent } from '@ui-kit/layout/center-container.component';
import { ContentContainerComponent } from '@ui-kit/layout/content-container.component';
import { ScrollRestoreDirective } from '@ui-kit/layout/scroll-restore.directive';
import { showFromTop } from '@ui-kit/layout/show-from-top';
import { SidebarContainerComponent } from '@ui-kit/layout/sidebar-container.component';
import { EmptyStateComponent } from '@ui-kit/list-states/empty-state.component';
import { LoadErrorComponent } from '@ui-kit/list-states/load-error.component';
import { absenceTexts } from '../shared/absence-texts';
import { ProgramSidebarComponent } from '../shared/sidebar/program-sidebar.component';
import { LectureSidePanelComponent } from './blocks/lecture-side-panel.component';
import { LectureSkeletonComponent } from './blocks/lecture-skeleton.component';
import { LectureSurveyComponent } from './blocks/lecture-survey.component';
import { chatOptions } from './lecture-chat';
import { LectureDetailComponent } from './lecture-detail.component';
import { leftTabs } from './lecture-tab';
import { ProgramDetailViewModel } from './program-detail.view-model';

/** The page of a session. On a desktop it is between the list of sessions and its chat or survey, and is kept when the user switches sessions. */
@Component({
  selector: 'kiv-program-lib-detail',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    CenterContainerComponent,
    ContentContainerComponent,
    ConversationComponent,
    EmptyStateComponent,
    KeptNoteComponent,
    LectureDetailComponent,
    LectureSidePanelComponent,
    LectureSkeletonComponent,
    LectureSurveyComponent,
    LoadErrorComponent,
    MatButton,
    MatIcon,
    NgTemplateOutlet,
    ProgramSidebarComponent,
    ScrollRestoreDirective,
    SidebarContainerComponent,
    UnsentTextComponent,
  ],
  providers: [ProgramDetailViewModel],
  templateUrl: './program-detail.component.html',
  styleUrl: './program-detail.component.scss',
})
export class ProgramDetailViewComponent {
  private readonly visits = inject(ScreenVisits);
  protected readonly viewModel = inject(ProgramDetailViewModel);
  /**
   * requireSync throws if no value is there on subscription. The view model meets this by starting
   * each session with a LOADING view.
   */
  protected readonly view = toSignal(this.viewModel.view, { requireSync: true });
  protected readonly isPhone = this.viewModel.isPhone;
  protected readonly absenceTexts = absenceTexts;
  protected readonly chatOptions = chatOptions;
  /**
   * Contains the id, so that two sessions shown by the same component have different places.
   */
  protected readonly place = computed(() => this.visits.start() + this.orgEventId());
  /** Of the column beside the session, if there is one. */
  protected readonly sideLabel = computed(() => {
    // A survey takes precedence over the chat. With neither a survey nor a chatId there is no
    // label, even if a chatLabel exists, and the same holds while the session is loading.
    const { survey, chatId, chatLabel } = this.view().lecture ?? {};
    return survey?.label ?? (chatId && chatLabel);
  });
  /**
   * Derived from the id alone, so it is known before the session has loaded. The computed signals
   * above and here may use orgEventId, declared further down, because their functions run only
   * when they are read.
   */
  protected readonly chatId = computed(() => ChatId.fromOrgEventId(this.orgEventId()));
  /**
   * Undefined as long as the template does not show the column.
   */
  protected readonly side = viewChild<SidebarContainerComponent>('side');
  protected readonly sessions = viewChild<SidebarContainerComponent>('sessions');

  /**
   * Passes on a change only when the id is another one. New views of the same session, such as
   * after a change of favourite, do not reach what depends on it.
   */
  private readonly orgEventId = computed(() => this.view().orgEventId);
  private readonly scroller = viewChild('scroller', { read: ElementRef<HTMLElement> });
  private readonly detail = viewChild(LectureDetailComponent);

  constructor() {
    // Read once in the constructor: leftTabs injects its services, and the shared last tab is
    // overwritten as soon as an effect of lectureTab runs. Example: a tablet is turned while the
    // chat tab is open, so the last entry has isPhone true and tab CHAT. Asked with false for the
    // same session, it answers CHAT, and the column opens.
    let opensSide = !this.isPhone && leftTabs()(this.view().orgEventId, false) === 'CHAT';
    // Waits for the column, which does not exist until the session is shown, and runs again when
    // it appears.
    effect(() => {
      const side = this.side();
      if (!side || !opensSide) return;
      // Cleared before opening, so this happens once. Otherwise a column created anew later would
      // open again after the user had closed it.
      opensSide = false;
      side.isOpen.set(true);
    });
    // The first function supplies the current header, the second sends its buttons' events the
    // same way as those of the page.
    showMobileHeader(
      () => this.view().header,
      (event) => this.viewModel.handle(event),
    );
    // The element is handed over as a function because view queries have no result yet in the
    // constructor.
    showFromTop(this.orgEventId, () => this.scroller()?.nativeElement, this.sessions);
  }

  /**
   * It toggles, so it is meant for an open column. The focus then moves to the session's button
   * for the column, as it would otherwise be lost with the closed content.
   */
  protected closeSide(): void {
    this.side()?.toggle();
    this.detail()?.sideButton()?.focus();
  }
}
