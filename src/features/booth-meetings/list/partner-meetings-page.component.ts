/*
 * Shows one exhibitor's meetings as a full page on a phone, below a header with a back button. The
 * constructor reads the organisation and exhibitor from the screen's route and hands them to a
 * view model that belongs to this component alone. What comes back is either a string state, for
 * which the template shows a placeholder or a message, or an object, which the list draws. Events
 * from the list and from the header button both end in the view model's handle method.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { OrgVendorId } from '@core/ids/org-ids';
import { menuMobileHeaderButton } from '@navigation/mobile/mobile-header-button';
import { showMobileHeader } from '@navigation/mobile/show-mobile-header';
import { editEventBoothScreens } from '@navigation/screens/edit-event-booth-lib-route.service';
import { injectScreen } from '@navigation/screens/inject-screen';
import { EmptyStateComponent } from '@ui-kit/list-states/empty-state.component';
import { NoPlanningComponent } from '../shared/no-planning.component';
import { PartnerMeetingsComponent } from '../shared/partner-meetings/partner-meetings.component';
import { type PartnerMeetingsEvent, PartnerMeetingsViewModel } from '../shared/partner-meetings/partner-meetings.view-model';

/** All meetings that were booked with an exhibitor, on a phone. */
@Component({
  selector: 'kiv-edit-event-booth-lib-partner-meetings-view',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [EmptyStateComponent, NoPlanningComponent, PartnerMeetingsComponent],
  providers: [PartnerMeetingsViewModel],
  template: `
    @let view = this.view();
    @switch (view) {
      @case ('LOADING') {
        <div class="mv-bone" aria-busy="true"></div>
      }
      @case ('NONE') {
        <mv-empty-state
          heading="No partner meetings"
          i18n-heading="@@edit_event_booth_lib.none.title"
          text="Visitors cannot book meetings with exhibitors at this event."
          i18n-text="@@edit_event_booth_lib.none.text"
        />
      }
      @case ('FORBIDDEN') {
        <mv-no-planning />
      }
      @default {
        <kiv-vendor-visitor-lib-partner-meetings-list [view]="view" (action)="viewModel.handle($event)" />
      }
    }
  `,
  styles: `
    .mv-bone {
      height: 76px;
    }
  `,
  styleUrl: '../../../navigation/mobile/form-page.scss',
})
export class PartnerMeetingsPageComponent {
  protected readonly viewModel = inject(PartnerMeetingsViewModel);
  /**
   * LOADING holds until the view model emits for the first time, so the template has a state to
   * show from the start.
   */
  protected readonly view = toSignal(this.viewModel.view, { initialValue: 'LOADING' });

  constructor() {
    const { orgId, vendorId } = injectScreen(editEventBoothScreens.list).params;
    this.viewModel.params.set({ orgVendorId: OrgVendorId.make(orgId, vendorId), place: 'LIST' });
    const settings = menuMobileHeaderButton({ label: $localize`:@@edit_event_booth_lib.settings:Settings` });
    // The settings button needs a loaded list: for LOADING, NONE and FORBIDDEN the view is a
    // string, and rightButtons stays empty. The button carries the event SETTINGS, which the
    // second function passes on.
    showMobileHeader<PartnerMeetingsEvent>(
      () => ({
        title: $localize`:@@vendor_visitor_lib.event_booth.title:Partner meetings`,
        showGoBackButton: true,
        rightButtons: typeof this.view() === 'string' ? [] : [{ ...settings, iconName: 'kiv-settings', event: { type: 'SETTINGS' } }],
      }),
      (event) => this.viewModel.handle(event),
    );
  }
}
