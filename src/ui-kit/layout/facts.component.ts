/*
 * Lays out labelled facts as a description list in a responsive grid, with as many columns of at
 * least 220 px as fit. A fact with a `url` becomes a link, the others plain text.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { ExternalLinkDirective } from '@core/links/external-link.directive';

export interface Fact {
  /**
   * Identifies the row when the list changes, so it should be unique within one list.
   */
  readonly label: string;
  /**
   * Decides whether the fact appears: an empty text drops the whole row, even if there is a `url`.
   * Line breaks in it are kept on screen.
   */
  readonly text: string;
  /** Where it leads, as in "mailto:…". */
  readonly url?: string;
}

/** What somebody has stated, as it cannot be changed here. Empty facts are left out. */
@Component({
  selector: 'mv-facts',
  imports: [ExternalLinkDirective],
  template: `
    <dl>
      @for (fact of facts(); track fact.label) {
        @if (fact.text) {
          <div>
            <dt>{{ fact.label }}</dt>
            <dd>
              @if (fact.url; as url) {
                <a [kivDeviceLibExternalLink]="url">{{ fact.text }}</a>
              } @else {
                {{ fact.text }}
              }
            </dd>
          </div>
        }
      }
    </dl>
  `,
  styles: `
    dl {
      display: grid;
      grid-template-columns: repeat(auto-fill, minmax(min(220px, 100%), 1fr));
      gap: var(--mv-3) var(--mv-4);
      margin: 0;
    }

    dt {
      color: var(--mv-muted);
      font: var(--mv-body-s);
    }

    dd {
      margin: 0;
      color: var(--mv-ink);
      overflow-wrap: anywhere;
      white-space: pre-line;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class FactsComponent {
  readonly facts = input.required<readonly Fact[]>();
}
