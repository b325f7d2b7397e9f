/*
 * Loads the livestream of a room and offers its server address and stream key with labels and
 * copying. The id comes in as an input and drives the loading, so another id replaces the
 * livestream shown.
 */
import { ChangeDetectionStrategy, Component, inject, input, signal } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { MatIconButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import type { OrgLivestreamId } from '@core/ids/org-ids';
import { absenceOf } from '@core/store/absence';
import { LivestreamService } from '@repositories/livestream/livestream.service';
import { ClipboardService } from '@ui-kit/clipboard/clipboard.service';
import { labelOf } from '@ui-kit/controls/label-of';
import { FormFieldModule } from '@ui-kit/material/form-field';
import { switchMap } from 'rxjs';
import { AbsenceComponent } from '../card/absence.component';

/** What the encoder needs that streams into a room. The key shows only when it is asked for. */
@Component({
  selector: 'mv-room-encoder',
  imports: [AbsenceComponent, FormFieldModule, MatIcon, MatIconButton],
  templateUrl: './room-encoder.component.html',
  styleUrl: './room-encoder.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class RoomEncoderComponent {
  readonly orgLivestreamId = input.required<OrgLivestreamId>();

  private readonly livestreams = inject(LivestreamService);
  protected readonly clipboard = inject(ClipboardService);
  /**
   * Undefined until the first answer. switchMap leaves the former livestream when the id changes,
   * so a late answer for the old room cannot replace the new one.
   */
  protected readonly livestream = toSignal(
    toObservable(this.orgLivestreamId).pipe(switchMap((id) => this.livestreams.livestreamSource(id, true))),
  );
  /**
   * Each new instance of the component starts with the key hidden.
   */
  protected readonly isKeyShown = signal(false);
  protected readonly absenceOf = absenceOf;
  /**
   * Joins the general copy text with the label of the field, so that the two copy buttons can be
   * told apart by name.
   */
  protected readonly copyOf = (label: string) => labelOf($localize`:@@i18n_lib.translated_text.copy:Copy text`, label);
  protected readonly labels = {
    server: $localize`:@@org_admin.rooms.encoder.server:Server address`,
    key: $localize`:@@org_admin.rooms.encoder.key:Stream key`,
  };

  /**
   * Only starts the reload. The livestream signal is not set here and stays subscribed.
   */
  protected retry(): void {
    this.livestreams.reload([this.orgLivestreamId()]);
  }
}
