import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { PortraitComponent } from '@ui-kit/images/portrait.component';
import type { EmailItem, InvitationItem, StreakItem, UploadItem } from '../chat-view';
import { TimeLineComponent } from './time-line.component';

/** What somebody has written. */
export type WrittenItem = StreakItem | EmailItem | InvitationItem | UploadItem;

/** The frame of what somebody has written: who, and when. */
@Component({
  selector: 'kiv-chat-lib-streak-container',
  imports: [PortraitComponent, TimeLineComponent],
  templateUrl: './streak-container.component.html',
  styleUrl: './streak-container.component.scss',
  host: { '[class]': 'look()' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class StreakContainerComponent {
  readonly item = input.required<WrittenItem>();
  /** A sentence that names the sender, as HTML with escaped names. It takes the place of the name. */
  readonly headline = input('');

  /** In a discussion, the user is one of many. */
  protected readonly hasPerson = computed(() => {
    const { displayStyle, sender } = this.item();
    return sender.display === 'REMOTE' || (sender.display === 'MYSELF' && displayStyle === 'COMMENT');
  });
  protected readonly look = computed(() => `${this.item().displayStyle} ${this.item().sender.display}`);
}
