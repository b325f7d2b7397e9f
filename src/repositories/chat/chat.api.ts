import { call, type ChannelMessageJson } from '@core/requests/call';
import { reasonEnum } from '@core/requests/reason-enum';
import type { AddressBookEntryJson } from '../contact/contact.api';
import type { EnrollmentJson } from '../enrollment/enrollment.api';
import type { EventType } from '../organization/event-type';
import type { blurbTypeAliases, BlurbTypeJson } from './blurb-type';

type EventTypeJson = EventType extends `EventType.${infer Name}` ? Name : never;

/** The sender of messages that no account has written, such as those of a visitor who has none. */
export const NO_ACCOUNT_ID = 'anonymous';

interface AnyBlurbJson {
  readonly blurbType: BlurbTypeJson | keyof typeof blurbTypeAliases;
  /** The sender, or who did what the message reports. */
  readonly accountId: string;
  readonly time: number;
  /** Of invitations and other messages about meetings. */
  readonly eventType?: EventTypeJson | EventType;
  readonly linkId?: { readonly idType: string; readonly identifier: string } | null;
  /** The time of the meeting is still to be voted on. */
  readonly isPoll?: boolean;
}

/** The latest message of a chat, as lists show it. */
export interface BlurbPreviewJson extends AnyBlurbJson {
  /**
   * The start of the text. Of SYS_CHANGE_MEMBERS "add" or "remove" and account ids, separated by commas; of SYS_KICK_EVENT and
   * SYS_KICK_GROUP the account id of the person who was removed.
   */
  readonly preview?: string | null;
}

/** A message. Lists may leave out the fields marked as "not in lists". */
export interface BlurbJson extends AnyBlurbJson {
  readonly blurbId: string;
  /** The text as it was written, or the start of a long one. Of emails it is HTML, and so is `fulltext`. */
  readonly preview?: string | null;
  /** The whole text, if it is longer than the preview. */
  readonly fulltext?: string | null;
  /** The text as HTML: paragraphs of the class `msg_p` in blocks of the class `msg_div`, with links as `kiv-chat-…` elements. */
  readonly markup?: string;
  /** 1 for ordinary text; more for a message of emoji only. */
  readonly fontSize?: number;

  /** The page that the text links to. All but the image: not in lists. */
  readonly url?: string;
  readonly domain?: string;
  readonly title?: string;
  readonly description?: string;
  readonly imageUrl?: string | null;

  /** Of e-mails. Not in lists. */
  readonly subject?: string;
  readonly isReply?: boolean;
  readonly hasAttachments?: boolean;

  /** Of pictures, videos and files. */
  readonly caption?: string;
  readonly mobileWidth?: number;
  readonly mobileHeight?: number;
  readonly desktopWidth?: number;
  readonly desktopHeight?: number;
  readonly isOriginal?: boolean;
  /** Of files. Not in lists. */
  readonly filename?: string;
  readonly fileType?: 'IMAGE' | 'VIDEO' | 'BINARY';
  readonly mimeType?: string;
  readonly size?: number;

  /** Of SYS_CHANGE_MEMBERS: account ids. */
  readonly oldMembers?: readonly string[];
  readonly newMembers?: readonly string[];
  readonly added?: readonly string[];
  readonly removed?: readonly string[];
  /** The person who was removed from a meeting or group. */
  readonly userId?: string;
  readonly eventName?: string;
  readonly groupName?: string;
  /** Of SYS_EVENT_RSVP. */
  readonly reply?: 'YES' | 'NO' | 'MAYBE';
  /** Of PHONE_ANON and PHONE_USER. */
  readonly phoneId?: string;
  /** Of SYS_PERIOD_MOVE. */
  readonly periodType?: string;
  readonly newStartTime?: number | null;
}

/** A chat, as the list of chats brings it. */
export interface ChatListJson {
  readonly chatId: string;
  /** How many messages that count as news the chat has had. */
  readonly newsCount: number;
  readonly newsTime: number;
  readonly latest: BlurbPreviewJson;
  readonly time?: number;
  readonly mtime?: number;
  readonly sortTime: number;
  readonly isVisible: boolean;
}

export interface ChatJson extends ChatListJson {
  /** Account ids. */
  readonly members: readonly string[];
  readonly enrollmentState?: string;
  /** Until when the other members have read. */
  readonly readUntilTime?: number;
  readonly supersededBy?: string | null;
  /** The call that runs in the chat. */
  readonly phoneId?: string | null;
}

/** A page of messages, from the newest before the cursor to the oldest of the page; the oldest comes first. */
export interface ChatPageJson extends ChatJson {
  readonly more: boolean;
  readonly cursor?: string | null;
  readonly blurbs: readonly BlurbJson[];
}

export interface TextBlurbRequest {
  readonly blurbType: 'TEXT';
  readonly preview: string;
  readonly fulltext: null;
}

export interface FileBlurbRequest {
  readonly blurbType: 'IMAGE' | 'VIDEO' | 'FILE';
  readonly caption: string;
  readonly fileId: string;
}

