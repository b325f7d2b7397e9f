import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { ChatType } from '@core/ids/chat-id';
import { LoginService } from '@core/session/login.service';
import { CardHoverDirective } from '@features/participants/shared/card/card-hover.directive';
import { PortraitComponent } from '@ui-kit/images/portrait.component';
import type { EmailItem, InvitationItem, StreakItem, UploadItem } from '../chat-view';
import { TimeLineComponent } from './time-line.component';

/** What somebody has written. */
export type WrittenItem = StreakItem | EmailItem | InvitationItem | UploadItem;

/** The frame of what somebody has written: who, and when. */
@Component({
  selector: 'kiv-chat-lib-streak-container',
  imports: [CardHoverDirective, PortraitComponent, TimeLineComponent],
  templateUrl: './streak-container.component.html',
  styleUrl: './streak-container.component.scss',
  host: { '[class]': 'look()' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class StreakContainerComponent {
  readonly item = input.required<WrittenItem>();
  /** A sentence that names the sender, as HTML with escaped names. It takes the place of the name. */
  readonly headline = input('');

  /** Visitors without an account cannot see who people are. */
  protected readonly hasCards = inject(LoginService).isLoggedIn();
  protected readonly hasPerson = computed(() => {
    const item = this.item();
    const { chatType } = (item.modelType === 'STREAK' ? item.blurbs[0]! : item.blurb).chatId;
    switch (item.displayStyle) {
      case 'WIDE':
        return item.sender.display === 'REMOTE';
      case 'CONDENSED':
        // Of two people, the header names the other one.
        return item.sender.display === 'REMOTE' && chatType !== ChatType.PAIR && chatType !== ChatType.PROFILE;
      case 'COMMENT':
        // In a discussion, the user is one of many.
        return item.sender.display !== 'HIDDEN';
    }
  });
  protected readonly look = computed(() => `${this.item().displayStyle} ${this.item().sender.display}`);
}
