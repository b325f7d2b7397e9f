import type { BlurbModel } from '@repositories/chat/blurb-model';
import type { ContactModel } from '@repositories/contact/contact.service';
import type { BlurbAction } from '../chat-view';

/** By account id. */
export type Contacts = ReadonlyMap<string, Pick<ContactModel, 'nameOrEmail' | 'isMyself'>>;

export interface SystemText {
  /** Names in it are escaped. */
  readonly html: string;
  /** False while a name is missing. */
  readonly isComplete: boolean;
  /** What a click on the sentence does. */
  readonly action?: BlurbAction;
}

/** The accounts whose names the sentence about a message needs. */
export function accountsOf(blurb: BlurbModel): readonly string[] {
  return [blurb.accountId];
}

/** What a message that the system has written says. */
export function systemText(_blurb: BlurbModel, _contacts: Contacts): SystemText {
  return { html: '', isComplete: false };
}
