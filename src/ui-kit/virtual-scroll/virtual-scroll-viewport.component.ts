import { NgTemplateOutlet } from '@angular/common';
import {
  afterNextRender,
  afterRenderEffect,
  ChangeDetectionStrategy,
  ChangeDetectorRef,
  Component,
  computed,
  contentChild,
  DestroyRef,
  effect,
  ElementRef,
  inject,
  Injector,
  input,
  linkedSignal,
  type OnInit,
  signal,
  untracked,
  viewChild,
  viewChildren,
} from '@angular/core';
import { outputFromObservable, takeUntilDestroyed, toObservable, toSignal } from '@angular/core/rxjs-interop';
import { MatIcon } from '@angular/material/icon';
import { fromEvent, map, NEVER, type Observable, repeat, startWith, Subject, switchMap, take, takeWhile, throttleTime, timer } from 'rxjs';
import { contentSize } from '../layout/content-size';
import { learn, nothingKnown, RowLayout, type Slice, type Visibility } from './row-layout';
import { VirtualScrollForDirective } from './virtual-scroll-for.directive';

const JUMP_STEP_MS = 60;
/** In pixels: the button to the top, with its distances. */
const BUTTON_ROOM = 76;

/** Finds the row to scroll to: `true`, or the pixels of it that are to be above the window. The first row that is not `false` counts. */
export type PositionQuery<T> = (row: T) => boolean | number;

/** The very top, also of the page around the list. */
export const scrollToTop: PositionQuery<unknown> = () => -Infinity;

/**
 * A long list of which only the rows near the window are in the page. It fills its flex parent, which needs a limited height.
 *
 *     <virtual-scroll-viewport [scrollPosition]="positions" (visible)="…">
 *       <app-session *virtualScrollFor="let row of rows; trackBy: id; sizeBy: kind" [session]="row" />
 *     </virtual-scroll-viewport>
 *
 * With `scroller` it is as high as its rows, and scrolls with the page around it:
 *
 *     <layout-lib-content-container #page>
 *       … <virtual-scroll-viewport [scroller]="page.element">…</virtual-scroll-viewport>
 *
 * Rows of one kind (`sizeBy`) should be about equally high, then the scroll bar is right from the start.
 */
