import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import type { FilterButton, WallBarEvent } from './session-filter';

/** Above the sessions of participants: which of them to show, and a button to start one, which on phones floats over the page. */
@Component({
  selector: 'kiv-unconference-lib-wall-bar',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatButton, MatIcon],
  template: `
    <div class="filters" role="group" aria-label="Filters" i18n-aria-label="@@lecture_list_lib.program_filter.title">
      @for (button of filters(); track button.filter) {
        <button
          type="button"
          class="filter"
          [attr.aria-pressed]="button.isSelected"
          (click)="action.emit({ type: 'FILTER', filter: button.filter })"
        >
          {{ button.label }}
        </button>
      }
    </div>
    <ng-content />
    @if (canCreate()) {
      <button matButton="filled" type="button" class="create" (click)="action.emit({ type: 'CREATE' })">
        <mat-icon svgIcon="kiv-symbol-plus" />
        {{ createLabel() }}
      </button>
    }
  `,
  styleUrl: './wall-bar.component.scss',
})
export class WallBarComponent {
  readonly filters = input.required<readonly FilterButton[]>();
  readonly canCreate = input.required<boolean>();
  readonly createLabel = input($localize`:@@unconference_lib.tile.create_button.start_new_discussion:Start new discussion`);
  readonly action = output<WallBarEvent>();
}
