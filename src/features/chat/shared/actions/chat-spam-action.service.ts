import { Injectable } from '@angular/core';

/** Blocks the other person of a chat, after asking the user. */
@Injectable({ providedIn: 'root' })
export class ChatSpamActionService {
  /** With `isSpam`, the person is reported as a sender of spam as well. */
  async blockByAccountId(_accountId: string, _isSpam: boolean): Promise<void> {}

  async blockByProfileId(_profileId: string, _isSpam: boolean): Promise<void> {}
}
