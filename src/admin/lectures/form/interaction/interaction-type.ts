import type { LectureFormValue } from '../lecture-fields';

/** How the audience takes part: not at all, in the session's chat, or in an outside tool. */
export type InteractionType = 'NONE' | 'CHAT' | 'EXT';

type Interaction = LectureFormValue['interaction'];

/** An outside tool counts even without an address. A chat is not shown while the event has its chats switched off. */
export function interactionType({ surveyUrl, commentChat }: Interaction, isChatEnabled: boolean): InteractionType {
  if (surveyUrl !== undefined) return 'EXT';
  return commentChat && isChatEnabled ? 'CHAT' : 'NONE';
}

export function interactionOf(type: InteractionType, { surveyUrl }: Interaction): Partial<Interaction> {
  switch (type) {
    case 'NONE':
      return { commentChat: false, surveyUrl: undefined };
    case 'CHAT':
      return { commentChat: true, surveyUrl: undefined };
    case 'EXT':
      return { commentChat: false, surveyUrl: surveyUrl ?? '' };
  }
}
