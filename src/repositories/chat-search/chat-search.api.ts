import { call } from '@core/requests/call';
import { reasonEnum } from '@core/requests/reason-enum';
import type { BlurbJson, BlurbPreviewJson } from '../chat/chat.api';

/** A message that was found. */
export interface ChatHitJson extends Pick<BlurbPreviewJson, 'accountId' | 'blurbType' | 'preview' | 'time'> {
  readonly chatId: string;
  readonly blurbId: string;
  /** The part around the first match, as HTML. The found words are `b` elements inside a `span`. */
  readonly snippet: string;
  /** All such parts. */
  readonly snippets: readonly string[];
}

export const SearchContextReason = reasonEnum('SearchContextReason');

export const chatSearchApi = {
  search: call<
    {
      /** `null` for all of the user's chats. */
      readonly chatId: string | null;
      readonly query: string;
      /** `null` for the first page. */
      readonly cursor: string | null;
    },
    { readonly blurbs: readonly ChatHitJson[]; readonly cursor?: string | null }
  >()({
    url: '/api/v1/search/chat',
    log: 'Search chat',
    reasonEnum: reasonEnum('SearchChatReason'),
    payload: ['blurbs'],
    isBackground: true, // the list of hits says that it has failed
  }),

  /** A message with those around it. */
  context: call<
    { readonly chatId: string; readonly blurbId: string; readonly query: string },
    { readonly blurbs: readonly BlurbJson[]; readonly numFound: number }
  >()({
    url: '/api/v1/search/context',
    log: 'Chat blurb context',
    reasonEnum: SearchContextReason,
    payload: ['blurbs'],
    isBackground: true, // so does the screen of the message
  }),
};
