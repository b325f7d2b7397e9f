import { ChangeDetectionStrategy, Component, computed, inject, input, signal } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { MatButton } from '@angular/material/button';
import { MatCheckbox } from '@angular/material/checkbox';
import { MatIcon } from '@angular/material/icon';
import { UserAction } from '@core/view-model/user-action';
import { type MarkableId, OrgFavoriteId } from '@repositories/favorite/favorite-note.api';
import { FavoriteNoteService } from '@repositories/favorite/favorite-note.service';
import { switchMap } from 'rxjs';
import { DialogService } from '../dialogs/dialog.service';
import { FavoriteNoteDialogComponent, type FavoriteNoteDialogData } from './favorite-note-dialog.component';

/** What users note down for themselves about a favourite, on its page: whether they have been there, and a text. Show it with the star. */
@Component({
  selector: 'mv-favorite-notes',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatButton, MatCheckbox, MatIcon],
  template: `
    @let notes = held();
    <div class="row" [class.unknown]="!notes?.isNormal()">
      <mat-checkbox [checked]="isVisited()" (change)="setVisited($event.checked)" i18n="@@favorites.visited">Visited</mat-checkbox>
      @if (!notes?.note) {
        <button matButton type="button" (click)="edit()">
          <mat-icon svgIcon="kiv-personal-notes" />
          <ng-container i18n="@@favorites.add_note">Add a note</ng-container>
        </button>
      }
    </div>
    @if (notes?.note; as note) {
      <button type="button" class="note" title="Edit your note" i18n-title="@@favorites.edit_note" (click)="edit()">
        <mat-icon svgIcon="kiv-personal-notes" /><span>{{ note }}</span>
      </button>
    }
    @if (visit().error; as error) {
      <p class="mv-error-note" role="alert">{{ error }}</p>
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
  private readonly id = computed(() => OrgFavoriteId.of(this.of()));
  private readonly visiting = new UserAction();
  private readonly wanted = signal(false);

  protected readonly held = toSignal(toObservable(this.id).pipe(switchMap((id) => this.notes.of(id))));
  protected readonly visit = toSignal(this.visiting.state, { requireSync: true });
  protected readonly isVisited = computed(() => (this.visit().inProgress ? this.wanted() : !!this.held()?.isVisited));

  protected setVisited(isVisited: boolean): void {
    if (!this.visiting.inProgress) this.wanted.set(isVisited);
    this.visiting.run(() => this.notes.change(this.id(), { isVisited }));
  }

  protected edit(): void {
    const data: FavoriteNoteDialogData = { id: this.id(), name: this.name() };
    this.dialogs.open(FavoriteNoteDialogComponent, { data, autoFocus: 'textarea' });
  }
}
