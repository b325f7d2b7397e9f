import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import type { ConfigSelection } from '@repositories/organization/tag-select/config-selection';
import { MultiSelectButtonComponent } from '@ui-kit/tags/select/multi-select-button.component';
import type { TagButtonsView } from './tag-buttons-view';

/** The properties of products (sub-marks) or exhibitors (crafts), one button for each. */
@Component({
  selector: 'kiv-tag-lib-sub-mark-buttons, kiv-tag-lib-craft-buttons',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MultiSelectButtonComponent],
  template: `
    @for (button of view().buttons; track button.id) {
      <form-generic-multi-select-button
        [view]="button"
        (tagsSelect)="selectionChange.emit(view().selection.withUpdated(button.id, $event))"
      />
    }
  `,
  styles: `
    :host {
      display: flex;
      flex-wrap: wrap;
      gap: var(--mv-2);
    }
  `,
})
export class TagButtonsComponent<Id, J> {
  readonly view = input.required<TagButtonsView<Id, ConfigSelection<Id, J>>>();
  readonly selectionChange = output<ConfigSelection<Id, J>>();
}
