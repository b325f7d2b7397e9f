import { LiveAnnouncer } from '@angular/cdk/a11y';
import { MediaMatcher } from '@angular/cdk/layout';
import { NgTemplateOutlet } from '@angular/common';
import {
  afterNextRender,
  afterRenderEffect,
  ChangeDetectionStrategy,
  Component,
  computed,
  DestroyRef,
  effect,
  type ElementRef,
  inject,
  input,
  linkedSignal,
  output,
  signal,
  untracked,
  viewChild,
  viewChildren,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { MatIcon } from '@angular/material/icon';
import { MatProgressSpinner } from '@angular/material/progress-spinner';
import { SECOND } from '@core/time/time-units';
import { isOnScreen } from '@ui-kit/av-overlay/is-on-screen';
import { contentSize } from '@ui-kit/layout/content-size';
import { LoadErrorComponent } from '@ui-kit/list-states/load-error.component';
import { animationFrameScheduler, auditTime, filter, fromEvent, merge, Subject } from 'rxjs';
import type { BlurbAction, BlurbCollectionOptions } from '../chat-view';
import { MessageMenusDirective } from '../menu/message-menus.directive';
import { EmailBlurbComponent } from '../messages/email-blurb.component';
import { EventInvitationBlurbComponent } from '../messages/event-invitation-blurb.component';
import { FutureBlurbComponent } from '../messages/future-blurb.component';
import { SimpleSysBlurbComponent } from '../messages/simple-sys-blurb.component';
import { spokenMessage } from '../messages/spoken-message';
import { StreakComponent } from '../messages/streak.component';
import { UploadProgressBlurbComponent } from '../messages/upload-progress-blurb.component';
import type { BlurbCollectionView } from './blurb-collection.view-model';
import { drawStep, fillWindow, followRows, type Rows, type Window } from './drawn-rows';
import { incomingSince, latestDate, type ListItem, newestWithMenu } from './list-items';
import { ListScroller } from './list-scroller';
import { TimeHeaderBlurbComponent } from './time-header-blurb.component';
import { UnreadMarkerBlurbComponent } from './unread-marker-blurb.component';

const NO_ROWS: Rows = { from: 0, to: 0 };
/** The height of a row as long as none was measured, in pixels. */
const TYPICAL_HEIGHT = 60;
/** The part of the window below the unread marker or a found message, when a chat opens there. */
const BELOW_MARKER = 0.8;
/** How long a message waits to be read out with the name of somebody new. */
const PATIENCE = 2 * SECOND;

/** The items of a chat. Only those near the window are in the page, so that long chats are as fast as short ones. */
@Component({
  selector: 'kiv-chat-lib-blurb-list',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    EmailBlurbComponent,
    EventInvitationBlurbComponent,
    FutureBlurbComponent,
    LoadErrorComponent,
    MatIcon,
    MatProgressSpinner,
    MessageMenusDirective,
    NgTemplateOutlet,
    SimpleSysBlurbComponent,
    StreakComponent,
    TimeHeaderBlurbComponent,
    UnreadMarkerBlurbComponent,
    UploadProgressBlurbComponent,
  ],
  templateUrl: './blurb-list.component.html',
  styleUrl: './blurb-list.component.scss',
})
export class BlurbListComponent {
  readonly view = input.required<BlurbCollectionView>();
  readonly options = input.required<BlurbCollectionOptions>();
  readonly action = output<BlurbAction>();
  readonly loadOlder = output();
  readonly retry = output();

  private readonly media = inject(MediaMatcher);
  private readonly announcer = inject(LiveAnnouncer);

  private readonly scrollerRef = viewChild.required<ElementRef<HTMLElement>>('scroller');
  private readonly contentRef = viewChild.required<ElementRef<HTMLElement>>('content');
  private readonly rowRefs = viewChildren<ElementRef<HTMLElement>>('row');
  /** Where older messages will be. */
  private readonly olderRef = viewChild<ElementRef<HTMLElement>>('older');
  protected readonly isTopDown = computed(() => this.options().direction === 'TOP_DOWN');
  /** See `ListScroller`. Safari is the browser without `overflow-anchor`. */
  protected readonly isReversed = computed(() => !this.isTopDown() && !CSS.supports('overflow-anchor', 'none'));
  private readonly scroller = computed(() => new ListScroller(this.scrollerRef().nativeElement, this.isTopDown(), this.isReversed()));

