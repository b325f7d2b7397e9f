import { ChangeDetectionStrategy, Component, input } from '@angular/core';

/** A word about a thing. It only informs; what is chosen from is a chip. */
@Component({
  selector: 'mv-tag',
  template: `
    @if (dot() || tone() === 'live') {
      <span class="dot" [style.background-color]="dot()"></span>
    }
    <ng-content />
  `,
  styleUrl: './tag.component.scss',
  host: { '[attr.data-tone]': 'tone()' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TagComponent {
  readonly tone = input<'live' | 'tint' | 'success' | 'warning' | 'error'>();
  /** A colour that organisers have picked, which is never that of a text. */
  readonly dot = input<string>();
}
