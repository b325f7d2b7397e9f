/*
 * Puts the answer form on a page of its own, with the title and a back button in the mobile
 * header. It works as the dialog does: parameters go into its own view model, the view goes down
 * to the form and events come back. What differs is that the parameters come from the screen and
 * that the page ends through the history.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { HistoryRouteService } from '@navigation/history/history-route.service';
import { showMobileHeader } from '@navigation/mobile/show-mobile-header';
import { editEventBoothScreens } from '@navigation/screens/edit-event-booth-lib-route.service';
import { injectScreen } from '@navigation/screens/inject-screen';
import { MeetingEditComponent } from './meeting-edit.component';
import { MeetingEditViewModel } from './meeting-edit.view-model';
import { meetingTitle } from './meeting-title';

/** Answers a meeting on a phone. */
@Component({
  selector: 'kiv-edit-event-booth-lib-mobile-edit-event-view',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MeetingEditComponent],
  providers: [MeetingEditViewModel],
  template: `
    @if (view(); as view) {
      <kiv-edit-event-booth-lib-edit-event [view]="view" (action)="viewModel.handle($event)" />
    }
  `,
  styleUrl: '../../../navigation/mobile/form-page.scss',
})
export class MeetingEditPageComponent {
  private readonly history = inject(HistoryRouteService);

  protected readonly viewModel = inject(MeetingEditViewModel);
  protected readonly view = toSignal(this.viewModel.view);

  constructor() {
    this.viewModel.params.set(injectScreen(editEventBoothScreens.edit).params);
    this.viewModel.answered.pipe(takeUntilDestroyed()).subscribe(() => void this.history.finish());
    // Given as a function, because the title depends on a view that has not arrived when the
    // constructor runs.
    showMobileHeader(() => ({ title: meetingTitle(this.view()), showGoBackButton: true }));
  }
}
