import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import type { TagSelection } from '@repositories/organization/tag-select/tag-select';
import { LeafSelectComponent } from './leaf-select.component';
import { combinedSelection, type TagSelectView } from './tag-select-view';

/** Trees of tags, of which the leaves can be ticked, each under a heading with its limit. */
@Component({
  selector: 'form-generic-tag-select', // eslint-disable-line @angular-eslint/component-selector
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [LeafSelectComponent],
  template: `
    @for (tree of view(); track tree.tagSelect.objectId) {
      @let isLimited = isFinite(tree.limit);
      @if (tree.title || isLimited) {
        <p>
          {{ tree.title }}
          @if (isLimited) {
            ({{ tree.selected.short.length }}/{{ tree.limit }})
          }
        </p>
      }
      <form-generic-leaf-select [view]="tree" (tagSelect)="tagSelect.emit(combined(view(), tree, $event))" />
    }
  `,
  styles: `
    :host {
      display: grid;
      gap: var(--mv-2);
    }

    p {
      padding: var(--mv-1) var(--mv-2);
      border-bottom: 1px solid var(--mv-line);
      color: var(--mv-ink);
      font: var(--mv-label);
    }
  `,
})
export class TagSelectComponent {
  readonly view = input.required<readonly TagSelectView[]>();
  /** What is chosen in all of them. */
  readonly tagSelect = output<TagSelection>();

  protected readonly isFinite = Number.isFinite;
  protected readonly combined = combinedSelection;
}
