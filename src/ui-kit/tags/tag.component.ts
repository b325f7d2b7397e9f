import { ChangeDetectionStrategy, Component, input } from '@angular/core';

/** A short, non-interactive label. For something that the user can choose, use a chip. */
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
  /** A colour that organisers have picked. It is shown as a dot, never as the text colour. */
  readonly dot = input<string>();
}
