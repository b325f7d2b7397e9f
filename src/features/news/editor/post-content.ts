import { Locale } from '@core/locale/locale.api';
import { TranslatedText } from '@core/locale/translated-text.api';
import { withEdits } from '@core/locale/with-edits';
import type { MediaGallery } from '@repositories/media/media-gallery';
import { videoIn } from '@repositories/media/video';
import { isSameMedia, mediaChanges } from '@repositories/media/media-list';
import type { PostFields } from '@repositories/post/post.api';
import { newPostGallery, type PostSource } from '@repositories/post/post.service';
import { playerAddress } from './player-address';

/** What the form edits. */
export interface PostContent {
  readonly title: TranslatedText;
  /** Markdown. */
  readonly description: TranslatedText;
  /** As typed. */
  readonly video: string;
  readonly gallery: MediaGallery;
  readonly pushMessage: boolean;
  readonly disableComments: boolean;
}

const none = TranslatedText.makeEmpty();

export function newContent(orgId: string): PostContent {
  return { title: none, description: none, video: '', gallery: newPostGallery(orgId), pushMessage: false, disableComments: false };
}

/** `locale` is the language of the user, whose video the form shows. */
export function contentOf(post: PostSource, locale: Locale): PostContent {
  return {
    title: post.nameSource,
    description: post.descriptionSource,
    video: post.video ? videoIn(post.video, locale).url : '',
    gallery: post.gallery,
    pushMessage: post.pushMessage,
    disableComments: !post.isChatEnabled,
  };
}

export function newFields({ title, description, video, gallery, disableComments }: PostContent, locale: Locale): PostFields {
  return {
    name: title.trim().toJson(),
    description: description.trim().toJson(),
    video: withAddress(none, '', video, locale).toJson(),
    gallery: mediaChanges(gallery),
    isChatEnabled: !disableComments,
  };
}

/** What the user has changed, for an update of the post as it is now. What others have changed meanwhile stays. */
export function changedFields(post: PostSource, before: PostContent, after: PostContent, locale: Locale): Partial<PostFields> {
  const text = (current: TranslatedText, from: TranslatedText, to: TranslatedText) =>
    from.equals(to) ? undefined : withEdits(current, from, to).trim().toJson();
  const fields: Partial<PostFields> = {
    name: text(post.nameSource, before.title, after.title),
    description: text(post.descriptionSource, before.description, after.description),
    video:
      after.video === before.video ? undefined : withAddress(post.video?.urlSource ?? none, before.video, after.video, locale).toJson(),
    gallery: isSameMedia(before.gallery, after.gallery) ? undefined : mediaChanges(after.gallery),
    isChatEnabled: after.disableComments === before.disableComments ? undefined : !after.disableComments,
  };
  return Object.fromEntries(Object.entries(fields).filter(([, value]) => value !== undefined));
}

/** The new address takes the place of the old one in all languages that have it. */
function withAddress(videos: TranslatedText, from: string, to: string, locale: Locale): TranslatedText {
  const address = playerAddress(to) ?? '';
  const replaced = Locale.values.filter((it) => from && videos.getText(it) === from);
  return (replaced.length ? replaced : [locale]).reduce((text, it) => text.withText(it, address), videos);
}
