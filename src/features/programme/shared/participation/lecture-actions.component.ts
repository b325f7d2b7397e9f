import { ChangeDetectionStrategy, Component, computed, inject, input, output, signal } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { EventState } from '@repositories/event/event-readers';
import { EventLectureService } from '@repositories/lecture/lecture.service';
import { ActionMenuService } from '@ui-kit/action-sheet/action-menu.service';
import { TagComponent } from '@ui-kit/tags/tag.component';
import { ToastService } from '@ui-kit/toasts/toast.service';
import { firstValueFrom } from 'rxjs';
import { InvitationTagComponent } from './invitation-tag.component';
import type { LectureActionEvent } from './lecture-action-event';
import type { LectureEnrollmentView } from './lecture-enrollment-view';
import { makeSeatButton, type SeatButton } from './seat-button';

/** The controls by which the user takes part in a session. `LectureActionsActionService` carries out what they emit. */
@Component({
  selector: 'kiv-lecture-participant-lib-lecture-actions',
  imports: [InvitationTagComponent, MatButton, MatIcon, TagComponent],
  templateUrl: './lecture-actions.component.html',
  styleUrl: './lecture-actions.component.scss',
  host: { '[class]': 'size()' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LectureActionsComponent {
  private readonly menus = inject(ActionMenuService);
  private readonly lectures = inject(EventLectureService);
  private readonly toasts = inject(ToastService);

  readonly view = input.required<LectureEnrollmentView>();
  /** 'large': all controls, for a session's page. 'small' and 'icon': only the main control, as text or as an icon, for a card. */
  readonly size = input<'large' | 'small' | 'icon'>('large');
  /** Distinguishes the buttons in a list, and is the title of the choices on a phone. */
  readonly lectureName = input('');
  readonly action = output<LectureActionEvent>();

  protected readonly seat = computed(() => makeSeatButton(this.view()));
  protected readonly isChoosing = signal(false);

  protected press({ event, choices, label }: SeatButton, { currentTarget }: Event): void {
    if (event) this.action.emit(event);
    if (!choices) return;
    this.isChoosing.set(true);
    const button = currentTarget as HTMLElement;
    this.menus.open(button, this.lectureName() || label, choices).subscribe({
      next: (chosen) => this.action.emit(chosen),
      complete: () => {
        this.isChoosing.set(false);
        if (!button.isConnected) void this.sayIfCancelled();
      },
    });
  }

  /** Why the choices have closed by themselves. */
  private async sayIfCancelled(): Promise<void> {
    const lecture = await firstValueFrom(this.lectures.lectureModel(this.view().orgEventId, false));
    if (lecture?.eventState !== EventState.CANCELED) return;
    void this.toasts.simple($localize`:@@lecture_participant_lib.session_cancelled:This session was cancelled.`);
  }
}
