import { ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import type { OrgVendorId } from '@core/ids/org-ids';
import { SessionsOfComponent } from '@features/programme/shared/sessions-of/sessions-of.component';
import { KeptNoteComponent } from '@ui-kit/favorites/kept-note.component';
import { EmptyStateComponent } from '@ui-kit/list-states/empty-state.component';
import { LoadErrorComponent } from '@ui-kit/list-states/load-error.component';
import { ApprovalNoteComponent } from '../approval/approval-note.component';
import { absenceTexts } from './absence-texts';
import { AvailableNowCardComponent } from './cards/available-now-card.component';
import { ContactInfoCardComponent } from './cards/contact-info-card.component';
import { DescriptionCardComponent } from './cards/description-card.component';
import { EditSectionComponent } from './cards/edit-section.component';
import { FeaturedVideoCardComponent } from './cards/featured-video-card.component';
import { GalleryCardComponent } from './cards/gallery-card.component';
import { LinkedVendorsCardComponent } from './cards/linked-vendors-card.component';
import { LocationCardComponent } from './cards/location-card.component';
import { PortfolioCardComponent } from './cards/portfolio-card.component';
import { ProductsCardComponent } from './cards/products-card.component';
import { ProfileVisitorStatsComponent } from './cards/profile-visitor-stats.component';
import { StaffCardComponent } from './cards/staff-card.component';
import { VendorGalleryActionService } from './cards/vendor-gallery-action.service';
import { VendorHeaderComponent } from './vendor-header.component';
import { VendorProfileViewModel } from './vendor-profile.view-model';
import { VendorSkeletonComponent } from './vendor-skeleton.component';

/** An exhibitor in one narrow column, below a header with its name. */
@Component({
  selector: 'kiv-vendor-detail-lib-vendor-sidebar',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    ApprovalNoteComponent,
    AvailableNowCardComponent,
    ContactInfoCardComponent,
    DescriptionCardComponent,
    EditSectionComponent,
    EmptyStateComponent,
    FeaturedVideoCardComponent,
    GalleryCardComponent,
    KeptNoteComponent,
    LinkedVendorsCardComponent,
    LoadErrorComponent,
    LocationCardComponent,
    PortfolioCardComponent,
    ProductsCardComponent,
    ProfileVisitorStatsComponent,
    SessionsOfComponent,
    StaffCardComponent,
    VendorHeaderComponent,
    VendorSkeletonComponent,
  ],
  providers: [VendorGalleryActionService, VendorProfileViewModel],
  templateUrl: './vendor-sidebar.component.html',
  styleUrl: './vendor-sidebar.component.scss',
})
export class VendorSidebarComponent {
  readonly orgVendorId = input.required<OrgVendorId>();
  /** The map is about to show one of its places. */
  readonly placeClick = output();

  protected readonly viewModel = inject(VendorProfileViewModel);
  private readonly view = toSignal(this.viewModel.view);
  protected readonly vendor = computed(() => {
    const view = this.view();
    return typeof view === 'string' ? undefined : view;
  });
  protected readonly absence = computed(() => {
    const view = this.view();
    return typeof view === 'string' ? view : undefined;
  });
  protected readonly absenceTexts = absenceTexts;

  constructor() {
    this.viewModel.params.bind(() => ({ orgVendorId: this.orgVendorId() }));
  }
}
