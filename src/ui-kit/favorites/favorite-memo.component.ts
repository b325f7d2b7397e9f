/*
 * Shows, for one favourite, a "Visited" mark and the text of the note, each on its own line and
 * each left out if there is nothing to say. The input goes through `id` into a stream of notes,
 * which the template reads as the signal `notes`. It is for reading alone: nothing here changes a
 * note.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { MatIcon } from '@angular/material/icon';
import { type MarkableId, OrgFavoriteId } from '@repositories/favorite/favorite-note.api';
import { FavoriteNoteService } from '@repositories/favorite/favorite-note.service';
import { switchMap } from 'rxjs';

/** What the user has noted down about a favourite, in a list of favourites. Takes no space without notes. */
@Component({
  selector: 'mv-favorite-memo',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatIcon],
  template: `
    @if (notes()?.isVisited) {
      <span class="visited"><mat-icon svgIcon="kiv-check-circle" /><ng-container i18n="@@favorites.visited">Visited</ng-container></span>
    }
    @if (notes()?.note; as note) {
      <span class="note"
        ><mat-icon svgIcon="kiv-personal-notes" /><span>{{ note }}</span></span
      >
    }
  `,
  styles: `
    :host {
      display: block;
      color: var(--mv-text);
      font: var(--mv-body-s);
    }

    .visited,
    .note {
      display: flex;
      gap: var(--mv-1);
      min-width: 0;
      margin-top: 6px;
    }

    .visited {
      color: var(--mv-success);
    }

    .note span {
      display: -webkit-box;
      overflow: hidden;
      overflow-wrap: anywhere;
      -webkit-box-orient: vertical;
      -webkit-line-clamp: 2;
    }

    mat-icon {
      flex: none;
      width: 16px;
      height: 16px;
      margin-top: 2px;
    }
  `,
})
export class FavoriteMemoComponent {
  readonly of = input.required<MarkableId>();

  private readonly favoriteNotes = inject(FavoriteNoteService);
  private readonly id = computed(() => OrgFavoriteId.of(this.of()));

  /**
   * `switchMap` drops the notes of the previous favourite when `of` changes, so a late value of
   * that one cannot replace the current ones. Until a first value arrives, the signal is
   * undefined, hence the `?.` in the template.
   */
  protected readonly notes = toSignal(toObservable(this.id).pipe(switchMap((id) => this.favoriteNotes.of(id))));
}
