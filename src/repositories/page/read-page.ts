import { embeddedVideo, type EmbeddedVideoJson } from '../media/video';
import { mediaGallery, portfolio } from '../media/media-gallery';
import { fileAddress, flag, html, object, oneOf, optionalText, text, texts, translatedText } from '../json-fields';
import { PageType } from '../organization/menu-config';

export const readPage = object({
  pageType: oneOf(PageType, PageType.INFO),
  /** Shown to participants. */
  isPublished: flag,
  title: text,
  subtitle: text,
  html,
  /** The addresses of the pictures at the page's head. */
  images: (json: readonly string[] = []) => json.map((it) => fileAddress(it) ?? ''),
  video: (json?: EmbeddedVideoJson) => json && embeddedVideo(json),
  /** The profiles of the people to contact. */
  staff: texts,
  /** The address of the embedded page; `ExternalJsonWebTokenService` fills in its placeholders. */
  iframeUrl: optionalText,
  openInIframe: flag,
  gallery: mediaGallery,
  portfolio,
  isFullWidth: flag,
});

/** What organisers edit. */
export const pageSource = object({
  /** The profiles of the page's editors. */
  admins: texts,
  titleSource: translatedText,
  subtitleSource: translatedText,
  /** Markdown. */
  bodySource: translatedText,
  iframeUrlSource: translatedText,
  /** With the titles in all languages. */
  portfolioSource: portfolio,
}).source;
