import { NgTemplateOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, ElementRef, inject, viewChild } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MatButton, MatIconButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { ChatOverlayButtonComponent } from '@features/chat/shared/windows/chat-overlay-button.component';
import { ScreenVisits } from '@navigation/history/screen-visits.service';
import { showMobileHeader } from '@navigation/mobile/show-mobile-header';
import { KeptNoteComponent } from '@ui-kit/favorites/kept-note.component';
import { CenterContainerComponent } from '@ui-kit/layout/center-container.component';
import { ContentContainerComponent } from '@ui-kit/layout/content-container.component';
import { ScrollRestoreDirective } from '@ui-kit/layout/scroll-restore.directive';
import { showFromTop } from '@ui-kit/layout/show-from-top';
import { EmptyStateComponent } from '@ui-kit/list-states/empty-state.component';
import { LoadErrorComponent } from '@ui-kit/list-states/load-error.component';
import { ApprovalNoteComponent } from '../shared/approval/approval-note.component';
import { absenceTexts } from '../shared/profile/absence-texts';
import { VendorGalleryActionService } from '../shared/profile/cards/vendor-gallery-action.service';
import { VendorProfileViewModel } from '../shared/profile/vendor-profile.view-model';
import { VendorSkeletonComponent } from '../shared/profile/vendor-skeleton.component';
import { AudienceSelectComponent } from './audience-select.component';
import { VendorDetailViewModel } from './vendor-detail.view-model';
import { VendorDisplayComponent } from './vendor-display.component';

/** The page of an exhibitor, a sponsor or a networking table. */
@Component({
  selector: 'kiv-vendor-detail-lib-vendor-detail-view',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    ApprovalNoteComponent,
    AudienceSelectComponent,
    CenterContainerComponent,
    ChatOverlayButtonComponent,
    ContentContainerComponent,
    EmptyStateComponent,
    KeptNoteComponent,
    LoadErrorComponent,
    MatButton,
    MatIcon,
    MatIconButton,
    NgTemplateOutlet,
    ScrollRestoreDirective,
    VendorDisplayComponent,
    VendorSkeletonComponent,
  ],
  providers: [VendorDetailViewModel, VendorGalleryActionService, VendorProfileViewModel],
  templateUrl: './vendor-detail-page.component.html',
  styleUrl: './vendor-detail-page.component.scss',
})
export class VendorDetailPageComponent {
  protected readonly viewModel = inject(VendorDetailViewModel);
  protected readonly view = toSignal(this.viewModel.view, { requireSync: true });
  protected readonly vendor = computed(() => {
    const { vendor } = this.view();
    return typeof vendor === 'string' ? undefined : vendor;
  });
  protected readonly absence = computed(() => {
    const { vendor } = this.view();
    return typeof vendor === 'string' ? vendor : undefined;
  });
  protected readonly isPreview = computed(() => this.vendor()?.audience === 'SIMULATE_PARTICIPANT');
  protected readonly isPhone = this.viewModel.isPhone;
  protected readonly absenceTexts = absenceTexts;
  protected readonly place = inject(ScreenVisits).start() + this.viewModel.orgVendorId;

  private readonly scroller = viewChild('scroller', { read: ElementRef<HTMLElement> });

  constructor() {
    showMobileHeader(
      () => this.view().header,
      (event) => this.viewModel.handle(event),
    );
    showFromTop(
      () => this.vendor()?.audience,
      () => this.scroller()?.nativeElement,
    );
  }
}
