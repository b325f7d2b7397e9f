import { booleanAttribute, ChangeDetectionStrategy, Component, input } from '@angular/core';
import { MatIcon } from '@angular/material/icon';
import { MatProgressSpinner } from '@angular/material/progress-spinner';
import type { RowEdits } from './row-edits';

/** The name of a record in its table, marked while it is saved and afterwards. Its content are tags. */
@Component({
  selector: 'mv-row-name',
  imports: [MatIcon, MatProgressSpinner],
  template: `
    @if (edits().isSaving(id())) {
      <mat-spinner diameter="16" aria-label="Saving" i18n-aria-label="@@org_admin.grid.saving" />
    } @else if (edits().isLast(id())) {
      <mat-icon svgIcon="kiv-edit" aria-hidden="false" aria-label="Edited last" i18n-aria-label="@@org_admin.lectures.edited_last" />
    }
    <span class="text" [class.muted]="isMuted()" [class.cancelled]="isCancelled()">{{ name() || (isRequired() ? '⚠️' : '') }}</span>
    <ng-content />
  `,
  styles: `
    :host {
      display: flex;
      align-items: center;
      gap: var(--mv-2);

      > :not(.text),
      > ::ng-deep mv-tag {
        flex: none;
      }
    }

    mat-icon {
      width: 16px;
      height: 16px;
      color: var(--mv-accent);
    }

    .text {
      overflow: hidden;
      text-overflow: ellipsis;
    }

    .muted {
      color: var(--mv-muted);
    }

    .cancelled {
      text-decoration: line-through;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class RowNameComponent<Id> {
  readonly edits = input.required<RowEdits<Id>>();
  readonly id = input.required<Id>();
  readonly name = input.required<string>();
  /** The record needs a name, and is marked if it has none. */
  readonly isRequired = input(false, { transform: booleanAttribute });
  /** Participants do not see the record. */
  readonly isMuted = input(false, { transform: booleanAttribute });
  readonly isCancelled = input(false, { transform: booleanAttribute });
}
