import { ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { MeetingReply } from '@repositories/event/read-meeting';
import { ActionMenuService } from '@ui-kit/action-sheet/action-menu.service';
import type { ActionSheetAction } from '@ui-kit/action-sheet/action-sheet.component';
import type { MeetingEvent, MeetingView } from './meeting-view';

type Choice = ActionSheetAction<MeetingEvent>;

/** By which the user answers an invitation, or changes the answer. */
@Component({
  selector: 'kiv-agenda-lib-event-detail-state-action',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatButton, MatIcon],
  templateUrl: './answer-buttons.component.html',
  styles: `
    :host {
      display: contents;
    }

    @container (width < 600px) {
      button {
        flex: 1 1 auto;
      }
    }
  `,
})
export class AnswerButtonsComponent {
  private readonly menus = inject(ActionMenuService);

  readonly view = input.required<MeetingView>();
  /** The answer that is on its way. */
  readonly replying = input<MeetingReply>();
  readonly action = output<MeetingEvent>();

  protected readonly Reply = MeetingReply;
  /** The answer that was given, and those that can take its place. */
  protected readonly given = computed(() => {
    const { displayState, cancelsByDeclining, canLeave } = this.view();
    const accept: Choice = {
      label: $localize`:@@agenda_lib.detail.action.accept:Accept`,
      icon: 'kiv-invitation-accepted',
      event: { type: 'REPLY', reply: MeetingReply.YES },
    };
    const decline: Choice = {
      label: cancelsByDeclining
        ? $localize`:@@agenda_lib.detail.cancel:Cancel meeting`
        : $localize`:@@agenda_lib.detail.action.decline:Decline`,
      icon: 'kiv-invitation-rejected',
      event: cancelsByDeclining ? { type: 'CANCEL' } : { type: 'REPLY', reply: MeetingReply.NO },
      isDestructive: true,
    };
    const leave: Choice = {
      label: $localize`:@@agenda_lib.leave:Leave meeting`,
      icon: 'kiv-logout',
      event: { type: 'PEOPLE', action: { type: 'LEAVE' } },
      isDestructive: true,
    };
    switch (displayState) {
      case 'ATTENDING':
        return { icon: 'kiv-check', label: $localize`:@@agenda_lib.detail.attending:You are taking part`, others: [decline] };
      case 'MAYBE':
        return {
          icon: 'kiv-invitation-maybe-have-time',
          label: $localize`:@@agenda_lib.detail.maybe:Maybe`,
          others: [accept, decline],
        };
      case 'DECLINED':
        return {
          icon: 'kiv-close',
          label: $localize`:@@agenda_lib.detail.declined:You have declined`,
          others: canLeave ? [accept, leave] : [accept],
        };
      default:
        return undefined;
    }
  });

  protected reply(reply: MeetingReply): void {
    this.action.emit({ type: 'REPLY', reply });
  }

  protected openMenu({ currentTarget }: Event, label: string, others: readonly Choice[]): void {
    this.menus.open(currentTarget as HTMLElement, label, others).subscribe((event) => this.action.emit(event));
  }
}
