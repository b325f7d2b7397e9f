import { unescapeHtml } from '../../../src/core/values/escape-html';
import type { PostJson } from '../../../src/repositories/post/post.api';
import { recordIn } from '../../records/entities';
import { renderMarkdown } from '../../records/markdown';
import { only, present } from '../../records/present';
import { type Caller, refuse } from '../../server/protocol';
import { readerOf, receivedBy } from '../chats/chat-access';
import { mayEnter, profileIdOf, rightsOf } from '../../records/event-access';
import { type Post, postChatId } from './posts.data';

const listFields = ['postId', 'mtime', 'ctime', 'creator', 'nameSource'];
const PREVIEW_LENGTH = 280;

/** Participants and visitors read the news. */
export function visiblePost(caller: Caller, orgId: string, postId: string): Post {
  const post = recordIn(caller.world.post, orgId, postId);
  if (!mayEnter(caller, orgId)) throw refuse('FORBIDDEN');
  return post;
}

/** Organisers change all posts, others only their own. */
export function checkAuthor(caller: Caller, { orgId, creator }: Post): void {
  const { isOrganiser, isMember } = rightsOf(caller, orgId);
  if (!isOrganiser && !(isMember && creator === profileIdOf(caller.account.id))) throw refuse('FORBIDDEN');
}

/** A post as lists bring it, as readers see it, or also with what its authors edit. */
export function showPost(caller: Caller, post: Post, level: 'list' | 'page' | 'source'): PostJson {
  const { orgId, postId } = post;
  const sent = level === 'list' ? only(post, (field) => listFields.includes(field)) : post;
  const chat = caller.world.chat.get(`${postChatId(orgId, postId)}`);
  const comments = chat ? receivedBy(readerOf(caller), chat).filter((it) => !it.isDeleted) : [];
  // A comment changes the post, as those who sort by activity expect. So does its deletion: apps keep the newer of two records.
  const mtime = Math.max(post.mtime, chat?.mtime ?? 0);
  const shown = { ...present(sent, caller, level === 'source', orgId), mtime, newsCount: comments.length };
  if (level === 'list') return shown;
  const description = renderMarkdown(shown.description);
  const written = renderMarkdown(shown.description, (_, name) => name);
  const plain = unescapeHtml(written.replace(/<\/?[bius]>/g, '').replace(/<[^>]*>/g, ' '));
  return { ...shown, description, preview: plain.replace(/\s+/g, ' ').trim().slice(0, PREVIEW_LENGTH) };
}