type OneBlurb = { readonly chatId: string; readonly blurbId: string };
/** What a change has done comes as messages. */
type Told = { readonly channel?: readonly ChannelMessageJson[] };

/** An email as it was sent. The addresses work for a while. */
export interface EmailJson {
  /** Of its page, or of the attachment that was asked for. Absent if it cannot be shown. */
  readonly signedUrl?: string | null;
  /** Of a page for a browser tab, with the attachments. */
  readonly mobileUrl?: string | null;
  readonly email?: { readonly subject: string; readonly attachments: readonly EmailAttachmentJson[] };
}

export interface EmailAttachmentJson {
  readonly filename: string;
  /** In bytes. */
  readonly size: number;
  /** False for the pictures within the page. */
  readonly isVisible: boolean;
  readonly contentRef: string;
}

export const chatApi = {
  list: call<
    /** With `since`, only the chats that have changed since that time. */
    { readonly cursor: string | null; readonly since: number | null; readonly limit: number },
    { readonly chats: readonly ChatListJson[]; readonly cursor?: string | null }
  >()({ url: '/api/v1/chat/list', log: 'List chats', reasonEnum: reasonEnum('ListChatReason'), payload: ['chats'] }),

  blurbs: call<
    { readonly chatId: string; readonly cursor: string | null; readonly blurbType: BlurbTypeJson | null; readonly limit: number },
    { readonly chat: ChatPageJson }
  >()({ url: '/api/v1/chat/blurbs', log: 'List messages', reasonEnum: reasonEnum('ListBlurbReason'), payload: ['chat'] }),

  readBlurb: call<OneBlurb, { readonly blurb: BlurbJson }>()({
    url: '/api/v1/chat/blurb/read',
    log: 'Read message',
    reasonEnum: reasonEnum('ReadBlurbReason'),
    payload: ['blurb'],
  }),

  /** A repeated `progressId` is the same message, so the call can be repeated. */
  addBlurb: call<{ readonly chatId: string; readonly blurb: TextBlurbRequest; readonly progressId: string }, Told>()({
    url: '/api/v1/chat/blurb/add',
    log: 'Send message',
    reasonEnum: reasonEnum('AddBlurbReason'),
    isBackground: true, // the message says that it was not sent, while the user may be writing the next one
  }),

  addFilesBlurb: call<
    { readonly chatId: string; readonly blurbs: readonly (TextBlurbRequest | FileBlurbRequest)[]; readonly progressId: string },
    Told
  >()({
    url: '/api/v1/chat/blurb/add-files',
    log: 'Send files',
    reasonEnum: reasonEnum('AddFilesBlurbReason'),
    isBackground: true, // as above
  }),

  deleteBlurb: call<OneBlurb, Told>()({
    url: '/api/v1/chat/blurb/delete',
    log: 'Delete message',
    reasonEnum: reasonEnum('DeleteBlurbReason'),
    doneReasons: ['NOT_FOUND'],
  }),

  /** Sends a message to other people as well. */
  copyBlurb: call<OneBlurb & { readonly participants: readonly AddressBookEntryJson[] }, Told>()({
    url: '/api/v1/chat/blurb/copy',
    log: 'Share message',
    reasonEnum: reasonEnum('BlurbCopyReason'),
    skipRetry: true,
  }),

  readEmail: call<OneBlurb & { readonly contentRef?: string }, EmailJson>()({
    url: '/api/v1/chat/blurb/email',
    log: 'Read email',
    reasonEnum: reasonEnum('BlurbEmailReason'),
  }),

  /** The address whose e-mails arrive in the chat. */
  email: call<{ readonly chatId: string }, { readonly email: string }>()({
    url: '/api/v1/chat/email',
    log: 'Read address of chat',
    reasonEnum: reasonEnum('ChatEmailReason'),
    payload: ['email'],
  }),
};

/** The data of the messages that report changes of chats, by their type. */
export interface ChatMessages {
  /** The message that was sent with this `progressId` has got its id. */
  readonly CHAT_PROGRESS: { readonly chatId: string; readonly progressId: string; readonly blurbId: string };
  readonly CHAT_CHANGE: { readonly chatId: string };
  readonly CHAT_MESSAGE: ChatMutationJson & { readonly blurb: BlurbJson };
  readonly CHAT_REDACT: ChatMutationJson & { readonly blurbs: readonly string[] };
  readonly CHAT_MEMBERSHIP: {
    readonly chatId: string;
    readonly members: readonly string[];
    readonly isMember: boolean;
    readonly added: readonly string[];
    readonly enrollment?: EnrollmentJson | null;
  };
  readonly READ_UNTIL: { readonly chatId: string; readonly readUntil: number };
  readonly CHAT_SUPERSEDED: { readonly oldChatId: string; readonly newChatId: string };
}

export type ChatMutationJson = Pick<ChatListJson, 'chatId' | 'newsCount' | 'newsTime' | 'sortTime' | 'isVisible' | 'latest'> & {
  readonly time: number;
};
