/*
 * Turns the JSON of posts into three views of different depth, while the base class made by
 * `entityService` does the requests and the storing. `projection` manages with the fields that
 * lists bring, `model` needs the description as well, and `source` needs the texts for editing. A
 * POST_CHANGE message names the organisation and the post to reload.
 */
import { inject, Injectable } from '@angular/core';
import { ChatId } from '@core/ids/chat-id';
import { OrgPostId, OrgProfileId } from '@core/ids/org-ids';
import { TranslatedText } from '@core/locale/translated-text.api';
import { MessageType } from '@core/messages/message-type.api';
import { LoginService } from '@core/session/login.service';
import { entityService, type ModelOf } from '@core/store/entity-service';
import { FormattedText } from '@core/values/formatted-text';
import { type MediaGallery, mediaGallery } from '../media/media-gallery';
import { embeddedVideo } from '../media/video';
import { postApi, postGalleryConfig } from './post.api';

/** The news of an event. */
@Injectable({ providedIn: 'root' })
export class PostService extends entityService({
  name: 'post',
  id: OrgPostId,
  api: postApi,
  empty: { postId: '', mtime: 0, ctime: 0, creator: 'nobody', newsCount: 0, description: '', isChatEnabled: false, nameSource: {} },
  projection: (json, orgPostId) => {
    // `inject` throws outside of an injection context, so the projection has to be run within one.
    const login = inject(LoginService);
    return {
      orgPostId,
      /** The chat that holds the comments. */
      chatId: ChatId.fromOrgPostId(orgPostId),
      creator: OrgProfileId.make(orgPostId.orgId, json.creator),
      iAmCreator: login.isLoggedIn() && json.creator === login.profileId(),
      name: json.name ?? '',
      ctime: new Date(json.ctime),
      /** The number of comments. */
      newsCount: json.newsCount,
    };
  },
  // A missing description means that just a list has brought the post, so there is no full model
  // yet. An empty one counts as present.
  model: (json, { orgId }) =>
    json.description === undefined
      ? undefined
      : {
          description: FormattedText.fromPerson(undefined, json.description),
          /** The text's beginning, without markup. */
          preview: json.preview ?? '',
          gallery: mediaGallery(json.gallery, orgId),
          video: json.video ? embeddedVideo(json.video) : undefined,
          /** Comments are open. */
          isChatEnabled: json.isChatEnabled ?? true,
          /** The participants were sent a push message. */
          pushMessage: json.pushMessage ?? false,
        },
  // Undefined for users who get no `nameSource`. The `{}` in `empty` is truthy, so the placeholder
  // does have a source.
  source: (json) =>
    json.nameSource && {
      nameSource: TranslatedText.fromJson(json.nameSource),
      /** Markdown. */
      descriptionSource: TranslatedText.fromJson(json.descriptionSource ?? {}),
    },
  // Newest first: for times 5 and 3 the result is 3 - 5 = -2, which puts 5 in front.
  sort: (a, b) => b.ctime.getTime() - a.ctime.getTime(),
  pageSize: 100,
  firstCursor: '',
  isCached: true,
  reloadOn: [MessageType.POST_CHANGE, ({ orgId, postId }: { orgId: string; postId: string }) => [OrgPostId.make(orgId, postId)]],
}) {}

/** What lists show of a post. */
export type PostProjection = ModelOf<PostService, 'projection'>;
export type PostModel = ModelOf<PostService>;
export type PostSource = ModelOf<PostService, 'source'>;

/** The gallery of a new post. */
export function newPostGallery(orgId: string): MediaGallery {
  // No JSON exists yet that could bring the limits, so they come from the shared config.
  return mediaGallery({ config: postGalleryConfig, items: [] }, orgId);
}
