import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ScrollRestoreDirective } from '@ui-kit/layout/scroll-restore.directive';
import { CompaniesViewModel } from './companies.view-model';

/** The logos of the event's sponsors and exhibitors in one row, by category. Takes no space when there are none. */
@Component({
  selector: 'kiv-vendor-card-ticker-lib-mobile-view',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [ScrollRestoreDirective],
  providers: [CompaniesViewModel],
  template: `
    @if (view(); as categories) {
      @if (categories.length) {
        <div class="scroller" kivScrollRestore="companies">
          @for (category of categories; track category.title) {
            <section>
              <h2>{{ category.title }}</h2>
              <div class="logos">
                @for (item of category.items; track item.orgVendorId) {
                  <button type="button" (click)="viewModel.handle(item)">
                    @if (item.photo) {
                      <img loading="lazy" [src]="item.photo" [alt]="item.name" />
                    } @else {
                      <span>{{ item.name }}</span>
                    }
                  </button>
                }
              </div>
            </section>
          }
        </div>
      }
    }
  `,
  styleUrl: './companies.component.scss',
})
export class CompaniesComponent {
  readonly orgId = input.required<string>();

  protected readonly viewModel = inject(CompaniesViewModel);
  protected readonly view = toSignal(this.viewModel.view);

  constructor() {
    this.viewModel.params.bind(() => ({ orgId: this.orgId() }));
  }
}
