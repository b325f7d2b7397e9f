import { ChangeDetectionStrategy, Component, ElementRef, inject, input } from '@angular/core';

/** A part of a `kiv-segmented-form`, with an entry in its navigation. Its fields are stacked vertically. */
@Component({
  selector: 'kiv-form-segment',
  template: `
    <h3>{{ heading() || label() }}</h3>
    <div><ng-content /></div>
  `,
  styleUrl: './form-segment.component.scss',
  host: { role: 'group', tabindex: '-1', '[attr.aria-label]': 'label()' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class FormSegmentComponent {
  readonly label = input.required<string>();
  /** Above the fields, if it is another text than in the navigation. */
  readonly heading = input('');
  readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
}
