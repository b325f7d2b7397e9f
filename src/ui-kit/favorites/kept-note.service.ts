/*
 * Tells the user with a toast that a note outlives its star, provided that there is a note. `tell`
 * reads the current notes once and keeps no state.
 */
import { inject, Injectable } from '@angular/core';
import { type MarkableId, OrgFavoriteId } from '@repositories/favorite/favorite-note.api';
import { FavoriteNoteService } from '@repositories/favorite/favorite-note.service';
import { filter, take } from 'rxjs';
import { ToastService } from '../toasts/toast.service';

/** A note leaves the screen with its star: says that it is not lost. */
@Injectable({ providedIn: 'root' })
export class KeptNoteService {
  private readonly notes = inject(FavoriteNoteService);
  private readonly toasts = inject(ToastService);

  /**
   * Waits for the first value that is there and then stops listening, so later edits of the note
   * bring up no further toast.
   */
  tell(id: MarkableId): void {
    this.notes
      .of(OrgFavoriteId.of(id))
      .pipe(
        filter((it) => !!it),
        take(1),
      )
      .subscribe(({ note }) => {
        const text = $localize`:@@favorites.note_kept:Your note is kept. It shows again with the star.`;
        if (note) void this.toasts.simple(text, 6000);
      });
  }
}
