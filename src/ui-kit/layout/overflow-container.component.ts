import { NgTemplateOutlet } from '@angular/common';
import {
  afterRenderEffect,
  ChangeDetectionStrategy,
  Component,
  computed,
  contentChild,
  Directive,
  ElementRef,
  inject,
  input,
  signal,
  TemplateRef,
  viewChild,
  viewChildren,
} from '@angular/core';
import { outputFromObservable, toObservable } from '@angular/core/rxjs-interop';
import { contentSize } from './content-size';
import { countFitting } from './count-fitting';

/** The template for one item, which it gets as its implicit value. */
@Directive({ selector: '[kivOverflowLayoutLibItem]' })
export class OverflowItemDirective {}

/** Shown at the end of the row while items are hidden. */
@Directive({ selector: '[kivOverflowLayoutLibEllipsis]' })
export class OverflowEllipsisDirective {}

/**
 * Shows as many items as fit in one row, and an ellipsis for the others.
 *
 * ```html
 * <kiv-overflow-layout-lib-overflow-container [items]="pages()" [trackBy]="keyOfPage" (overflowHidden)="hidden.set($event)">
 *   <a *kivOverflowLayoutLibItem="let page" matButton [href]="page.address">{{ page.title }}</a>
 *   <button *kivOverflowLayoutLibEllipsis matIconButton aria-label="More" [matMenuTriggerFor]="menu">…</button>
 * </kiv-overflow-layout-lib-overflow-container>
 * <mat-menu #menu="matMenu"> … hidden() … </mat-menu>
 * ```
 */
@Component({
  selector: 'kiv-overflow-layout-lib-overflow-container',
  imports: [NgTemplateOutlet],
  template: `
    @for (item of items(); track trackBy()(item)) {
      <span #item [class.gap-after]="item === gapAfter()" [inert]="hidden().includes(item)">
        <ng-container [ngTemplateOutlet]="itemTemplate()" [ngTemplateOutletContext]="{ $implicit: item }" />
      </span>
    }
    <span #ellipsis [inert]="!hidden().length"><ng-container [ngTemplateOutlet]="ellipsisTemplate()" /></span>
  `,
  styles: `
    :host {
      display: flex;
      align-items: center;
      min-width: 0;
    }

    span {
      display: flex;
      flex: none;
    }

    .gap-after {
      margin-inline-end: auto;
    }

    // Hidden, but still laid out so that it can be measured.
    [inert] {
      position: fixed;
      visibility: hidden;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class OverflowContainerComponent<T> {
  readonly items = input.required<readonly T[]>();
  readonly trackBy = input.required<(item: T) => unknown>();
  /** The items after this one are aligned to the far end. */
  readonly gapAfter = input<T>();
  /** The last item to be hidden, wherever it stands. */
  readonly kept = input<T>();

  protected readonly itemTemplate = contentChild.required(OverflowItemDirective, { read: TemplateRef });
  protected readonly ellipsisTemplate = contentChild.required(OverflowEllipsisDirective, { read: TemplateRef });

  private readonly row = inject<ElementRef<HTMLElement>>(ElementRef);
  private readonly itemElements = viewChildren<ElementRef<HTMLElement>>('item');
  private readonly ellipsis = viewChild.required<ElementRef<HTMLElement>>('ellipsis');

  /** In the order in which they get room. */
  private readonly ranked = computed(() => [true, false].flatMap((isKept) => this.items().filter((it) => (it === this.kept()) === isKept)));
  private readonly shownCount = signal(Infinity);
  protected readonly hidden = computed(() => this.ranked().slice(this.shownCount()), {
    equal: (a, b) => a.length === b.length && a.every((item, i) => item === b[i]),
  });
  readonly overflowHidden = outputFromObservable(toObservable(this.hidden));

  constructor() {
    // Runs within the same frame, so that an overflowing row is never painted.
    afterRenderEffect({
      read: (onCleanup) => {
        const items = this.ranked().map((item) => this.itemElements()[this.items().indexOf(item)]!);
        const parts = [this.row, this.ellipsis(), ...items].map(({ nativeElement }) => nativeElement);
        const split = () => {
          const [room = 0, ellipsisWidth = 0, ...widths] = parts.map((part) => part.getBoundingClientRect().width);
          this.shownCount.set(countFitting(widths, room, ellipsisWidth));
        };
        split();
        const changes = contentSize(...parts).subscribe(split);
        onCleanup(() => changes.unsubscribe());
      },
    });
  }
}
