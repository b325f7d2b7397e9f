/*
 * Pairs each search request with its URL and expected body, where the chat id is plain text, or
 * null for all chats.
 */
import { blurb, get, wireFormat } from '../wire-format.testing';
import { ChatSearchService } from './chat-search.service';

wireFormat([
  [
    '/api/v1/search/chat',
    () => get(ChatSearchService).searchBuilder(null, 'inbox').start({ text: 'van' }),
    { chatId: null, query: 'van', cursor: null },
  ],
  [
    '/api/v1/search/context',
    () => get(ChatSearchService).context(blurb, 'van'),
    { chatId: 'LECTURE-expo-talk', blurbId: '7', query: 'van' },
  ],
]);
