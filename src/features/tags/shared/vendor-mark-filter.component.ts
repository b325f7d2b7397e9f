import { ChangeDetectionStrategy, Component, inject, input, output } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FlagSet } from '@core/values/flag-set';
import { CraftSelection } from '@repositories/organization/tag-select/craft-selection';
import { LoadErrorComponent } from '@ui-kit/list-states/load-error.component';
import { TagSelectComponent } from '@ui-kit/tags/select/tag-select.component';
import type { MarkLimits } from './mark-views';
import { VendorMarkSelectViewModel } from './vendor-mark-select.view-model';

const noCrafts = { roles: FlagSet.fromArray<string>([]), crafts: CraftSelection.makeEmpty() };

/** The marks of all catalogues of an event, to filter exhibitors by them. */
@Component({
  selector: 'form-vendor-mark-filter', // eslint-disable-line @angular-eslint/component-selector
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [LoadErrorComponent, TagSelectComponent],
  providers: [VendorMarkSelectViewModel],
  template: `
    @if (view(); as it) {
      @if (it.hasFailed) {
        <mv-load-error (retry)="viewModel.retry()">
          <ng-container i18n="@@tag_lib.mark_select.failed">The classification could not be loaded completely.</ng-container>
        </mv-load-error>
      }
      <form-generic-tag-select [view]="it.marks.trees" (tagSelect)="markSelect.emit($event.short)" />
    }
  `,
})
export class VendorMarkFilterComponent {
  readonly orgId = input.required<string>();
  readonly marks = input<readonly string[]>([]);
  readonly limit = input<MarkLimits>();
  /** The chosen marks, without those above them. */
  readonly markSelect = output<readonly string[]>();

  protected readonly viewModel = inject(VendorMarkSelectViewModel);
  protected readonly view = toSignal(this.viewModel.view);

  constructor() {
    this.viewModel.params.bind(() => ({ orgId: this.orgId(), marks: this.marks(), limit: this.limit(), ...noCrafts }));
  }
}
