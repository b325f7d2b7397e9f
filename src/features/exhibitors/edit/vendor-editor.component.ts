import { ChangeDetectionStrategy, Component, computed, DestroyRef, effect, ElementRef, inject, viewChild } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MatButton, MatIconButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { DeviceDetectService } from '@core/config/device-detect.service';
import { followHeading } from '@navigation/layouts/follow-heading';
import { LanguageMenuComponent } from '@navigation/layouts/language-menu.component';
import { ApplyOrgThemeService } from '@navigation/theme/apply-org-theme.service';
import { registerSessionIcons } from '@ui-kit/icons/session-icons';
import { showFromTop } from '@ui-kit/layout/show-from-top';
import { EmptyStateComponent } from '@ui-kit/list-states/empty-state.component';
import { FailedReadsComponent } from '@ui-kit/list-states/failed-reads.component';
import { LoadErrorComponent } from '@ui-kit/list-states/load-error.component';
import { map } from 'rxjs';
import { AudienceSelectComponent } from '../detail/audience-select.component';
import { VendorDisplayComponent } from '../detail/vendor-display.component';
import { VendorGalleryActionService } from '../shared/profile/cards/vendor-gallery-action.service';
import { VendorSkeletonComponent } from '../shared/profile/vendor-skeleton.component';
import { ApprovalNoteComponent } from '../shared/approval/approval-note.component';
import { VendorEditorViewModel } from './vendor-editor.view-model';

/** An exhibitor as on its page, with a form for each section, in a frame without the menus of the event. */
@Component({
  selector: 'kiv-form-edit-vendor-lib-vendor-profile-view',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    ApprovalNoteComponent,
    AudienceSelectComponent,
    EmptyStateComponent,
    FailedReadsComponent,
    LanguageMenuComponent,
    LoadErrorComponent,
    MatButton,
    MatIcon,
    MatIconButton,
    VendorDisplayComponent,
    VendorSkeletonComponent,
  ],
  providers: [VendorEditorViewModel, VendorGalleryActionService],
  templateUrl: './vendor-editor.component.html',
  styleUrl: './vendor-editor.component.scss',
})
export class VendorEditorComponent {
  protected readonly viewModel = inject(VendorEditorViewModel);
  private readonly device = inject(DeviceDetectService);
  private readonly theme = inject(ApplyOrgThemeService);

  protected readonly view = toSignal(this.viewModel.view, { requireSync: true });
  protected readonly vendor = computed(() => {
    const { vendor } = this.view();
    return typeof vendor === 'string' ? undefined : vendor;
  });
  protected readonly absence = computed(() => {
    const { vendor } = this.view();
    return typeof vendor === 'string' ? vendor : undefined;
  });
  protected readonly isPhone = toSignal(this.device.sizeCategory.pipe(map(({ isPhone }) => isPhone)), {
    initialValue: this.device.isPhone,
  });
  protected readonly title = $localize`:@@form_edit_vendor_lib.title:Edit company profile`;

  private readonly scroller = viewChild.required('scroller', { read: ElementRef<HTMLElement> });

  constructor() {
    registerSessionIcons();
    followHeading();
    // The menus do not know of this page, so it names its event itself.
    effect(() => this.theme.joining.next(this.view().orgVendorId.orgId));
    inject(DestroyRef).onDestroy(() => this.theme.joining.next(undefined));
    showFromTop(
      () => this.vendor()?.audience,
      () => this.scroller().nativeElement,
    );
  }
}
