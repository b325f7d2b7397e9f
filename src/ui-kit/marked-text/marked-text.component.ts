import { booleanAttribute, ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { matchRuns, type TextRun } from '@core/values/search-text';
import { nearMatch } from './near-match';

/** A plain text, in which what the user searches for is marked. */
@Component({
  selector: 'mv-marked-text',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ng-container>{{ start() }}</ng-container>
    @for (run of rest(); track $index) {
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
  /** For a line that is cut at its end: a match that would be out of sight is moved up. */
  readonly keepsMatch = input(false, { transform: booleanAttribute });

  private readonly runs = computed(() => {
    const text = this.text();
    const runs = typeof text === 'string' ? matchRuns(text, this.words()) : text;
    return this.keepsMatch() ? nearMatch(runs) : runs;
  });
  /** Before the first match: in most texts everything, which spares long lists a view for each of their texts. */
  protected readonly start = computed(() => (this.runs()[0]?.isMatch ? '' : this.runs()[0]?.text));
  protected readonly rest = computed(() => this.runs().slice(this.start() ? 1 : 0));
}
