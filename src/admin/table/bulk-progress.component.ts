/*
 * Gives the template the report of a change of many records for one organization. The parent hands
 * over the change object, and a computed asks it for the report under the organization's id. As
 * long as the host has no content, the `:host:empty` style takes it out of the layout.
 */
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { MatButton, MatIconButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { numberText } from '@core/locale/number-text';
import { adminOrgId } from '../frame/admin-org-id';
import { PageLinkDirective } from '../frame/page-link.directive';
import type { BulkChanges } from './bulk-changes';

/** How far a change of many records is, with a way to stop it, and then what it has done. */
@Component({
  selector: 'mv-bulk-progress',
  imports: [MatButton, MatIcon, MatIconButton, PageLinkDirective],
  templateUrl: './bulk-progress.component.html',
  styles: `
    :host:empty {
      display: none;
    }

    div {
      display: flex;
      align-items: center;
      gap: var(--mv-3);
      min-height: 44px;
      padding: 0 20px;
      background: var(--mv-tint);
      color: var(--mv-on-tint);
      font-variant-numeric: tabular-nums;
    }

    p {
      margin: 0;
      padding-block: var(--mv-2);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class BulkProgressComponent {
  readonly changes = input.required<BulkChanges<{ readonly orgId: string }>>();

  private readonly orgId = adminOrgId();
  /**
   * Being a computed, it is worked out again when `changes` is replaced or when a signal that
   * `report` reads has changed.
   */
  protected readonly report = computed(() => this.changes().report(this.orgId));
  protected readonly format = numberText;
}
