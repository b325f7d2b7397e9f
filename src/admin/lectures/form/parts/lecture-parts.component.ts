/*
 * Edits the ordered list of a session's parts as a single form value. Each handler derives a new
 * collection from the current value and passes it to replace(), so the order and the other parts
 * travel along with every change. Parts are addressed by key, since one that was just added has no
 * partId yet.
 */
import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { LocaleService } from '@core/locale/locale.service';
import {
  type LecturePartCollection,
  type LecturePartEditModel,
  withAppended,
  withDeleted,
  withMovedPart,
  withReplaced,
} from '@repositories/lecture-form/edited-parts';
import { DeleteButtonComponent } from '../../../card/delete-button.component';
import { MoveButtonsComponent } from '../../../table/move-buttons.component';
import { CompositeControl, provideComposite } from '@ui-kit/controls/composite-control';
import { StaysInPlaceDirective } from '@ui-kit/layout/stays-in-place.directive';
import type { LectureFormContext } from '../lecture-fields';
import { PartEditorComponent } from './part-editor.component';

/** The parts of a session, such as short talks, in their order. */
@Component({
  selector: 'kiv-org-admin-lecture-lib-subform-parts',
  imports: [DeleteButtonComponent, FormsModule, MatButton, MatIcon, MoveButtonsComponent, PartEditorComponent, StaysInPlaceDirective],
  providers: provideComposite(() => LecturePartsComponent),
  templateUrl: './lecture-parts.component.html',
  styleUrl: './lecture-parts.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LecturePartsComponent extends CompositeControl<LecturePartCollection> {
  readonly context = input.required<LectureFormContext>();

  protected readonly locale = inject(LocaleService).locale;

  protected add(): void {
    this.replace(withAppended(this.value()!));
  }

  protected remove(key: string): void {
    this.replace(withDeleted(this.value()!, this.current(key)));
  }

  /**
   * Two inputs can arrive before the next drawing, such as "Fig" and then "Figures". Looking the
   * part up by key makes the second one replace the part as the first has left it; the object that
   * the template holds would be outdated.
   */
  protected edit(key: string, edited: LecturePartEditModel): void {
    this.replace(withReplaced(this.value()!, this.current(key), edited));
  }

  protected move(key: string, direction: 'UP' | 'DOWN'): void {
    this.replace(withMovedPart(this.value()!, this.current(key), direction));
  }

  /** The part as it is now. The template has it as it was drawn, which can be some keystrokes ago. */
  private current(key: string): LecturePartEditModel {
    // The key must belong to a part in the current value, since the result is asserted and not
    // checked.
    return this.value()!.parts.find((it) => it.key === key)!;
  }
}
