/*
 * Frames the shared list of meetings with a title, a button to the planning screen and, on larger
 * devices, a button that unfolds the rest. It hands its exhibitor to a view model of its own under
 * the place CARD, and draws what comes back. Clicks here and actions from the list below all end
 * in the view model's handle, so the card itself holds no state.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MatButton } from '@angular/material/button';
import { DeviceDetectService } from '@core/config/device-detect.service';
import type { OrgVendorId } from '@core/ids/org-ids';
import { CardTitleComponent } from '@ui-kit/layout/card-title.component';
import { PartnerMeetingsComponent } from './partner-meetings.component';
import { PartnerMeetingsViewModel } from './partner-meetings.view-model';

/** A few of the meetings that were booked with an exhibitor, on its page, for its admins. Takes no space where the event has none. */
@Component({
  selector: 'kiv-vendor-visitor-lib-partner-meetings',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [CardTitleComponent, MatButton, PartnerMeetingsComponent],
  providers: [PartnerMeetingsViewModel],
  template: `
    @if (meetings(); as view) {
      <header>
        <layout-lib-card-title title="Partner meetings" i18n-title="@@vendor_visitor_lib.event_booth.title" />
        <button matButton="outlined" type="button" (click)="viewModel.handle({ type: 'PLAN' })">
          @if (isPhone) {
            <ng-container i18n="@@vendor_visitor_lib.event_booth.show_all">Show all</ng-container>
          } @else {
            <ng-container i18n="@@vendor_visitor_lib.event_booth.plan">Plan meetings</ng-container>
          }
        </button>
      </header>
      <kiv-vendor-visitor-lib-partner-meetings-list [view]="view" (action)="viewModel.handle($event)" />
      @if (!isPhone && view.total) {
        <button matButton type="button" [attr.aria-expanded]="view.isUnfolded" (click)="viewModel.handle({ type: 'FOLD' })">
          @if (view.isUnfolded) {
            <ng-container i18n="@@truncated_text.button.less">Show less</ng-container>
          } @else {
            <ng-container i18n="@@vendor_visitor_lib.event_booth.show_total">Show all {{ view.total }} meetings</ng-container>
          }
        </button>
      }
    }
  `,
  styles: `
    :host {
      display: block;

      &:empty {
        display: none;
      }
    }

    header {
      display: flex;
      flex-wrap: wrap;
      justify-content: space-between;
      align-items: center;
      gap: var(--mv-2);
      margin-bottom: var(--mv-3);
    }

    layout-lib-card-title {
      margin-bottom: calc(-1 * var(--mv-2)); // takes away the title's own margin
    }
  `,
})
export class PartnerMeetingsCardComponent {
  /**
   * Required, so Angular throws if it is read before the parent has set it.
   */
  readonly orgVendorId = input.required<OrgVendorId>();

  /**
   * Phones get no button to unfold: there "Show all" leads to the planning screen instead.
   */
  protected readonly isPhone = inject(DeviceDetectService).isPhone;
  protected readonly viewModel = inject(PartnerMeetingsViewModel);
  private readonly view = toSignal(this.viewModel.view);
  /**
   * LOADING, NONE and FORBIDDEN all become undefined, as does the time before the first value. The
   * template then renders no elements, which is what lets the :empty style hide the host.
   */
  protected readonly meetings = computed(() => {
    const view = this.view();
    return typeof view === 'string' ? undefined : view;
  });

  constructor() {
    // Passed as a function, because the input has no value yet while the constructor runs. Reading
    // it in there also lets the view model follow a change of exhibitor.
    this.viewModel.params.bind(() => ({ orgVendorId: this.orgVendorId(), place: 'CARD' }));
  }
}
