/*
 * Draws one button for each kind of meeting that its view model lists, and sends the click back
 * with that kind. The view model alone decides which buttons there are; this component adds the
 * icon and the label.
 */
import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MatButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import type { OrgVendorId } from '@core/ids/org-ids';
import { EventType } from '@repositories/organization/event-type';
import { bookingLabel } from './meeting-request-view';
import { MeetingRequestViewModel } from './meeting-request.view-model';

/** On phones, the buttons in the header of an exhibitor that look for a time to meet. */
@Component({
  selector: 'mv-meeting-buttons',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatButton, MatIcon],
  providers: [MeetingRequestViewModel],
  template: `
    @for (meetingType of view()?.buttons; track meetingType) {
      <button matButton="outlined" type="button" (click)="viewModel.handle({ type: 'BOOK_TIME_SLOT', meetingType })">
        <mat-icon [svgIcon]="meetingType === onSite ? 'kiv-calendar' : 'kiv-videocam'" />{{ label(meetingType) }}
      </button>
    }
  `,
  styles: `
    :host {
      display: contents;
    }

    button {
      flex: 1 0 auto;
    }
  `,
})
export class MeetingButtonsComponent {
  /**
   * Together with isSimulated, this is all that the view model learns from the page.
   */
  readonly orgVendorId = input.required<OrgVendorId>();
  /** An admin sees the page as a participant does. */
  readonly isSimulated = input(false);

  protected readonly viewModel = inject(MeetingRequestViewModel);
  /**
   * Undefined until the view model first emits; the loop in the template then draws no button.
   */
  protected readonly view = toSignal(this.viewModel.view);
  /**
   * Templates cannot call imported functions, so this one is made a member, as is the event type
   * below.
   */
  protected readonly label = bookingLabel;
  protected readonly onSite = EventType.BOOTH;

  constructor() {
    // The function reads both inputs, so a change of either reaches the view model. Reading the
    // required one directly in the constructor would throw.
    this.viewModel.params.bind(() => ({ orgVendorId: this.orgVendorId(), isSimulated: this.isSimulated() }));
  }
}
