import { ChangeDetectionStrategy, Component, computed, forwardRef, input, linkedSignal, output, signal } from '@angular/core';
import { NG_VALUE_ACCESSOR } from '@angular/forms';
import { MatIcon } from '@angular/material/icon';
import { ChooseByPressDirective } from '../controls/choose-by-press.directive';
import { ValueAccessor } from '../controls/value-accessor';

let count = 0;

/**
 * Up to five stars, as a control of a form, or alone: `<kiv-rating-lib-five-star-rating [value]="3" (ratingChange)="…" />`.
 * Without a form it always shows `value`, so that the parent can reject a choice. A fraction fills a part of a star.
 */
@Component({
  selector: 'kiv-rating-lib-five-star-rating',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatIcon],
  hostDirectives: [ChooseByPressDirective],
  providers: [{ provide: NG_VALUE_ACCESSOR, useExisting: forwardRef(() => FiveStarRatingComponent), multi: true }],
  templateUrl: './five-star-rating.component.html',
  styleUrl: './five-star-rating.component.scss',
  host: {
    '[attr.role]': "readonly() ? 'img' : 'radiogroup'",
    '[attr.aria-label]': 'readonly() ? inWords(stars()) : ariaLabel()',
    '[class.disabled]': 'isDisabled()',
    '(pointerleave)': 'hovered.set(undefined)',
    '(focusout)': 'onTouched?.()',
  },
})
export class FiveStarRatingComponent extends ValueAccessor<number> {
  readonly value = input(0);
  /** Only shows its value. */
  readonly readonly = input(false);
  /** What is rated. */
  readonly ariaLabel = input<string>();
  /** The star that the user has chosen, from 1 to 5. */
  readonly ratingChange = output<number>();

  private readonly written = linkedSignal(this.value);

  /** Where the user has chosen: what a choice changes beside the stars can move others under the mouse. */
  private chosenAt?: Pick<MouseEvent, 'clientX' | 'clientY'>;

  protected readonly name = `stars-${count++}`;
  protected readonly hovered = signal<number | undefined>(undefined);
  protected readonly stars = computed(() => (this.written() >= 0 && this.written() <= 5 ? this.written() : 0));
  /** How much of each star is filled, from 0 to 1. */
  protected readonly fillRatios = computed(() =>
    [0, 1, 2, 3, 4].map((before) => Math.min(1, Math.max(0, (this.hovered() ?? this.stars()) - before))),
  );

  writeValue(stars: number | null): void {
    if (typeof stars === 'number' || stars === null) this.written.set(stars ?? 0);
  }

  protected preview(stars: number, { pointerType, clientX, clientY }: PointerEvent): void {
    const isStill = clientX === this.chosenAt?.clientX && clientY === this.chosenAt?.clientY;
    if (pointerType === 'mouse' && !isStill && !this.readonly() && !this.isDisabled()) this.hovered.set(stars);
  }

  protected choose(stars: number, click: MouseEvent): void {
    this.chosenAt = click;
    click.preventDefault(); // only the value decides which star is checked
    this.hovered.set(undefined);
    if (this.onChange) this.written.set(stars);
    this.onChange?.(stars);
    this.ratingChange.emit(stars);
  }

  protected inWords(stars: number): string {
    return $localize`:@@rating_lib.five_star_rating.stars:${Number(stars.toFixed(1))}:STARS: of 5 stars`;
  }
}
