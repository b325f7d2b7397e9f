import { inject, Injectable } from '@angular/core';
import { ChatId } from '@core/ids/chat-id';
import { LoginService } from '@core/session/login.service';
import { ChatWindowService } from '@features/chat/shared/windows/chat-window.service';

/** What the contact buttons of a person do. */
@Injectable({ providedIn: 'root' })
export class OrgProfileContactActionService {
  private readonly login = inject(LoginService);
  private readonly windows = inject(ChatWindowService);

  /** Opens the chat between the user and another person, by profile ids. */
  async chat(profileId: string): Promise<void> {
    const own = this.login.profileId();
    if (!own) throw new Error('must be logged in to chat');
    await this.windows.open(ChatId.fromProfileId(own, profileId), false);
  }
}
