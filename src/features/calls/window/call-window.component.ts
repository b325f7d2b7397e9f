import {
  afterNextRender,
  afterRenderEffect,
  ChangeDetectionStrategy,
  Component,
  computed,
  effect,
  type ElementRef,
  inject,
  signal,
  viewChild,
} from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { MatButton, MatIconButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { DeviceDetectService } from '@core/config/device-detect.service';
import { isBack } from '@core/leaving/back.service';
import type { BlurbCollectionOptions } from '@features/chat/shared/chat-view';
import { ConversationComponent } from '@features/chat/shared/conversation/conversation.component';
import { ChatIconComponent } from '@features/chat/shared/names/chat-icon.component';
import { OpenChats } from '@features/chat/shared/reading/open-chats';
import { ChatNewsDotComponent } from '@features/chat/shared/reading/news-dot.component';
import { AvOverlayService } from '@ui-kit/av-overlay/av-overlay.service';
import { focusPlace } from '@ui-kit/layout/focus-place';
import { MovableDirective } from '@ui-kit/layout/movable.directive';
import { MoveHandleComponent } from '@ui-kit/layout/move-handle.component';
import { VideoEmbedComponent } from '@ui-kit/video/video-embed.component';
import { filter, fromEvent } from 'rxjs';
import { SilentMeetingComponent } from '../shared/silent-meeting.component';
import { CallLayer } from './call-layer.service';
import { CallWindowViewModel } from './call-window.view-model';
import { FilmListComponent } from './film-list.component';

/** From this width of the screen on, in pixels, there is room for the chat beside a meeting that does not fill it. */
const WIDE = 1270;

/**
 * The window of the current call, over every screen. All its sizes are one layout with different styles: the meeting's frame would load
 * anew if it were moved to another parent. For the same reason its element is always there.
 */
@Component({
  selector: 'kiv-jitsi-lib-jitsi-embed',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    ChatIconComponent,
    ChatNewsDotComponent,
    ConversationComponent,
    FilmListComponent,
    MatButton,
    MatIcon,
    MatIconButton,
    MovableDirective,
    MoveHandleComponent,
    SilentMeetingComponent,
    VideoEmbedComponent,
  ],
  providers: [CallWindowViewModel],
  templateUrl: './call-window.component.html',
  styleUrl: './call-window.component.scss',
  host: { '(keydown.escape)': 'keepEscape($event)' },
})
export class CallWindowComponent {
  protected readonly viewModel = inject(CallWindowViewModel);
  protected readonly layer = inject(CallLayer);
  private readonly window = viewChild.required<ElementRef<HTMLElement>>('window');
  private readonly frames = viewChild.required<ElementRef<HTMLElement>>('frames');
  private readonly size = toSignal(inject(DeviceDetectService).sizeCategory);
  private readonly width = signal(innerWidth);
  private readonly openChats = inject(OpenChats);

  protected readonly view = toSignal(this.viewModel.view);
  protected readonly chatOptions: BlurbCollectionOptions = { displayStyle: 'CONDENSED', direction: 'BOTTOM_UP' };
  protected readonly label = $localize`:@@mobile_lib.button.video_call:Video call`;
  protected readonly isPhone = computed(() => !!this.size()?.isPhone);
  protected readonly isSmall = computed(() => this.view()?.mode === 'PIP');
  protected readonly isChatShown = computed(() => !!this.view()?.hasChat && (this.view()?.mode === 'FULL' || this.width() >= WIDE));
  protected readonly phoneId = computed(() => this.view()?.phoneId);
  /** The chat on the page, in which the user may be writing. */
  protected readonly chat = computed(() =>
    this.openChats
      .all()
      .filter(({ element }) => !this.window().nativeElement.contains(element))
      .at(-1),
  );
  /** Had the focus before the call. */
  private focusedBefore: Element | null = null;

  constructor() {
    afterNextRender(() => this.viewModel.register(this.frames().nativeElement));
    fromEvent(window, 'resize')
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.width.set(innerWidth));

    const video = inject(AvOverlayService);
    const isOpen = computed(() => !!this.view());
    effect((onCleanup) => {
      if (isOpen()) onCleanup(video.silence());
    });
    effect((onCleanup) => {
      if (!isOpen() || this.isSmall()) return;
      const back = this.layer.keydownEvents().pipe(filter(isBack));
      const closing = back.subscribe((event) => {
        event.preventDefault();
        this.viewModel.handle({ type: 'TOGGLE_PIP' });
      });
      onCleanup(() => closing.unsubscribe());
    });
    effect(() => this.layer.setSize(this.phoneId() ? (this.isSmall() ? 'SMALL' : 'LARGE') : undefined));
    effect(() => this.moveFocus(isOpen(), isOpen() && !this.isSmall()));
    afterRenderEffect(() => {
      if (this.phoneId()) this.takeFocus();
    });
  }

  /** Escape concerns the window, not the dialog below it. */
  protected keepEscape(event: Event): void {
    if (this.layer.cover()) event.stopPropagation();
  }

  /** The call was started or accepted elsewhere. */
  private takeFocus(): void {
    this.focusedBefore = document.activeElement;
    focusPlace(this.window().nativeElement);
  }

  /** A window that closes gives the focus back. */
  private moveFocus(isOpen: boolean, isLarge: boolean): void {
    const window = this.window().nativeElement;
    if (isLarge && !window.contains(document.activeElement)) focusPlace(window);
    this.layer.setInert(isLarge);
    if (!isOpen && window.contains(document.activeElement)) (this.focusedBefore as HTMLElement | null)?.focus();
  }
}
