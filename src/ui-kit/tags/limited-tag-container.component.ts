import { NgTemplateOutlet } from '@angular/common';
import {
  afterRenderEffect,
  ChangeDetectionStrategy,
  Component,
  computed,
  ElementRef,
  inject,
  input,
  signal,
  type TemplateRef,
  viewChild,
  viewChildren,
} from '@angular/core';
import { contentSize } from '../layout/content-size';
import { countFitting } from '../layout/count-fitting';
import { TagComponent } from './tag.component';

const gap = 6;

/**
 * Shows the first tags, and "+3" for the others until it is pressed. With `wrap` off the tags share one row, and those that
 * do not fit count as hidden too.
 */
@Component({
  selector: 'kiv-tag-lib-limited-tag-container',
  imports: [NgTemplateOutlet, TagComponent],
  templateUrl: './limited-tag-container.component.html',
  styleUrl: './limited-tag-container.component.scss',
  host: { '[class.row]': 'isRow()', '[style.gap.px]': 'gap' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LimitedTagContainerComponent<T> {
  readonly tags = input.required<readonly T[]>();
  /** The template for one tag, which it gets as its implicit value. Without it, tags are shown as text. */
  readonly tagTemplate = input<TemplateRef<{ readonly $implicit: T }>>();
  /** Draws the plus element: it is given the label, and `toggle` to show all tags. */
  readonly plusTemplate = input<TemplateRef<{ readonly $implicit: string; readonly toggle: () => void }>>();
  readonly wrap = input(true);
  /** 0: no limit. */
  readonly limit = input(0);

  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly items = viewChildren<ElementRef<HTMLElement>>('item');
  private readonly plus = viewChild<ElementRef<HTMLElement>>('plus');
  private readonly content = viewChild.required<ElementRef<HTMLElement>>('content');
  private readonly isExpanded = signal(false);
  private readonly fitting = signal(Infinity);

  protected readonly gap = gap;
  protected readonly isRow = computed(() => !this.wrap() && !this.isExpanded());
  protected readonly limited = computed(() => (this.isExpanded() || !this.limit() ? this.tags() : this.tags().slice(0, this.limit())));
  protected readonly shownCount = computed(() => Math.min(this.limited().length, this.isRow() ? this.fitting() : Infinity));
  protected readonly hiddenCount = computed(() => this.tags().length - this.shownCount());

  constructor() {
    afterRenderEffect({
      read: (onCleanup) => {
        if (!this.isRow()) return;
        this.fitting.set(this.countFitting());
        const parts = [this.element, ...this.items().map((item) => item.nativeElement)];
        const changes = contentSize(...parts).subscribe(() => this.fitting.set(this.countFitting()));
        onCleanup(() => changes.unsubscribe());
      },
    });
  }

  protected readonly toggle = (): void => {
    this.isExpanded.update((isExpanded) => !isExpanded);
    // The plus element is about to be removed, so keep the keyboard focus in this container.
    this.element.tabIndex = -1;
    this.element.focus();
  };

  /** How many tags fit in one row, beside the plus element if it is needed. */
  private countFitting(): number {
    const widths = this.items().map(widthOf);
    const plusWidth = widthOf(this.plus());
    const room = this.element.offsetWidth + gap - widthOf(this.content());
    const isLimited = this.limited().length < this.tags().length; // if so, the plus element is always shown
    return Math.max(isLimited ? countFitting(widths, room - plusWidth, 0) : countFitting(widths, room, plusWidth), 1);
  }
}

function widthOf(part: ElementRef<HTMLElement> | undefined): number {
  const width = part?.nativeElement.offsetWidth;
  return width ? width + gap : 0;
}
