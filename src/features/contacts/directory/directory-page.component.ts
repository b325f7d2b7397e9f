/*
 * Shows the directory as a full page and connects its own view model to the layout and the phone
 * header. Events from both go to the same `handle`. The view model is provided here and ends with
 * the page, so the search text is copied to the root memory service on leaving and taken back on
 * return.
 */
import { ChangeDetectionStrategy, Component, DestroyRef, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { DeviceDetectService } from '@core/config/device-detect.service';
import { HistoryService } from '@navigation/history/history.service';
import { showMobileHeader } from '@navigation/mobile/show-mobile-header';
import { DirectoryLayoutComponent } from './directory-layout.component';
import { DirectoryViewModel } from './directory.view-model';

/** The user's contacts and groups. A desktop has them in its header, and shows this page only for its URL. */
@Component({
  selector: 'kiv-directory-lib-directory-page',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [DirectoryLayoutComponent],
  providers: [DirectoryViewModel],
  template: `
    @if (!isPhone) {
      <h1 i18n="@@contacts">Contacts</h1>
    }
    @if (view(); as view) {
      <kiv-directory-lib-directory-layout keepsPlace [focusesSearch]="isPhone" [view]="view" (action)="viewModel.handle($event)" />
    }
  `,
  styles: `
    :host {
      display: flex;
      flex-direction: column;
      box-sizing: border-box;
      height: 100%;
      padding: var(--mv-3) var(--mv-3) 0;
      background: var(--mv-sheet);
    }

    :host-context(body:not(.is-phone)) {
      max-width: 640px;
      height: calc(100% - 2 * var(--mv-4));
      margin: var(--mv-4) auto;
      padding: var(--mv-5) var(--mv-5) 0;
      border-radius: var(--mv-r-l);
    }

    h1 {
      margin-bottom: var(--mv-3);
      color: var(--mv-ink);
      font: var(--mv-title-l);
    }
  `,
})
export class ContactDirectoryPageComponent {
  protected readonly viewModel = inject(DirectoryViewModel);
  protected readonly view = toSignal(this.viewModel.view);
  protected readonly isPhone = inject(DeviceDetectService).isPhone;

  constructor() {
    // Only a return restores the text. If the user searched for "ben", opened a chat and came
    // back, "ben" is searched again; a fresh visit starts empty, and its own text replaces the
    // stored one when it ends.
    if (inject(HistoryService).hasReturned) this.viewModel.resumeSearch();
    // Without this, the text would be lost along with this page's view model.
    inject(DestroyRef).onDestroy(() => this.viewModel.keepSearch());
    // The header is a part of the view, so it follows the category and the search toggle; it is
    // undefined until the view has its first value.
    showMobileHeader(
      () => this.view()?.header,
      (event) => this.viewModel.handle(event),
    );
  }
}
