/*
 * Shows the attendee selection as a page of its own, with a mobile header. Its view model decides
 * whether there is a choice to show; until then the page has just its header. When the selection
 * has saved everything, the view model is told and leaves the page.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { showMobileHeader } from '@navigation/mobile/show-mobile-header';
import { AttendeeSelectPageViewModel } from './attendee-select-page.view-model';
import { AttendeeSelectComponent } from './attendee-select.component';

/** The attendee selection on a phone. Returns to the session when done, and immediately on desktops and for non-organisers. */
@Component({
  selector: 'kiv-lecture-participant-lib-attendee-select-page',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [AttendeeSelectComponent],
  providers: [AttendeeSelectPageViewModel],
  template: `
    @if (view().choice; as choice) {
      <kiv-lecture-participant-lib-attendee-select [choice]="choice" (applied)="viewModel.handle({ type: 'APPLIED' })" />
    }
  `,
  styles: `
    :host {
      display: flex;
      box-sizing: border-box;
      height: 100%;
      padding-top: var(--mv-2);
      background: var(--mv-sheet);
    }
  `,
})
export class AttendeeSelectPageComponent {
  protected readonly viewModel = inject(AttendeeSelectPageViewModel);
  /**
   * The view model's view starts with a value, which requireSync relies on; without that first
   * value toSignal would throw.
   */
  protected readonly view = toSignal(this.viewModel.view, { requireSync: true });

  constructor() {
    showMobileHeader(() => this.view().header);
  }
}
