import { NgTemplateOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MatButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { ScreenVisits } from '@navigation/history/screen-visits.service';
import { showMobileHeader } from '@navigation/mobile/show-mobile-header';
import { productScreens } from '@navigation/screens/product-lib-route.service';
import { KeptNoteComponent } from '@ui-kit/favorites/kept-note.component';
import { CenterContainerComponent } from '@ui-kit/layout/center-container.component';
import { ContentContainerComponent } from '@ui-kit/layout/content-container.component';
import { ScrollRestoreDirective } from '@ui-kit/layout/scroll-restore.directive';
import { EmptyStateComponent } from '@ui-kit/list-states/empty-state.component';
import { LoadErrorComponent } from '@ui-kit/list-states/load-error.component';
import { switchedOffText } from '@ui-kit/list-states/switched-off.component';
import { ProductDetailPageViewModel } from './product-detail-page.view-model';
import { ProductDetailComponent } from './product-detail.component';

const absenceTexts = {
  OFF: switchedOffText(productScreens.list.title),
  MISSING: {
    heading: $localize`:@@product_lib.detail.missing.title:This product does not exist`,
    text: $localize`:@@product_lib.detail.missing.text:The exhibitor may have taken it out of the catalogue.`,
  },
  FORBIDDEN: {
    heading: $localize`:@@product_lib.detail.forbidden.title:You do not have access to this product`,
    text: $localize`:@@product_lib.detail.forbidden.text:The exhibitor may not have published it yet.`,
  },
};

@Component({
  selector: 'kiv-product-lib-product-detail-view',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    CenterContainerComponent,
    ContentContainerComponent,
    EmptyStateComponent,
    KeptNoteComponent,
    LoadErrorComponent,
    MatButton,
    MatIcon,
    NgTemplateOutlet,
    ProductDetailComponent,
    ScrollRestoreDirective,
  ],
  providers: [ProductDetailPageViewModel],
  templateUrl: './product-detail-page.component.html',
  styleUrl: './product-detail-page.component.scss',
})
export class ProductDetailPageComponent {
  protected readonly viewModel = inject(ProductDetailPageViewModel);
  protected readonly view = toSignal(this.viewModel.view, { requireSync: true });
  protected readonly isPhone = this.viewModel.isPhone;
  protected readonly place = inject(ScreenVisits).start() + this.viewModel.orgProductId;
  protected readonly absenceTexts = absenceTexts;

  constructor() {
    showMobileHeader(
      () => this.view().header,
      (event) => this.viewModel.handle(event),
    );
  }
}
