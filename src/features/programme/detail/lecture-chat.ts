import type { BlurbCollectionOptions } from '@features/chat/shared/chat-view';

export const chatLabel = $localize`:@@lecture_detail_lib.chat:Chat / Q&A`;

/** The newest question is at the top. */
export const chatOptions: BlurbCollectionOptions = { displayStyle: 'COMMENT', direction: 'TOP_DOWN' };
