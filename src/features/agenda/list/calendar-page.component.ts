import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { DeviceDetectService } from '@core/config/device-detect.service';
import { showMobileHeader } from '@navigation/mobile/show-mobile-header';
import { CalendarListComponent } from './calendar-list.component';
import { CalendarListViewModel } from './calendar-list.view-model';

/** The user's calendar. A desktop has it in its header, and shows this page only for its URL. */
@Component({
  selector: 'kiv-agenda-lib-mobile-calendar-view',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [CalendarListComponent],
  providers: [CalendarListViewModel],
  template: `
    @if (view(); as view) {
      @if (!isPhone) {
        <h1>{{ view.header.title }}</h1>
      }
      <kiv-agenda-lib-calendar-list [view]="view" [scrollPosition]="viewModel.scrollPosition" (action)="viewModel.handle($event)" />
    }
  `,
  styles: `
    :host {
      display: flex;
      flex-direction: column;
      height: 100%;
    }

    :host-context(body:not(.is-phone)) {
      --bleed: var(--mv-4);
      box-sizing: border-box;
      max-width: 640px;
      height: calc(100% - 2 * var(--mv-4));
      margin: var(--mv-4) auto;
      padding: var(--mv-5) var(--mv-5) 0;
      border-radius: var(--mv-r-l);
      background: var(--mv-sheet);
    }

    h1 {
      margin-bottom: var(--mv-3);
      color: var(--mv-ink);
      font: var(--mv-title-l);
    }
  `,
})
export class CalendarPageComponent {
  protected readonly viewModel = inject(CalendarListViewModel);
  protected readonly view = toSignal(this.viewModel.view);
  protected readonly isPhone = inject(DeviceDetectService).isPhone;

  constructor() {
    showMobileHeader(
      () => this.view()?.header,
      (event) => this.viewModel.handle(event),
    );
  }
}
