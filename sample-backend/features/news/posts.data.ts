import { ChatId } from '../../../src/core/ids/chat-id';
import { OrgPostId } from '../../../src/core/ids/org-ids';
import { MINUTE } from '../../../src/core/time/time-units';
import { postGalleryConfig, type PostJson } from '../../../src/repositories/post/post.api';
import type { EntityRecord } from '../../records/entities';
import type { TranslatedTextJson } from '../../../src/core/locale/translated-text.api';
import { chat, type ChatRow } from '../chats/chat-row';
import { type Photo, photo } from '../exhibitors/exhibitors.data';
import { profileIdOf } from '../../records/event-access';

/** A post as it is kept; its comments are the messages of its chat. */
export type Post = Omit<EntityRecord<PostJson>, 'newsCount'>;

type Comments = Parameters<typeof chat>;

export interface PostRow {
  /** How many minutes before the start, or a day and a time. */
  readonly written: number | readonly [day: number, time: `${string}:${string}`];
  readonly creator: string;
  readonly title: TranslatedTextJson;
  /** Markdown; an empty line separates paragraphs. */
  readonly text: TranslatedTextJson;
  /** The first stands at the head of the post. */
  readonly photos?: readonly Photo[];
  /** Its address in each language. */
  readonly video?: TranslatedTextJson;
  readonly isChatEnabled?: boolean;
  readonly pushMessage?: boolean;
  readonly comments?: Comments[1];
  /** How many of the last comments are new to these accounts. The others have never opened the post. */
  readonly unread?: Readonly<Record<string, number>>;
}

export function postChatId(orgId: string, postId: string): ChatId {
  return ChatId.fromOrgPostId(OrgPostId.make(orgId, postId));
}

export function makePosts(
  rows: Readonly<Record<string, PostRow>>,
  time: (day: number, hour: number, minute: number) => number,
  now: number,
): readonly Post[] {
  return Object.entries(rows).map(([postId, { written, creator, title, text, photos = [], video, isChatEnabled = true, pushMessage }]) => {
    const [day, clockTime] = typeof written === 'number' ? [0, ''] : written;
    const [hour = 0, minute = 0] = clockTime.split(':').map(Number);
    const ctime = typeof written === 'number' ? now - written * MINUTE : time(day, hour, minute);
    return {
      ...{
        id: postId,
        orgId: 'expo',
        postId,
        mtime: ctime,
        ctime,
        creator: profileIdOf(creator),
        isChatEnabled,
        pushMessage: !!pushMessage,
      },
      nameSource: title,
      descriptionSource: text,
      gallery: { config: postGalleryConfig, items: photos.map(photo) },
      video: video && { kind: 'EMBED', url: '', urlSource: video, size: { width: 1280, height: 720 } },
    };
  });
}

/** The comments of all posts. */
export function postChats(rows: Readonly<Record<string, PostRow>>): readonly ChatRow[] {
  return Object.entries(rows).flatMap(([postId, { comments, unread }]) =>
    comments ? chat(postChatId('expo', postId), comments, { unread }) : [],
  );
}
