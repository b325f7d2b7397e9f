/*
 * Shows a "Visited" checkbox and the private note for one favourite, and lets the user change
 * both. The stored notes arrive in `held`; a press on the checkbox is laid over them in `pressed`
 * until the backend has answered, and `isVisited` merges the two. The text is edited in a dialog,
 * which gets the id and reads the note for itself. If the notes could not be read, a message takes
 * the place of the controls.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input, signal } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { MatButton } from '@angular/material/button';
import { MatCheckbox, type MatCheckboxChange } from '@angular/material/checkbox';
import { MatIcon } from '@angular/material/icon';
import { absenceOf } from '@core/store/absence';
import { type MarkableId, OrgFavoriteId } from '@repositories/favorite/favorite-note.api';
import { FavoriteNoteService, isNoteKnown } from '@repositories/favorite/favorite-note.service';
import { switchMap } from 'rxjs';
import { DialogService } from '../dialogs/dialog.service';
import { ErrorNotificationService } from '../error-notification/error-notification.service';
import { FavoriteNoteDialogComponent, type FavoriteNoteDialogData } from './favorite-note-dialog.component';

/** What users note down for themselves about a favourite, on its page: whether they have been there, and a text. Show it with the star. */
@Component({
  selector: 'mv-favorite-notes',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatButton, MatCheckbox, MatIcon],
  template: `
    @let notes = held();
    @if (!isKnown() && absenceOf(notes) === 'FAILED') {
      <p i18n="@@favorites.unread_notes">Notes could not be loaded.</p>
    } @else {
      <div class="row" [class.unknown]="!isKnown()">
        <mat-checkbox [checked]="isVisited()" (change)="setVisited($event)" i18n="@@favorites.visited">Visited</mat-checkbox>
        @if (!notes?.note) {
          <button matButton type="button" (click)="edit()">
            <mat-icon svgIcon="kiv-personal-notes" />
            <ng-container i18n="@@favorites.add_note">Add a note</ng-container>
          </button>
        }
      </div>
    }
    @if (notes?.note; as note) {
      <button type="button" class="note" title="Edit your note" i18n-title="@@favorites.edit_note" (click)="edit()">
        <mat-icon svgIcon="kiv-personal-notes" /><span>{{ note }}</span>
      </button>
    }
  `,
  styleUrl: './favorite-notes.component.scss',
})
export class FavoriteNotesComponent {
  readonly of = input.required<MarkableId>();
  /** What it is called. */
  readonly name = input.required<string>();

  private readonly notes = inject(FavoriteNoteService);
  private readonly dialogs = inject(DialogService);
  private readonly errors = inject(ErrorNotificationService);
  private readonly id = computed(() => OrgFavoriteId.of(this.of()));
  /** The last press, until the backend has answered. Meanwhile the page can have gone on to another favourite. */
  private readonly pressed = signal<{ readonly id: OrgFavoriteId; readonly isVisited: boolean } | undefined>(undefined);

  /**
   * Makes the imported function available to the template, which can reach members of the class
   * but not imports.
   */
  protected readonly absenceOf = absenceOf;
  /**
   * Undefined until a first value arrives. `switchMap` leaves the previous favourite when `of`
   * changes.
   */
  protected readonly held = toSignal(toObservable(this.id).pipe(switchMap((id) => this.notes.of(id))));
  protected readonly isKnown = computed(() => isNoteKnown(this.held()));
  /**
   * A press counts only for the favourite it was made on. The ids are compared with `===`, so this
   * relies on `OrgFavoriteId.of` giving the same value again for the same favourite.
   */
  protected readonly isVisited = computed(() => {
    const pressed = this.pressed();
    return pressed?.id === this.id() ? pressed.isVisited : !!this.held()?.isVisited;
  });

  /**
   * Shows the press at once and sends it. With quick presses several calls are under way together,
   * each with a `pressed` object of its own.
   */
  protected async setVisited({ checked: isVisited, source }: MatCheckboxChange): Promise<void> {
    // The id is fixed before the wait, since `id()` can be that of another favourite afterwards.
    const pressed = { id: this.id(), isVisited };
    this.pressed.set(pressed);
    await this.errors.follow(this.notes.change(pressed.id, { isVisited }));
    // Compares the object, not its content. After the presses on, off, on, the answer to the first
    // finds the third in the signal and leaves it; otherwise the box would fall back to the stored
    // value while the last press is still pending.
    if (this.pressed() === pressed) this.pressed.set(undefined);
    source.checked = this.isVisited(); // the press has changed it, also if nothing came of that
  }

  protected edit(): void {
    // A snapshot from the moment of the click: the dialog stays with this favourite even if the
    // inputs change while it is open.
    const data: FavoriteNoteDialogData = { id: this.id(), name: this.name() };
    this.dialogs.open(FavoriteNoteDialogComponent, { data, autoFocus: 'textarea' });
  }
}
