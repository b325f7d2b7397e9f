/*
 * Answers the calls that list, read, create, change and remove the posts of an event. Rights are
 * checked before anything is stored. Creating and updating share one path, which checks title and
 * video, stores the post and returns it for display. Replies show posts at three levels: short in
 * lists, rendered for readers, and with their source for those who edit.
 */
import type { TranslatedTextJson } from '../../../src/core/locale/translated-text.api';
import { postApi, type PostFields, postGalleryConfig } from '../../../src/repositories/post/post.api';
import { newId, pageOf, readEach, recordsIn } from '../../records/entities';
import { changedItems } from '../../records/media';
import { changed, translate } from '../../records/present';
import { checkTextCursor } from '../../records/requests';
import { clock } from '../../server/clock';
import { type Caller, callerWith, on, refuse } from '../../server/protocol';
import { mayEnter, memberId, profileIdOf, rightsOf } from '../../records/event-access';
import { checkAuthor, showPost, visiblePost } from './post-access';
import { type Post, postChatId } from './posts.data';

on(postApi.list, ['LOGIN', 'ORG_ANON'], ({ orgId, limit, cursor }, caller) => {
  checkTextCursor({ cursor });
  if (!mayEnter(caller, orgId)) return refuse('FORBIDDEN');
  // Sorted by creation, so a comment, which renews the time of change, does not move a post.
  const newestFirst = recordsIn(caller.world.post, orgId).sort((a, b) => b.ctime - a.ctime);
  const { page, rest } = pageOf(newestFirst, { limit, cursor });
  return { posts: page.map((post) => showPost(caller, post, 'list')), ...rest };
});

on(postApi.read, ['LOGIN', 'ORG_ANON'], ({ orgId, postIdList, source }, caller) => ({
  postById: readEach(postIdList, (postId) => {
    // A refusal thrown in here becomes the answer for this post alone, and the others are still
    // delivered.
    const post = visiblePost(caller, orgId, postId);
    if (source) checkAuthor(caller, post);
    return showPost(caller, post, source ? 'source' : 'page');
  }),
}));

on(postApi.create, ['LOGIN'], ({ orgId, pushMessage, ...fields }, caller) => {
  const { isOrganiser, isMember } = rightsOf(caller, orgId);
  // Asking for a push message closes the way for members, even where they may write.
  const isOpenToMembers = caller.world.event.get(orgId)?.posts?.postPermission === 'MEMBER' && !pushMessage;
  if (!isOrganiser && !(isMember && isOpenToMembers)) return refuse('FORBIDDEN');
  const [id, ctime] = [newId(), clock.now()];
  const gallery = { config: postGalleryConfig, items: [] };
  const creator = profileIdOf(caller.account.id);
  // The gallery starts empty, because save adds the sent pictures to it as changes, just as in an
  // update.
  const post = save(caller, { id, orgId, postId: id, mtime: ctime, ctime, creator, pushMessage, gallery }, fields);
  // Comes after save, so a post refused for its title or video notifies nobody.
  if (pushMessage) tellParticipants(caller, post);
  return { post: showPost(caller, post, 'source') };
});

on(postApi.update, ['LOGIN'], ({ orgId, postId, ...fields }, caller) => {
  const post = visiblePost(caller, orgId, postId);
  checkAuthor(caller, post);
  return { post: showPost(caller, save(caller, post, fields), 'source') };
});

/** With its comments. */
on(postApi.remove, ['LOGIN'], ({ orgId, postId }, caller) => {
  const post = visiblePost(caller, orgId, postId);
  checkAuthor(caller, post);
  caller.world.chat.delete(`${postChatId(orgId, postId)}`);
  caller.backend.remove('post', post);
  return {};
});

/** A post needs a title. */
function save(caller: Caller, post: Post, { gallery, video, ...fields }: Partial<PostFields>): Post {
  // Looks at the title as it will be after the change, so an update that sends no name passes with
  // the old one.
  const { nameSource: title = {} } = changed(post, fields);
  if (!Object.values(title).some((it) => it.trim())) throw refuse('BAD_REQUEST');
  // Stays undefined if no gallery was sent, and the stored one is then left alone.
  const items = gallery && changedItems(caller, post.gallery ?? {}, gallery);
  const saved = {
    ...changed(post, { ...fields, ...(items && { gallery: { items } }) }),
    ...(video && { video: embedded(video) }),
  };
  caller.backend.save('post', saved);
  return saved;
}

/** Pages and files can be embedded, but no scripts. */
function embedded(urlSource: TranslatedTextJson): Post['video'] {
  const addresses = Object.values(urlSource).filter((it) => !!it);
  // One slash or http(s):// must be followed by something other than a slash.
  // "/sample/media/talk.mp4" passes, "//host" and "javascript:alert(1)" do not. One bad address
  // refuses the whole map.
  if (addresses.some((it) => !/^(https?:\/)?\/[^/]/i.test(it))) throw refuse('BAD_REQUEST');
  // Null takes the video away, also when each address sent is empty.
  return addresses.length ? { kind: 'EMBED', url: '', urlSource } : null;
}

function tellParticipants({ account, backend, world }: Caller, post: Post): void {
  const { orgId, postId } = post;
  for (const { id, locale } of world.account.values()) {
    // Being listed as a person of the event is not enough: the account must also be able to enter,
    // judged as if it were calling itself.
    const isInside = world.person.has(memberId(orgId, id)) && mayEnter(callerWith({ accountId: id, scope: ['LOGIN'] }, backend), orgId);
    if (id === account.id || !isInside) continue;
    // Each account gets the text in its own language, not in that of the author.
    const say = translate({ world, language: locale }, orgId);
    const [title, body] = [say(post.nameSource), say(world.event.get(orgId)!.nameSource)];
    const hyperlink = backend.links.make({ actionType: 'POST', orgId, postId, actionTarget: 'VIEW' });
    backend.channels.tell(id, { type: 'NOTIFICATION', data: { title, body, hyperlink } });
  }
}