  private readonly items = computed(() => this.view().items);
  private readonly drawn = linkedSignal<BlurbCollectionView['items'], Rows>({
    source: this.items,
    computation: (items, previous) => {
      if (this.options().isInPage) return { from: 0, to: items.length };
      return previous ? followRows(previous.source, previous.value, items) : NO_ROWS;
    },
  });
  /** In the order of the page. */
  protected readonly rows = computed(() => {
    const { from, to } = this.drawn();
    const rows = this.items().slice(from, to);
    return this.isTopDown() ? rows : rows.reverse();
  });
  protected readonly tabStop = computed(() => newestWithMenu(this.items().slice(this.drawn().from, this.drawn().to)));
  /** Takes the place of the newer rows that are not drawn. */
  protected readonly space = computed(() => this.spaceFor(this.drawn()));

  /** The rows that are in the page; `rows` may be newer. */
  private shown: readonly ListItem[] = [];
  /** The same with their elements, the newest first. */
  private inPage: readonly { readonly item: ListItem; readonly element: HTMLElement }[] = [];
  /** By `trackBy`, in pixels. */
  private readonly measured = new Map<string, number>();
  /** Where the list scrolls to as soon as the rows there are drawn. */
  private target?: 'MARKER' | 'NEWEST';
  private isOpen = false;
  private readonly settled = new Subject<void>();

  /** From the newest message. */
  private readonly distance = signal<'NONE' | 'SHORT' | 'LONG'>('NONE');
  /** The time of the latest message when the list was last at its end, or was opened. */
  private readonly seenUntil = signal(new Date(0));
  protected readonly incoming = computed(() => incomingSince(this.items(), this.seenUntil()).length);
  /** Around a found message, the list does not reach to the newest one. */
  protected readonly isAway = computed(
    () => !this.view().found && (this.distance() === 'LONG' || (this.distance() === 'SHORT' && !!this.incoming())),
  );

  constructor() {
    const destroyRef = inject(DestroyRef);
    this.followSending();
    this.announceIncoming();
    this.loadOlderInPage();
    // Before the page is updated: the user may have scrolled since the last event.
    effect(() => {
      this.view();
      this.rows();
      untracked(() => this.inPage.length && !this.options().isInPage && this.scroller().remember(this.messageElements()));
    });
    afterRenderEffect(() => {
      this.view();
      const rows = this.rows();
      this.shown = rows;
      const inPage = this.rowRefs().map(({ nativeElement }, index) => ({ item: rows[index]!, element: nativeElement }));
      this.inPage = this.isTopDown() ? inPage : inPage.reverse();
      untracked(() => this.settle());
    });
    afterNextRender(() => {
      const { element } = this.scroller();
      merge(fromEvent(element, 'scroll', { passive: true }), this.settled.pipe(auditTime(0, animationFrameScheduler)))
        .pipe(takeUntilDestroyed(destroyRef))
        .subscribe(() => this.follow());
      contentSize(element, this.contentRef().nativeElement)
        .pipe(takeUntilDestroyed(destroyRef))
        .subscribe(() => this.settle());
    });
  }

  protected scrollToNewest(): void {
    const { element, window, newestEnd } = this.scroller();
    element.focus({ preventScroll: true }); // the button goes
    const isSmooth = window.top < 3 * window.height && !this.media.matchMedia('(prefers-reduced-motion: reduce)').matches;
    if (this.drawn().from) this.jumpToNewest();
    else element.scrollTo({ top: newestEnd, behavior: isSmooth ? 'smooth' : 'instant' });
  }

  /** Once its rows are drawn. */
  private jumpToNewest(): void {
    this.target = 'NEWEST';
    if (this.drawn().from) this.drawn.set(fillWindow(this.heights(), NO_ROWS, { ...this.scroller().window, top: 0 }));
  }

  /** Runs before the browser paints: keeps the reader's place. */
  private settle(): void {
    if (this.options().isInPage) return this.showSent();
    const scroller = this.scroller();
    if (scroller.isHidden) return;
    this.measure();
    if (!this.isOpen) this.open();
    if (this.target === 'MARKER') {
      const marker = this.inPage.find(({ item }) => this.isMarker(item));
      if (!marker) return this.drawn.set(fillWindow(this.heights(), NO_ROWS, this.windowAtMarker()));
      scroller.moveTo(marker.element, -BELOW_MARKER * scroller.window.height);
    } else if (this.target === 'NEWEST') scroller.toNewest();
    else scroller.keep();
    if (this.target) {
      // The first rows tell how high the others are: the space for these has to fit before a place in the list can be found by heights.
      if (this.space() !== this.spaceFor(this.drawn())) return this.drawn.set({ ...this.drawn() });
      const rows = fillWindow(this.heights(), this.drawn(), scroller.window);
      if (rows !== this.drawn()) return this.drawn.set(rows);
      this.target = undefined;
    }
    this.notePlace();
    this.settled.next();
  }

