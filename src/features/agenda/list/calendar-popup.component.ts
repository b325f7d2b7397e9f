import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import type { ConnectOverlayDirective } from '@ui-kit/connect-overlay/connect-overlay.directive';
import { CalendarListComponent } from './calendar-list.component';
import { type CalendarListEvent, CalendarListViewModel } from './calendar-list.view-model';

/** The user's calendar in a panel that the header's calendar button opens, over any screen. */
@Component({
  selector: 'kiv-agenda-lib-calendar-popup-view',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [CalendarListComponent],
  providers: [CalendarListViewModel],
  template: `
    @if (view(); as view) {
      <kiv-agenda-lib-calendar-list [view]="view" [scrollPosition]="viewModel.scrollPosition" (action)="handle($event)" />
    }
  `,
  styles: `
    :host {
      --bleed: var(--mv-2);
      display: flex;
      flex: 1;
      min-height: 0;
      margin-bottom: calc(-1 * var(--mv-2)); // the list ends at the edge of the panel
    }
  `,
})
export class CalendarListPopupViewComponent {
  readonly overlay = input.required<Pick<ConnectOverlayDirective, 'close'>>();
  protected readonly viewModel = inject(CalendarListViewModel);
  protected readonly view = toSignal(this.viewModel.view);

  protected handle(event: CalendarListEvent): void {
    if (event.type === 'CREATE' || event.type === 'EVENT') this.overlay().close();
    this.viewModel.handle(event);
  }
}
