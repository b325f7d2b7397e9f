/*
 * Connects the view model of the open page with the template, the phone header and the scroll
 * position. The view model is provided by the component itself and so lives and ends with it. Its
 * view is read as one signal, from which everything else here derives, and events of the header go
 * back to its handle method.
 */
import { ChangeDetectionStrategy, Component, computed, effect, ElementRef, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MatButton } from '@angular/material/button';
import { DeviceDetectService } from '@core/config/device-detect.service';
import { showMobileHeader } from '@navigation/mobile/show-mobile-header';
import { FavoriteButtonComponent } from '@ui-kit/controls/favorite-button.component';
import { FavoriteNotesComponent } from '@ui-kit/favorites/favorite-notes.component';
import { KeptNoteComponent } from '@ui-kit/favorites/kept-note.component';
import { EmptyStateComponent } from '@ui-kit/list-states/empty-state.component';
import { LoadErrorComponent } from '@ui-kit/list-states/load-error.component';
import { InfoPageComponent } from './info-page.component';
import { PageDetailViewModel } from './page-detail.view-model';
import { PageFrameComponent } from './page-frame.component';

/** The open info page: the whole screen on a phone, and beside the list on a desktop. */
@Component({
  selector: 'kiv-page-lib-page-detail-view',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    EmptyStateComponent,
    FavoriteButtonComponent,
    FavoriteNotesComponent,
    InfoPageComponent,
    KeptNoteComponent,
    LoadErrorComponent,
    MatButton,
    PageFrameComponent,
  ],
  providers: [PageDetailViewModel],
  templateUrl: './page-detail.component.html',
  styleUrl: './page-detail.component.scss',
  host: { '[class.phone]': 'isPhone', '[class.full-width]': 'isFullWidth()' },
})
export class PageDetailComponent {
  protected readonly viewModel = inject(PageDetailViewModel);
  /**
   * requireSync throws if no view is there on subscription, so each stream that the view model
   * combines has to emit at once.
   */
  protected readonly view = toSignal(this.viewModel.view, { requireSync: true });
  protected readonly isPhone = inject(DeviceDetectService).isPhone;
  /**
   * Only INFO and FRAME carry the flag; for the other statuses this is false.
   */
  protected readonly isFullWidth = computed(() => {
    const view = this.view();
    return 'isFullWidth' in view && view.isFullWidth;
  });

  constructor() {
    // Both are functions, so the header is read from the present view and not fixed at
    // construction.
    showMobileHeader(
      () => this.view().header,
      (event) => this.viewModel.handle(event),
    );
    const { nativeElement } = inject<ElementRef<HTMLElement>>(ElementRef);
    // Narrows the view to its id. A new view of the same page, for instance after a change of the
    // favourite, then leaves the reader's scroll position alone.
    const orgPageId = computed(() => this.view().orgPageId);
    effect(() => orgPageId() && nativeElement.scrollTo(0, 0));
  }
}
