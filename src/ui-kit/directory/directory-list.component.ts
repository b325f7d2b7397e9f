import { NgTemplateOutlet } from '@angular/common';
import {
  ChangeDetectionStrategy,
  Component,
  computed,
  contentChild,
  effect,
  ElementRef,
  inject,
  input,
  output,
  signal,
} from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MatButton } from '@angular/material/button';
import { DeviceDetectService } from '@core/config/device-detect.service';
import { map, type Observable } from 'rxjs';
import { contentSize } from '../layout/content-size';
import { textScale } from '../layout/text-scale';
import { EmptyStateComponent } from '../list-states/empty-state.component';
import { LoadErrorComponent } from '../list-states/load-error.component';
import { VirtualScrollForDirective } from '../virtual-scroll/virtual-scroll-for.directive';
import { type PositionQuery, VirtualScrollViewportComponent } from '../virtual-scroll/virtual-scroll-viewport.component';
import { DirectoryCardsDirective } from './directory-cards.directive';
import { inRows } from './in-rows';

const GAP = 16;

export interface EmptyText {
  readonly heading: string;
  readonly text: string;
  /** A button that helps, such as one that shows everything. */
  readonly button?: string;
}

/**
 * The records of a directory, in a page that scrolls: cards in columns on a desktop, rows on a phone.
 *
 *     <mv-directory-list label="Products" [itemSize]="isPhone ? 88 : 300" [state]="…" [scroller]="page" [scrollPosition]="…" (more)="…">
 *       <app-card *mvDirectoryCards="let product of found; trackBy: id; let isPassing = isPassing" [product]="product" />
 *       <span count i18n>{found.length, plural, …}</span>
 *     </mv-directory-list>
 */
@Component({
  selector: 'mv-directory-list',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    EmptyStateComponent,
    LoadErrorComponent,
    MatButton,
    NgTemplateOutlet,
    VirtualScrollForDirective,
    VirtualScrollViewportComponent,
  ],
  templateUrl: './directory-list.component.html',
  styleUrl: './directory-list.component.scss',
  host: { '[style.--columns]': 'columns()' },
})
export class DirectoryListComponent<T> {
  /** The accessible name. */
  readonly label = input.required<string>();
  readonly state = input.required<{
    /** More may still come. */
    readonly isLoading: boolean;
    /** There is a further page. */
    readonly hasMore?: boolean;
    readonly hasFailed: boolean;
  }>();
  /** Why there is nothing, once that is certain. */
  readonly empty = input<EmptyText>();
  /** The height of a row with its gap. */
  readonly itemSize = input.required<number>();
  /** A card is at least this wide, and wider with a larger text. */
  readonly cardWidth = input(220);
  /** The part of the page that scrolls. */
  readonly scroller = input.required<HTMLElement>();
  readonly scrollPosition = input.required<Observable<PositionQuery<readonly T[]>>>();

  /** The next records are wanted. */
  readonly more = output();
  readonly retry = output();
  /** The button of `empty` was pressed. */
  readonly emptyAction = output();

  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly isPhone = inject(DeviceDetectService).isPhone;
  private readonly width = toSignal(contentSize(this.element).pipe(map(() => this.element.clientWidth)), { initialValue: 0 });

  protected readonly cards = contentChild.required<DirectoryCardsDirective<T>>(DirectoryCardsDirective);
  protected readonly columns = computed(() =>
    this.isPhone ? 1 : Math.max(1, Math.floor((this.width() + GAP) / (this.cardWidth() * textScale() + GAP))),
  );
  protected readonly rows = computed(() => (this.isPhone || this.width() ? inRows(this.cards().of(), this.columns()) : []));
  protected readonly id = ([first]: readonly T[]) => first && this.cards().trackBy()(first);

  protected readonly end = signal(0);
  /** The last rows are in the page. */
  protected readonly isNearEnd = computed(
    () => !this.cards().of().length || (this.rows().length > 0 && this.end() > this.rows().length - 8),
  );

  constructor() {
    // Also after a page that has brought nothing to show.
    effect(() => this.state().hasMore && this.isNearEnd() && this.more.emit());
  }
}