@Component({
  selector: 'virtual-scroll-viewport', // eslint-disable-line @angular-eslint/component-selector
  imports: [MatIcon, NgTemplateOutlet],
  template: `
    @if (isFarDown()) {
      <button class="to-top" type="button" i18n-aria-label="@@virtual_scroll.to_top" aria-label="Scroll to top" (click)="returnToTop()">
        <mat-icon svgIcon="kiv-keyboard-arrow-up" />
      </button>
    }
    <div #list class="list" [attr.role]="rowsRole()" [style.padding-bottom.px]="drawn().after + buttonRoom()">
      @for (item of drawn().rows; track item.key) {
        <div #row class="row" [style.margin-top.px]="item.gap" (focusin)="focusedKey.set(item.key)" (focusout)="focusedKey.set(undefined)">
          <ng-container
            [ngTemplateOutlet]="each().template"
            [ngTemplateOutletContext]="{ $implicit: item.row, isPassing: jump() === 'PASSING' }"
          />
        </div>
      }
    </div>
  `,
  styles: `
    @use '../../styles/low-window';

    :host {
      position: relative;
      display: block;
      flex: 1 1 auto;
      min-height: 0;
      overflow-y: scroll;
      overflow-anchor: none; // the component preserves the scroll position itself

      &:focus-visible {
        outline-offset: -2px;
      }
    }

    :host(.in-page) {
      flex-shrink: 0;
      overflow: visible;
    }

    .list,
    .row {
      display: flow-root;
    }

    /* Before the rows, so that the Tab key reaches it. In the middle, as chats and other buttons are in the corners. */
    .to-top {
      --size: 44px;

      position: sticky;
      top: calc(100% - var(--size) - var(--mv-4));
      left: calc(50% - var(--size) / 2);
      z-index: 2;
      display: grid;
      place-items: center;
      width: var(--size);
      height: var(--size);
      margin: 0 0 calc(-1 * var(--size));
      padding: 0;
      border: 0;
      border-radius: 50%;
      background: var(--mv-raised);
      box-shadow: var(--mv-shadow-2);
      color: var(--mv-accent);
      cursor: pointer;

      &:hover {
        background-image: linear-gradient(var(--mv-hover), var(--mv-hover));
      }

      /* It would cover what has the focus. */
      @include low-window.low {
        display: none;
      }
    }
  `,
  host: {
    tabindex: '0',
    '[class.in-page]': '!!scroller()',
    '[style.flex-grow]': 'grow() ? 1 : 0',
    '(keydown.home)': "scrollToEdge($event, 'start')",
    '(keydown.end)': "scrollToEdge($event, 'end')",
  },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VirtualScrollViewportComponent<T> implements OnInit {
  /** The height of a row that was not measured yet. */
  readonly itemSize = input(100);
  readonly initialScrollPosition = input<PositionQuery<T>>();
  readonly scrollPosition = input<Observable<PositionQuery<T>>>(NEVER);
  readonly grow = input(true);
  /** For rows with a role that needs a certain one around it, such as 'list'. The viewport itself also has a button. */
  readonly rowsRole = input<'feed' | 'list'>();
  /** The element that scrolls, if not the list itself. */
  readonly scroller = input<HTMLElement>();

  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly changeDetector = inject(ChangeDetectorRef);
  private readonly destroyRef = inject(DestroyRef);
  private readonly injector = inject(Injector);
  private readonly list = viewChild.required<ElementRef<HTMLElement>>('list');
  private readonly rowElements = viewChildren<ElementRef<HTMLElement>>('row');

  protected readonly each = contentChild.required<VirtualScrollForDirective<T>>(VirtualScrollForDirective);
  protected readonly focusedKey = signal<unknown>(undefined);

  private readonly width = signal(0);
  private readonly height = signal(0);
  /** Pixels of the page before and after the list. */
  private readonly above = signal(0);
  private readonly below = signal(0);
  private readonly query = signal<PositionQuery<T> | undefined>(undefined);
  private readonly heights = linkedSignal({ source: this.width, computation: () => nothingKnown });
  private readonly rows = computed(() => {
    const { of, trackBy, sizeBy } = this.each();
    return (of() ?? []).map((row) => ({ row, key: trackBy()(row), kind: sizeBy()(row) }));
  });
  private readonly layout = computed(() => new RowLayout(this.rows(), this.heights(), this.itemSize(), this.above()));
  private readonly top = linkedSignal<RowLayout<T>, number>({
    source: this.layout,
    computation: (layout, previous) => {
      const { source, value } = previous ?? { source: layout, value: 0 };
      return value > source.top(0) ? value + layout.movedSince(source, value) : value;
    },
  });
  /** After a long list, so that the button does not cover its last row. */
  protected readonly buttonRoom = computed(() => {
    const isLong = this.layout().end + this.below() > 3 * this.height();
    return isLong && !this.isTree() ? Math.max(0, BUTTON_ROOM - this.below()) : 0;
  });
  private readonly window = computed(() => {
    const height = this.height();
    return { top: Math.max(0, Math.min(this.top(), this.layout().end + this.buttonRoom() + this.below() - height)), height };
  });
  private readonly jumps = new Subject<void>();
  /** After a jump every row is new, too much for one frame: renders the rows in the window, then their details, then the rest. */
  protected readonly jump = toSignal(
    this.jumps.pipe(
      switchMap(() =>
        timer(JUMP_STEP_MS, JUMP_STEP_MS).pipe(
          take(2),
          map((step) => (step ? undefined : 'ARRIVED')),
          startWith('PASSING'),
        ),
      ),
    ),
  );
  protected readonly isFarDown = computed(() => this.window().top > 2 * this.height() && !this.isTree());
  private readonly range = computed(() => this.layout().range(this.window(), !!this.jump()), {
    equal: (a, b) => a.start === b.start && a.end === b.end,
  });
  protected readonly drawn = computed(() => this.layout().slice(this.range(), this.focusedKey()));

  private readonly settled = new Subject<void>();
  /** The slice that is in the DOM now; `drawn` may be newer. */
  private inPage?: Slice<T>;
  /** The scroll position that was last applied to `top`. */
  private followed = 0;
  private isHidden = false;
  /** It has been at a place that was asked for. */
  private hasJumped = false;

  readonly slice = outputFromObservable(toObservable(this.drawn));
  readonly visible = outputFromObservable(
    this.settled.pipe(
      throttleTime(1000, undefined, { leading: true, trailing: true }),
      map(() => this.visibility()),
    ),
  );

  constructor() {
    effect(() => this.scrollToQuery());
    afterRenderEffect(() => {
      this.inPage = this.drawn();
      this.top();
      untracked(() => this.settle());
    });
    afterNextRender(() => {
      fromEvent(this.scrolled, 'scroll', { passive: true })
        .pipe(takeUntilDestroyed(this.destroyRef))
        .subscribe(() => this.follow());
      contentSize(this.scrolled, this.list().nativeElement)
        .pipe(
          // Rendering changes the sizes again, which browsers report as a ResizeObserver loop error, so unsubscribe meanwhile.
          takeWhile(() => !this.settle()),
          repeat({ delay: 0 }),
          takeUntilDestroyed(this.destroyRef),
        )
        .subscribe();
    });
  }

  ngOnInit(): void {
    this.query.set(this.initialScrollPosition());
    this.scrollPosition()
      .pipe(takeUntilDestroyed(this.destroyRef))
      .subscribe((query) => this.query.set(query));
  }

  private get scrolled(): HTMLElement {
    return this.scroller() ?? this.element;
  }

  /** Clamped, to ignore the overscroll of some browsers. */
  private get scrollTop(): number {
    const { scrollTop, scrollHeight, clientHeight } = this.scrolled;
    return Math.max(0, Math.min(scrollTop, scrollHeight - clientHeight));
  }

  /** It may contain only its items, and no button. */
  private isTree(): boolean {
    return this.element.matches('[role=tree]');
  }

  /** What is seen right now. */
  visibility(): Visibility<T> {
    return this.layout().visibility(this.window());
  }

  /** The browser's own scrolling would stop at the estimated end, from before the rows there were measured. */
  protected scrollToEdge(event: Event, edge: 'start' | 'end'): void {
    if (event.target !== this.element) return;
    event.preventDefault();
    this.top.set(edge === 'start' ? 0 : Infinity);
  }

  protected returnToTop(): void {
    this.query.set(scrollToTop);
    this.element.focus({ preventScroll: true }); // the button is gone at the top
  }

  /** A query stays pending until it matches a row, and until the list's offset in the page is known. */
  private scrollToQuery(): void {
    const query = this.query();
    if (!query || (this.scroller() && !this.height())) return;
    const layout = this.layout();
    for (const [index, { row }] of layout.rows.entries()) {
      const offset = query(row);
      if (offset === false) continue;
      this.followed = this.scrollTop; // what was scrolled until then does not count
      this.top.set(layout.top(index) + (offset === true ? 0 : offset));
      if (!this.hasJumped) this.keepFocusInSight();
      this.hasJumped = true;
      return this.query.set(undefined);
    }
  }

  /** Who comes back to the list has the focus on the row that they had opened, perhaps before the list is at its place. */
  private keepFocusInSight(): void {
    const row = untracked(this.focusedKey) === undefined ? null : document.activeElement;
    if (row) afterNextRender(() => row.scrollIntoView({ block: 'nearest' }), { injector: this.injector });
  }

  /** Applies the user's scrolling to `top`. */
  private follow(): void {
    if (this.isHidden) return; // a hidden element may have lost its scroll position
    const { scrollTop } = this;
    if (Math.abs(scrollTop - this.followed) > this.height()) this.jumps.next();
    this.top.update((top) => top + scrollTop - this.followed);
    this.followed = scrollTop;
  }

  /** Before painting: renders and measures rows until they are stable, and keeps the scroll position. Returns whether it rendered. */
  private settle(): boolean {
    const isHidden = !this.scrolled.clientHeight;
    if (!isHidden) this.follow();
    this.isHidden = isHidden;
    if (isHidden) return false;

    let rounds = 0;
    for (; rounds < 20 && (this.drawn() !== this.inPage || this.measure()); rounds++) {
      this.changeDetector.detectChanges();
      this.inPage = this.drawn();
    }
    const { top } = this.window();
    if (Math.abs(top - this.scrollTop) >= 1) this.scrolled.scrollTop = top;
    this.followed = this.scrollTop;
    this.top.set(this.followed);
    this.settled.next();
    return rounds > 0;
  }

  /** Returns whether the rows have to be rendered again. */
  private measure(): boolean {
    const drawn = this.drawn();
    this.width.set(this.element.clientWidth);
    this.height.set(this.scrolled.clientHeight);
    if (this.scroller()) this.measurePage();
    const news = this.rowElements().flatMap(({ nativeElement }, i) => {
      const row = drawn.rows[i]!;
      const height = parseFloat(getComputedStyle(nativeElement).height);
      return height > 0 && Math.abs(height - row.height) > 0.1 ? [{ ...row, height }] : [];
    });
    if (news.length) this.heights.update((heights) => learn(heights, news));
    return this.drawn() !== drawn;
  }

  private measurePage(): void {
    const list = this.list().nativeElement.getBoundingClientRect();
    const above = Math.round(list.top - this.scrolled.getBoundingClientRect().top + this.scrolled.scrollTop);
    this.above.set(above);
    this.below.set(Math.max(0, Math.round(this.scrolled.scrollHeight - above - list.height)));
  }
}
