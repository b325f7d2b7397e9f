/*
 * Ties two view models to one screen and, on a phone, to its header. The chat id of the address
 * goes into `InboxChatViewModel`, and the chat id in the view that comes back is what
 * `InboxProfileViewModel` looks the person up by. The chat view and the card id meet again in the
 * header. Events of the header go back to the view model that understands them.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MatButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { ChatType } from '@core/ids/chat-id';
import { chatIdOf } from '@core/ids/chat-id-of';
import { ChatIconComponent } from '@features/chat/shared/names/chat-icon.component';
import { GroupProfileComponent } from '@features/groups/shared/profile/group-profile.component';
import { ParticipantDetailComponent } from '@features/participants/shared/detail/participant-detail.component';
import { showMobileHeader } from '@navigation/mobile/show-mobile-header';
import { inboxScreens } from '@navigation/screens/inbox-lib-route.service';
import { injectScreen } from '@navigation/screens/inject-screen';
import { ChatSettingsComponent } from './chat-settings.component';
import { InboxChatViewModel } from './inbox-chat.view-model';
import { InboxProfileViewModel } from './inbox-profile.view-model';
import { mobileProfileHeader } from './mobile-chat-header';
import { UnavailableChatComponent } from './unavailable-chat.component';

/** The screen about a chat's other person or group: who it is, and the chat's settings. */
@Component({
  selector: 'kiv-inbox-lib-profile',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    ChatIconComponent,
    ChatSettingsComponent,
    GroupProfileComponent,
    MatButton,
    MatIcon,
    ParticipantDetailComponent,
    UnavailableChatComponent,
  ],
  providers: [InboxChatViewModel, InboxProfileViewModel],
  templateUrl: './inbox-profile.component.html',
  styleUrl: './inbox-profile.component.scss',
  host: { '[class.full]': 'isPhone && !isGroup()' },
})
export class InboxProfileComponent {
  private readonly screen = injectScreen(inboxScreens.profile);
  protected readonly viewModel = inject(InboxChatViewModel);
  protected readonly view = toSignal(this.viewModel.view);
  /**
   * False as long as the view is undefined or has no chat id, so a phone has the `full` class
   * until the chat turns out to be a group.
   */
  protected readonly isGroup = computed(() => this.view()?.chatId?.chatType === ChatType.GROUP);
  protected readonly isPhone = this.screen.isPhone;
  private readonly person = inject(InboxProfileViewModel);
  protected readonly cardId = toSignal(this.person.view);

  constructor() {
    this.viewModel.params.set({ chatId: chatIdOf(this.screen.params.chatId) });
    // Bound instead of set, because the id is there only once the chat's view has arrived, and has
    // to follow that view afterwards.
    this.person.params.bind(() => ({ chatId: this.view()?.chatId }));
    // The header is passed as a function that reads both signals, so it can be built again when
    // either of them changes.
    showMobileHeader(
      () => mobileProfileHeader(this.view(), this.cardId()),
      (event) => (event.type === 'OPEN_PERSON_MENU' ? this.person.handle(event) : this.viewModel.handle(event)),
    );
  }
}
