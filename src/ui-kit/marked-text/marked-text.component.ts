import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { matchRuns, type TextRun } from '@core/values/search-text';

/** A plain text, in which what the user searches for is marked. */
@Component({
  selector: 'mv-marked-text',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @for (run of runs(); track $index) {
      @if (run.isMatch) {
        <mark>{{ run.text }}</mark>
      } @else {
        <ng-container>{{ run.text }}</ng-container>
      }
    }
  `,
  styles: `
    mark {
      border-radius: 3px;
      background: color-mix(in srgb, var(--mv-lamp) 70%, white);
      color: var(--mv-field); // dark in both themes
    }
  `,
})
export class MarkedTextComponent {
  /** In parts, if the backend has found the matches. */
  readonly text = input.required<string | readonly TextRun[]>();
  readonly words = input<readonly string[]>([]);

  protected readonly runs = computed(() => {
    const text = this.text();
    return typeof text === 'string' ? matchRuns(text, this.words()) : text;
  });
}
