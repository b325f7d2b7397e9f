import type { BlurbCollectionOptions } from '@features/chat/shared/chat-view';

/** The newest question is at the top. */
export const chatOptions: BlurbCollectionOptions = { displayStyle: 'COMMENT', direction: 'TOP_DOWN' };
