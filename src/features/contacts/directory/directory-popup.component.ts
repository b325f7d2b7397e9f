/*
 * Wraps the directory layout for use in an overlay, with a view model that lives as long as the
 * panel. The chosen category is shared with the page through the root memory service, but the
 * search text is not: nothing here keeps or resumes it, so the panel opens with an empty search.
 */
import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { DeviceDetectService } from '@core/config/device-detect.service';
import type { ConnectOverlayDirective } from '@ui-kit/connect-overlay/connect-overlay.directive';
import { DirectoryLayoutComponent } from './directory-layout.component';
import { type ContactDirectoryEvent, DirectoryViewModel } from './directory.view-model';

/** The user's contacts and groups in a panel over any screen. */
@Component({
  selector: 'kiv-directory-lib-directory-popup-view',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [DirectoryLayoutComponent],
  providers: [DirectoryViewModel],
  template: `
    @if (view(); as view) {
      <kiv-directory-lib-directory-layout [focusesSearch]="focusesSearch" [view]="view" (action)="handle($event)" />
    }
  `,
  styles: `
    :host {
      display: flex;
      flex: 1;
      min-height: 0;
      margin-bottom: calc(-1 * var(--mv-2)); // the list ends at the edge of the panel
    }
  `,
})
export class DirectoryPopupViewComponent {
  /**
   * Only `close` is asked for, so any object with that method will do.
   */
  readonly overlay = input.required<Pick<ConnectOverlayDirective, 'close'>>();
  private readonly viewModel = inject(DirectoryViewModel);
  protected readonly view = toSignal(this.viewModel.view);
  protected readonly focusesSearch = !inject(DeviceDetectService).hasScreenKeyboard;

  protected handle(event: ContactDirectoryEvent): void {
    this.viewModel.handle(event);
    // These two lead to another screen, which the panel would cover. SHOW, SEARCH and RETRY change
    // the list inside it, so it stays open.
    if (event.type === 'OPEN_CHAT' || event.type === 'ADD') this.overlay().close();
  }
}
