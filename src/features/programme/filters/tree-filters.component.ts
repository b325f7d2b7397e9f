/*
 * Presents the filter groups as tick boxes and reports each change as a `ProgramFilterEvent`. It
 * keeps no ticks of its own: they come in with `view`, so a box changes for good only once the
 * parent has applied the event and passed a new view.
 */
import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { MatCheckbox } from '@angular/material/checkbox';
import { MatIcon } from '@angular/material/icon';
import { FilterPanelComponent } from '@ui-kit/directory/filter-panel.component';
import type { ProgramFilterEvent } from './program-filter-event';
import type { ProgramFiltersView } from './program-filters.view-model';
import type { FilterGroup } from './tree-filters-view';

/** A group of tick boxes for each kind of filter. A tick takes effect at once. */
@Component({
  selector: 'kiv-lecture-list-lib-program-tree-filters',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [FilterPanelComponent, MatButton, MatCheckbox, MatIcon],
  templateUrl: './tree-filters.component.html',
  styleUrl: './tree-filters.component.scss',
})
export class TreeFiltersComponent {
  readonly view = input.required<Pick<ProgramFiltersView, 'groups' | 'isAnyFilterApplied'>>();
  /** For filters that are shown as an overlay. */
  readonly showCloseButton = input(false);
  readonly action = output<ProgramFilterEvent>();
  readonly closed = output();

  /**
   * `keys` is the whole selection of the group after the press, as in `toggled`, not just the box
   * that was pressed. The event names this one kind and leaves out the others.
   */
  protected tick({ kind }: FilterGroup, keys: readonly string[]): void {
    this.action.emit({ type: 'SET_FILTERS', filters: { [kind]: keys } });
  }
}
