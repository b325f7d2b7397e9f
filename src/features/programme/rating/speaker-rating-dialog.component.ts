/*
 * Lets the user rate the speakers of one session in a dialog. The session's id comes in as the
 * dialog data and goes to a view model created for this dialog, whose view comes back as a signal
 * for the template.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MAT_DIALOG_DATA } from '@angular/material/dialog';
import type { OrgEventId } from '@core/ids/org-ids';
import { DialogComponent } from '@ui-kit/dialogs/dialog.component';
import { EmptyStateComponent } from '@ui-kit/list-states/empty-state.component';
import { LoadErrorComponent } from '@ui-kit/list-states/load-error.component';
import { PersonComponent } from '@ui-kit/people/person.component';
import { absenceTexts } from '../shared/absence-texts';
import { SpeakerRatingDialogViewModel } from './speaker-rating-dialog.view-model';
import { SpeakerRatingComponent } from '../shared/rating/speaker-rating.component';

/** The speakers of a session, each with their stars. */
@Component({
  selector: 'kiv-rating-lib-speaker-rating-dialog',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [DialogComponent, EmptyStateComponent, LoadErrorComponent, PersonComponent, SpeakerRatingComponent],
  providers: [SpeakerRatingDialogViewModel],
  templateUrl: './speaker-rating-dialog.component.html',
  styleUrl: './speaker-rating-dialog.component.scss',
})
export class SpeakerRatingDialogComponent {
  protected readonly viewModel = inject(SpeakerRatingDialogViewModel);
  /**
   * The view model starts with its loading state, which satisfies `requireSync` although no
   * session is set yet.
   */
  protected readonly view = toSignal(this.viewModel.view, { requireSync: true });
  protected readonly absenceTexts = absenceTexts;

  constructor() {
    // Field initialisers run before this body, so `view` is already subscribed when the id is set.
    // The data is the bare id, as the opening service passes it.
    this.viewModel.params.set({ orgEventId: inject<OrgEventId>(MAT_DIALOG_DATA) });
  }
}
