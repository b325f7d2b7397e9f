/*
 * Shows a titled list of files for each slot that the event's settings call for, and edits them
 * together as one value. `lists` turns that value into an array per slot, since the list control
 * knows only arrays, and `put` turns a changed array back into the field it came from.
 */
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { FormsModule } from '@angular/forms';
import type { EditedFile } from '@repositories/lecture-form/edited-parts';
import { CompositeControl, provideComposite } from '@ui-kit/controls/composite-control';
import type { LectureFormContext } from '../lecture-fields';
import { FileListComponent } from './file-list.component';
import { type LectureFiles, uploadSlots } from './upload-slots';

/** The files of a session, or of one of its parts. Those of a kind that the event does not use are kept. */
@Component({
  selector: 'kiv-org-admin-lecture-lib-lecture-file-upload',
  imports: [FileListComponent, FormsModule],
  providers: provideComposite(() => LectureFilesComponent),
  template: `
    @for (slot of slots(); track slot.key) {
      <div role="group" [attr.aria-label]="slot.label">
        <h4>{{ slot.label }}</h4>
        <mv-lecture-file-list
          [orgId]="context().event.orgId"
          [slot]="slot"
          [ngModel]="lists()[slot.key]"
          (ngModelChange)="put(slot.key, $event)"
        />
        @if (slot.hint) {
          <p>{{ slot.hint }}</p>
        }
      </div>
    }
  `,
  styles: `
    :host {
      display: grid;
      gap: var(--mv-4);
    }

    h4 {
      margin: 0 0 var(--mv-2);
      color: var(--mv-ink);
      font: var(--mv-label);
    }

    p {
      margin: var(--mv-2) 0 0;
      color: var(--mv-muted);
      font: var(--mv-body-s);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LectureFilesComponent extends CompositeControl<LectureFiles> {
  readonly context = input.required<LectureFormContext>();

  /**
   * Follows the context, so the slots change with the event's settings or when the deck is
   * switched on or off there.
   */
  protected readonly slots = computed(() => uploadSlots(this.context().event, this.context().isDeckEnabled));
  /**
   * Has an entry for each key, shown or not. A single file becomes a list of one, a missing one an
   * empty list; without a value all three are empty.
   */
  protected readonly lists = computed(() => {
    const { deck, adminDeck, files = [] } = this.value() ?? {};
    return { deck: deck ? [deck] : [], adminDeck: adminDeck ? [adminDeck] : [], files };
  });

  protected put(key: keyof LectureFiles, files: readonly EditedFile[]): void {
    // Only `files` keeps its list. For the other two the first entry counts, so an emptied list
    // gives undefined and clears the field. Just this one key is passed on, which leaves the files
    // of hidden slots alone.
    this.change({ [key]: key === 'files' ? files : files[0] });
  }
}
