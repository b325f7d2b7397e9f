import type { ChatId } from '@core/ids/chat-id';
import type { EventType } from '../organization/event-type';
import type { MeetingReply } from '../event/read-meeting';
import type { BlurbType } from './blurb-type';
import type { ChatUploadFilesModel } from './chat-upload-files';

/** How the sending of an own message goes. It has no such state once it has arrived. */
export interface SendProgress {
  readonly progressId: string;
  /** FAILED: the user can send it again, or remove it. */
  readonly status: 'SENDING' | 'FAILED';
  /** Why it has failed, in words. */
  readonly error?: string;
  /** The device no longer has its files: the user can only remove it. */
  readonly hasLostFiles?: boolean;
}

interface Blurb<T extends BlurbType> {
  readonly chatId: ChatId;
  /** Its id within the chat; a temporary one while it is being sent. */
  readonly blurbId: string;
  /** Stays the same when the temporary id is replaced: the identity on the screen. */
  readonly trackBy: string;
  readonly accountId: string;
  readonly isMyself: boolean;
  readonly blurbType: T;
  /** When it was written; an own message keeps the time at which the user has sent it. */
  readonly time: Date;
  /** False if the list brought only the start of it: `BlurbService.complete` reads the rest. */
  readonly isComplete: boolean;
  readonly progress?: SendProgress;
}

interface Text {
  readonly preview: string;
  /** The whole text as it was written; of an email without its markup. */
  readonly fulltext: string;
  /** The text as HTML of unknown origin: only `kiv-chat-lib-blurb-markdown` may show it. */
  readonly html: string;
  readonly fontSize: number;
}

export interface TextBlurb extends Blurb<typeof BlurbType.TEXT>, Text {}

export interface LinkBlurb extends Blurb<typeof BlurbType.LINK>, Text {
  /** The page that the text links to; absent until it is complete. */
  readonly link?: {
    readonly url: string;
    readonly domain: string;
    readonly title: string;
    readonly description: string;
    readonly imageUrl?: string;
  };
}

export interface EmailBlurb extends Blurb<typeof BlurbType.EMAIL>, Text {
  /** Empty until it is complete. */
  readonly subject: string;
  readonly isReply: boolean;
  readonly hasAttachments: boolean;
}

export interface ImageBlurb extends Blurb<typeof BlurbType.IMAGE> {
  readonly caption: string;
  readonly mobileWidth: number;
  readonly mobileHeight: number;
  readonly desktopWidth: number;
  readonly desktopHeight: number;
  readonly isOriginal: boolean;
}

export interface VideoBlurb extends Blurb<typeof BlurbType.VIDEO> {
  readonly caption: string;
}

export interface FileBlurb extends Blurb<typeof BlurbType.FILE> {
  readonly caption: string;
  /** Absent until it is complete. */
  readonly file?: { readonly filename: string; readonly mimeType: string; readonly size: number };
}

/** Files that are being uploaded; the messages with the files take its place. */
export interface UploadBlurb extends Blurb<typeof BlurbType.FILE> {
  readonly files: ChatUploadFilesModel;
}

type MeetingType = Extract<BlurbType, `BlurbType.PAIR_EVENT_${string}` | `BlurbType.EVENT_${string}`>;
export interface MeetingBlurb extends Blurb<MeetingType> {
  readonly eventId: string;
  readonly eventType: EventType;
  /** The time is still to be voted on. */
  readonly isPoll: boolean;
}

export interface MembersBlurb extends Blurb<typeof BlurbType.SYS_CHANGE_MEMBERS> {
  /** Account ids. */
  readonly oldMembers: readonly string[];
  readonly newMembers: readonly string[];
  readonly added: readonly string[];
  readonly removed: readonly string[];
}

/** Nobody else has removed them. */
export function hasLeft({ accountId, added, removed }: Pick<MembersBlurb, 'accountId' | 'added' | 'removed'>): boolean {
  return !added.length && removed.length === 1 && removed[0] === accountId;
}

export interface KickBlurb extends Blurb<typeof BlurbType.SYS_KICK_EVENT | typeof BlurbType.SYS_KICK_GROUP> {
  /** The account that was removed. */
  readonly userId: string;
  /** Of the meeting or the group. */
  readonly name: string;
}

export interface RsvpBlurb extends Blurb<typeof BlurbType.SYS_EVENT_RSVP> {
  readonly reply: MeetingReply;
}

export interface CallBlurb extends Blurb<typeof BlurbType.PHONE_ANON | typeof BlurbType.PHONE_USER> {
  readonly phoneId: string;
}

export interface PeriodMoveBlurb extends Blurb<typeof BlurbType.SYS_PERIOD_MOVE> {
  readonly eventType?: EventType;
  readonly periodType: string;
  readonly newStartTime?: Date;
}

type SpecialBlurb =
  | TextBlurb
  | LinkBlurb
  | EmailBlurb
  | ImageBlurb
  | VideoBlurb
  | FileBlurb
  | UploadBlurb
  | MeetingBlurb
  | MembersBlurb
  | KickBlurb
  | RsvpBlurb
  | CallBlurb
  | PeriodMoveBlurb;

/** All other reports, and messages of unknown kinds. */
export interface PlainBlurb extends Blurb<Exclude<BlurbType, SpecialBlurb['blurbType']>> {
  readonly eventType?: EventType;
}

export type BlurbModel = SpecialBlurb | PlainBlurb;

/** The kind of a message, and the fields that those of this kind have besides the common ones. */
export type BlurbContent<B = BlurbModel> = B extends BlurbModel
  ? Pick<B, 'blurbType'> & Partial<Pick<B, 'isComplete'>> & Omit<B, keyof Blurb<BlurbType>>
  : never;
