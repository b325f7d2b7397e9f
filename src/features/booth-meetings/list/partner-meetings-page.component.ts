import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { OrgVendorId } from '@core/ids/org-ids';
import { menuMobileHeaderButton } from '@navigation/mobile/mobile-header-button';
import { showMobileHeader } from '@navigation/mobile/show-mobile-header';
import { editEventBoothScreens } from '@navigation/screens/edit-event-booth-lib-route.service';
import { injectScreen } from '@navigation/screens/inject-screen';
import { NoPlanningComponent } from '../shared/no-planning.component';
import { PartnerMeetingsComponent } from '../shared/partner-meetings/partner-meetings.component';
import { type PartnerMeetingsEvent, PartnerMeetingsViewModel } from '../shared/partner-meetings/partner-meetings.view-model';

/** All meetings that were booked with an exhibitor, on a phone. */
@Component({
  selector: 'kiv-edit-event-booth-lib-partner-meetings-view',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [NoPlanningComponent, PartnerMeetingsComponent],
  providers: [PartnerMeetingsViewModel],
  template: `
    @let view = this.view();
    @if (view === 'FORBIDDEN') {
      <mv-no-planning />
    } @else if (view) {
      <kiv-vendor-visitor-lib-partner-meetings-list [view]="view" (action)="viewModel.handle($event)" />
    }
  `,
  styleUrl: '../../../navigation/mobile/form-page.scss',
})
export class PartnerMeetingsPageComponent {
  protected readonly viewModel = inject(PartnerMeetingsViewModel);
  protected readonly view = toSignal(this.viewModel.view);

  constructor() {
    const { orgId, vendorId } = injectScreen(editEventBoothScreens.list).params;
    this.viewModel.params.set({ orgVendorId: OrgVendorId.make(orgId, vendorId), place: 'LIST' });
    const settings = menuMobileHeaderButton({ label: $localize`:@@edit_event_booth_lib.settings:Settings` });
    showMobileHeader<PartnerMeetingsEvent>(
      () => ({
        title: $localize`:@@vendor_visitor_lib.event_booth.title:Partner meetings`,
        showGoBackButton: true,
        rightButtons: this.view() === 'FORBIDDEN' ? [] : [{ ...settings, iconName: 'kiv-settings', event: { type: 'SETTINGS' } }],
      }),
      (event) => this.viewModel.handle(event),
    );
  }
}
