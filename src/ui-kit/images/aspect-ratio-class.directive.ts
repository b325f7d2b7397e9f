/*
 * On every load, compares the image's ratio with the rules in the order they are written and swaps
 * the classes of the previous match for those of the new one. The directive remembers which
 * classes it added itself, so those the element had before are left alone.
 */
import { Directive, ElementRef, inject, input } from '@angular/core';

type Operator = '<=' | '>=' | '=' | '<' | '>';
type AspectSelector = `${Operator}${number}:${number}`;

const holds: Readonly<Record<Operator, (a: number, b: number) => boolean>> = {
  '<=': (a, b) => a <= b,
  '>=': (a, b) => a >= b,
  '=': (a, b) => a === b,
  '<': (a, b) => a < b,
  '>': (a, b) => a > b,
};

/**
 * Gives a loaded image the classes of the first rule that matches its width and height:
 * `<img [kivAspectRatioClass]="{ '>=16:9': 'wide', '<1:1': 'tall framed' }" />`.
 */
@Directive({ selector: 'img[kivAspectRatioClass]', host: { '(load)': 'update()' } })
export class AspectRatioClassDirective {
  readonly kivAspectRatioClass = input.required<Readonly<Record<AspectSelector, string>>>();

  private readonly image = inject<ElementRef<HTMLImageElement>>(ElementRef).nativeElement;
  private added: readonly string[] = [];

  protected update(): void {
    const { classList, naturalWidth, naturalHeight, width, height } = this.image;
    // Without a natural size, the laid-out size counts. If that is 0 by 0 too, the ratio is NaN,
    // no rule holds and the classes stay.
    const ratio = (naturalWidth || width) / (naturalHeight || height);
    const fitting = Object.entries(this.kivAspectRatioClass()).find(([selector]) => fits(ratio, selector as AspectSelector));
    if (!fitting) return;
    // The old classes go first: a name that both rules share would otherwise be filtered out as
    // present and then removed.
    classList.remove(...this.added);
    this.added = fitting[1].split(' ').filter((name) => name && !classList.contains(name));
    classList.add(...this.added);
  }
}

function fits(ratio: number, selector: AspectSelector): boolean {
  // '>=16:9' splits into '>=', '16' and '9'. A selector without an operator would find no function
  // in `holds`; the type rules it out.
  const [, operator, width, height] = /^([<>]?=?)(.+):(.+)$/.exec(selector)!;
  return holds[operator as Operator](ratio, Number(width) / Number(height));
}
