import type { ChatBlurbId, ChatId } from '@core/ids/chat-id';
import type { OrgEventId } from '@core/ids/org-ids';
import type { BlurbFilter } from '@repositories/chat/blurb-type';
import type {
  BlurbModel,
  EmailBlurb,
  FileBlurb,
  ImageBlurb,
  LinkBlurb,
  MeetingBlurb,
  TextBlurb,
  UploadBlurb,
  VideoBlurb,
} from '@repositories/chat/blurb-model';

/** CONDENSED: speech bubbles, for narrow places. WIDE: for the inbox on a desktop. COMMENT: the discussion of a session or a post. */
export type BlurbDisplayStyle = 'CONDENSED' | 'WIDE' | 'COMMENT';

export interface BlurbCollectionOptions {
  readonly displayStyle: BlurbDisplayStyle;
  /** BOTTOM_UP: the newest message is at the bottom. TOP_DOWN: it is at the top. */
  readonly direction: 'BOTTOM_UP' | 'TOP_DOWN';
  /** The list is as high as its messages, and scrolls with the page around it, as comments do. */
  readonly isInPage?: boolean;
  readonly blurbFilter?: BlurbFilter;
  /** DISABLED: messages have no menu. Otherwise it opens at the message, and on phones over the whole screen. */
  readonly menuStyle?: 'DISABLED';
}

/** HIDDEN: a message that needs neither name nor photo. */
export type PersonDisplayStyle = 'MYSELF' | 'REMOTE' | 'HIDDEN';

export interface SenderView {
  readonly display: PersonDisplayStyle;
  readonly accountId: string;
  /** Empty until it is known. */
  readonly name: string;
  readonly photo: string;
}

/** What has become of an own message. Those of others have NONE. */
export type DeliveryStatus = 'NONE' | 'SENDING' | 'FAILED' | 'SENT' | 'READ';

export type StreakBlurb = TextBlurb | LinkBlurb | ImageBlurb | VideoBlurb | FileBlurb;

/** What people write: it has a sender, a time and a mark for its delivery. */
interface Written {
  readonly trackBy: string;
  readonly displayStyle: BlurbDisplayStyle;
  readonly menuStyle?: BlurbCollectionOptions['menuStyle'];
  readonly sender: SenderView;
  readonly date: Date;
  readonly delivery: DeliveryStatus;
}

/** Messages that one person has written in a row, under one name; the oldest comes first. */
export interface StreakItem extends Written {
  readonly modelType: 'STREAK';
  /** How they stand on the screen. */
  readonly direction: BlurbCollectionOptions['direction'];
  readonly blurbs: readonly StreakBlurb[];
}

export interface EmailItem extends Written {
  readonly modelType: 'EMAIL';
  readonly blurb: EmailBlurb;
}

export interface InvitationItem extends Written {
  readonly modelType: 'EVENT_INVITATION';
  readonly blurb: MeetingBlurb;
}

export interface UploadItem extends Written {
  readonly modelType: 'UPLOAD_PROGRESS';
  readonly blurb: UploadBlurb;
}

/** A sentence about something that has happened. */
export interface SystemItem {
  readonly modelType: 'SIMPLE_SYS';
  readonly trackBy: string;
  readonly date: Date;
  /** Names in it are escaped. Empty until they are known. */
  readonly html: string;
  /** What a click does. */
  readonly action?: BlurbAction;
  /** A video call that has started. */
  readonly call?: ChatCall;
}

/** That of a meeting, or one that somebody has started at once. */
export type ChatCall = { readonly chatId: ChatId } & (
  { readonly eventId: string } | { readonly phoneId: string; readonly eventId?: undefined }
);

/** Stands for a message of a kind that this version of the app does not know. */
export interface FutureItem {
  readonly modelType: 'FUTURE';
  readonly trackBy: string;
  readonly blurb: BlurbModel;
}

/** What a message of a chat can ask for; `BlurbCollectionActionService` carries it out. */
export type BlurbAction =
  | { readonly type: 'EMAIL_CLICK'; readonly chatId: ChatId; readonly email: string }
  | { readonly type: 'URL_CLICK'; readonly chatId: ChatId; readonly url: string }
  | { readonly type: 'LINK_OPEN'; readonly url: string }
  | { readonly type: 'IMAGE_CLICK' | 'VIDEO_CLICK' | 'FILE_CLICK'; readonly chatBlurbId: ChatBlurbId }
  | { readonly type: 'OPEN_EMAIL'; readonly chatBlurbId: ChatBlurbId; readonly accountId: string }
  | { readonly type: 'COPY'; readonly text: string }
  | { readonly type: 'SHARE' | 'REPORT' | 'DELETE'; readonly chatBlurbId: ChatBlurbId }
  | { readonly type: 'OPEN_EVENT' | 'VOTE' | 'PROPOSE_TIMES'; readonly eventId: string }
  | { readonly type: 'ANSWER_BOOKING'; readonly orgEventId: OrgEventId }
  | { readonly type: 'RESCHEDULE'; readonly orgEventId: OrgEventId }
  | ({ readonly type: 'ENTER_CALL' } & ChatCall)
  | { readonly type: 'RETRY_SEND' | 'REMOVE_SEND'; readonly progressId: string };
