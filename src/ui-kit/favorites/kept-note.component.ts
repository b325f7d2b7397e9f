/*
 * Offers the text of a note for copying, and renders nothing without one. The host then has no
 * element or text inside, just the comment nodes that Angular leaves, which `:empty` ignores, so
 * it is hidden and adds no gap to the page.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { type MarkableId, OrgFavoriteId } from '@repositories/favorite/favorite-note.api';
import { FavoriteNoteService } from '@repositories/favorite/favorite-note.service';
import { switchMap } from 'rxjs';
import { TextToCopyComponent } from '../clipboard/text-to-copy.component';

/** The user's note about something that they can no longer see, to copy it. Show it below the message that takes its place. */
@Component({
  selector: 'mv-kept-note',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [TextToCopyComponent],
  template: `
    @if (notes()?.note; as note) {
      <mv-text-to-copy [text]="note" heading="Private note" i18n-heading="@@favorites.note" />
    }
  `,
  styles: `
    :host {
      display: block;
      width: fit-content;
      margin-inline: auto;
    }

    :host:empty {
      display: none;
    }
  `,
})
export class KeptNoteComponent {
  readonly of = input.required<MarkableId>();

  private readonly favoriteNotes = inject(FavoriteNoteService);
  private readonly id = computed(() => OrgFavoriteId.of(this.of()));

  /**
   * Undefined until the notes arrive, and the template treats that like an empty note. A new `of`
   * ends the subscription to the notes of the one before.
   */
  protected readonly notes = toSignal(toObservable(this.id).pipe(switchMap((id) => this.favoriteNotes.of(id))));
}