  /** Runs in each frame until nothing changes any more: draws the rows that have come near the window. */
  private follow(): void {
    const scroller = this.scroller();
    if (scroller.isHidden) return;
    this.notePlace();
    // One step for each time that the page is updated.
    if (this.rows() === this.shown) this.drawn.set(drawStep(this.heights(), this.drawn(), this.windowByHeights()));
    const isOldestDrawn = this.drawn().to === this.items().length;
    if (isOldestDrawn && this.view().older === 'MORE' && scroller.rest < 3 * scroller.window.height) this.loadOlder.emit();
  }

  private open(): void {
    this.isOpen = true;
    // With the newest at the top, what is unread is there as well.
    this.target = !this.isTopDown() && this.items().some((it) => this.isMarker(it)) ? 'MARKER' : 'NEWEST';
    this.noteSeen();
  }

  private windowAtMarker(): Window {
    const { height } = this.scroller().window;
    const index = this.items().findIndex((it) => this.isMarker(it));
    return { top: Math.max(0, sum(this.heights().slice(0, index + 1)) - BELOW_MARKER * height), height };
  }

  /** Rows measured since the page was updated have changed the estimate for the others, but the space for these still has its old height. */
  private windowByHeights(): Window {
    const { top, height } = this.scroller().window;
    return { top: top + this.spaceFor(this.drawn()) - this.space(), height };
  }

  /** The list opens there. */
  private isMarker({ modelType, trackBy }: ListItem): boolean {
    return modelType === 'UNREAD_MARKER' || trackBy === this.view().found;
  }

  private notePlace(): void {
    const scroller = this.scroller();
    scroller.remember(this.messageElements());
    const { top, height } = scroller.window;
    this.distance.set(scroller.isAtEnd ? 'NONE' : top < height / 2 ? 'SHORT' : 'LONG');
    if (scroller.isAtEnd) this.noteSeen();
  }

  private noteSeen(): void {
    this.seenUntil.set(latestDate(this.items()) ?? new Date(0));
  }

  /** Without headers, which move to the oldest message of their day. */
  private messageElements(): readonly HTMLElement[] {
    return this.inPage.filter(({ item }) => 'date' in item).map(({ element }) => element);
  }

  private measure(): void {
    for (const { item, element } of this.inPage) this.measured.set(item.trackBy, element.getBoundingClientRect().height);
  }

  private spaceFor({ from }: Rows): number {
    return sum(this.heights().slice(0, from));
  }

  private heights(): readonly number[] {
    const typical = this.measured.size ? sum([...this.measured.values()]) / this.measured.size : TYPICAL_HEIGHT;
    return this.items().map(({ trackBy }) => this.measured.get(trackBy) ?? typical);
  }

  /** The user's own message is always shown. In a page, it has to be shown again when it fails, with the reason below it. */
  private followSending(): void {
    let latest: string | undefined;
    let isFirst = true;
    effect(() => {
      const { sending } = this.view();
      const newest = this.items().find((it) => 'delivery' in it);
      const hasFailed = this.options().isInPage && !sending && !!latest && newest?.delivery === 'FAILED';
      if (hasFailed || (sending && sending !== latest && !isFirst)) untracked(() => this.jumpToNewest());
      latest = hasFailed ? undefined : (sending ?? latest);
      isFirst = false;
    });
  }

  /** In a page, which keeps the reader's place by itself. */
  private showSent(): void {
    if (this.target) this.messageElements()[0]?.scrollIntoView({ block: 'nearest' });
    this.target = undefined;
  }

  /** In a page, whenever their place can be seen. */
  private loadOlderInPage(): void {
    effect((onCleanup) => {
      const place = this.olderRef()?.nativeElement;
      this.items();
      if (!place || !this.options().isInPage) return;
      const sight = isOnScreen(place).pipe(filter(Boolean));
      const subscription = sight.subscribe(() => this.loadOlder.emit());
      onCleanup(() => subscription.unsubscribe());
    });
  }

  /** Tells people who use a screen reader what others write. */
  private announceIncoming(): void {
    let latest: Date | undefined;
    effect((onCleanup) => {
      const items = this.items();
      latest ??= latestDate(items);
      const [incoming] = latest ? incomingSince(items, latest) : [];
      if (!incoming) return;
      const announce = () => {
        latest = latestDate(items);
        void this.announcer.announce(spokenMessage(incoming.sender, incoming.blurb, $localize`:@@chat_lib.blurbs.new:New message`));
      };
      if (incoming.sender.name) return announce();
      const wait = setTimeout(announce, PATIENCE);
      onCleanup(() => clearTimeout(wait));
    });
  }
}

function sum(numbers: readonly number[]): number {
  return numbers.reduce((total, it) => total + it, 0);
}
