import { FileType, MimeType } from '../../../src/core/values/mime-type';
import type { BlurbJson } from '../../../src/repositories/chat/chat.api';
import type { OrganizationJson } from '../../../src/repositories/organization/organization.api';
import type { UnreadJson } from '../../../src/repositories/unread/unread.api';
import type { FormerTexts } from '../accounts/blocks';
import type { Exhibitor } from '../exhibitors/exhibitors.data';
import { fileTypeOf, type StoredFile } from '../../records/files';
import { pictureSize } from '../files/picture-size';
import type { Meeting } from '../meetings/meetings.data';
import type { Session } from '../programme/sessions.data';
import type { Seat } from '../seats/seats';
import type { Group } from './groups.data';

/** A message as it is kept. Its text is whole; readers get the start of a long one and its markup. */
export interface Message extends Omit<BlurbJson, 'blurbType' | 'preview' | 'fulltext' | 'markup' | 'fontSize'> {
  readonly blurbType: string;
  readonly text?: string;
  /** Of pictures, videos and files. */
  readonly fileId?: string;
  /** Of emails: the ids of the files that came with it. */
  readonly attachments?: readonly string[];
  /** Of emails: its HTML, if it has one of its own. `cid:…` stands for the address of an attachment. */
  readonly page?: string;
  /** The id that the sender's app has given it. A message that is sent again has the same. */
  readonly progressId?: string;
  /** The accounts that it does not reach: those that had blocked the sender, and those that read the same in another chat. */
  readonly hiddenFrom?: readonly string[];
  /** The accounts that had not marked it as read when it was deleted. It no longer counts for them, but they may have read it. */
  readonly missedBy?: readonly string[];
  readonly formerTexts?: FormerTexts<Message>;
  /** To those who have seen it, it still counts: otherwise, the next message would be no news to them. */
  readonly isDeleted?: boolean;
}

export interface Chat {
  /** As `ChatId` writes it. */
  readonly id: string;
  /** 0 if nobody has written yet. Such a chat needs no record. */
  readonly ctime: number;
  /** When its messages last changed. */
  readonly mtime: number;
  /** The oldest first. */
  readonly messages: readonly Message[];
  readonly supersededBy?: string;
}

/** The records that tell who belongs to a chat. */
export interface Memberships {
  readonly event: ReadonlyMap<string, OrganizationJson>;
  readonly exhibitor: ReadonlyMap<string, Exhibitor>;
  readonly group: ReadonlyMap<string, Group>;
  readonly meeting: ReadonlyMap<string, Meeting>;
  readonly seat: ReadonlyMap<string, Seat>;
  readonly session: ReadonlyMap<string, Session>;
}

/** What an account has seen of a chat. */
export interface ReadState extends UnreadJson {
  /** As `readStateId` makes it. */
  readonly id: string;
  readonly accountId: string;
}

export function readStateId(accountId: string, chatId: string): string {
  return `${accountId} ${chatId}`;
}

/** How large a picture is shown on phones and on desktops. Nothing for a kind whose size cannot be read. */
export function pictureFields({ content }: StoredFile) {
  const size = typeof content === 'string' ? undefined : pictureSize(Buffer.from(content));
  if (!size) return {};
  const within = (longest: number) => {
    const factor = Math.min(longest / Math.max(size.width, size.height), 1);
    return [Math.round(size.width * factor), Math.round(size.height * factor)];
  };
  const [[mobileWidth, mobileHeight], [desktopWidth, desktopHeight]] = [within(600), within(1200)];
  return { mobileWidth, mobileHeight, desktopWidth, desktopHeight };
}

/** What a message tells of its file. */
export function fileFields({ name, size, mimeType }: StoredFile) {
  const fileType = FileType.toJson(fileTypeOf(mimeType));
  const kind = fileType === 'IMAGE' || fileType === 'VIDEO' ? fileType : ('BINARY' as const);
  return { filename: name, size, mimeType: MimeType.toJson(mimeType), fileType: kind };
}
