import { type ById, call } from '@core/requests/call';
import { reasonEnum } from '@core/requests/reason-enum';

/** What the user has seen of a chat, and how the chat stands in the user's list. */
export interface UnreadJson {
  readonly chatId: string;
  /** How many of the chat's news the user has seen; below 0 if the chat was never opened. */
  readonly count: number;
  readonly time: number;
  /** Overrides the chat's own visibility. */
  readonly isVisible: boolean | null;
  readonly isSilent: boolean;
  /** The chat sorts by `sortTimeThen` for as long as its own sort time is `sortTimeIf`. */
  readonly sortTimeIf: number | null;
  readonly sortTimeThen: number | null;
  readonly isRepliedTo: boolean;
}

/** The data of the message UNREAD: the user has read the chat on another device, or its state has changed otherwise. */
export interface UnreadMessageJson {
  readonly chatId: string;
}

type Changed = { readonly unread: UnreadJson };

export const unreadApi = {
  names: { id: 'chatId', byId: 'unreadById', one: 'unread', many: 'unread' },
  list: call<
    { readonly cursor: string | null },
    { readonly unread: readonly UnreadJson[]; readonly cursor?: string | null; readonly more: boolean }
  >()({
    url: '/api/v1/unread/list',
    log: 'Get all unread status',
    reasonEnum: reasonEnum('UnreadListReason'),
    payload: ['unread'],
  }),
  read: call<{ readonly chatIdList: readonly string[] }, { readonly unreadById: ById<UnreadJson> }>()({
    url: '/api/v1/unread/read-multi',
    log: 'Unread multi read',
    reasonEnum: reasonEnum('UnreadReadReason'),
    payload: ['unreadById'],
  }),
  write: call<Pick<UnreadJson, 'chatId' | 'count' | 'isVisible' | 'sortTimeIf' | 'sortTimeThen'>, Changed>()({
    url: '/api/v1/unread/write',
    log: 'Write unread status',
    reasonEnum: reasonEnum('UnreadWriteReason'),
    payload: ['unread'],
    isBackground: true,
  }),
  update: call<Pick<UnreadJson, 'chatId' | 'isSilent'>, Changed>()({
    url: '/api/v1/unread/update',
    log: 'Update silent status',
    reasonEnum: reasonEnum('UpdateUnreadReason'),
    payload: ['unread'],
  }),
};
