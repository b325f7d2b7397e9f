/*
 * Builds the complete HTML page of an e-mail from its subject and Markdown text. `emailPage` makes
 * a translator for the reader and the event, `emailBranding` turns the event's settings into ready
 * pieces of HTML, and the pieces become blocks that `emailDocument` puts into a page. Plain values
 * have to be escaped or rendered on the way, because `emailDocument` escapes the subject and
 * nothing else. No state is kept between calls.
 */
import { isHexColor, isLightColor } from '../../../src/core/values/colors';
import type { TranslatedTextJson } from '../../../src/core/locale/translated-text.api';
import { blockStyle } from '../../../src/repositories/custom-email/email-layout';
import { defaultEmailLayout } from '../../../src/repositories/organization/default-email-layout';
import type { OrganizationJson } from '../../../src/repositories/organization/organization.api';
import { escape } from '../../server/html';
import { renderMarkdown as renderText } from '../../records/markdown';
import { localeOf, type Reader, type Translate, translate } from '../../records/present';
import type { EntityRecord } from '../../records/entities';

/**
 * Neither field is HTML yet: `emailPage` escapes the subject and renders the text as Markdown.
 */
interface Email {
  readonly subject: string;
  readonly text: string;
}

/** The app's elements for links are unknown to programs for e-mails. */
export function renderMarkdown(text: string): string {
  return renderText(text, (address, name) => `<a href="${escape(address)}">${name}</a>`);
}

/** What an event's e-mails have around their text. Texts are HTML already. The header has the portrait of who gets it, if there is one. */
export function emailBranding(
  event: Pick<OrganizationJson, 'branding' | 'isPoweredByVisible' | 'logo' | 'nameSource'> | undefined,
  say: Translate,
  { photo }: { readonly photo?: string | null },
) {
  // Whatever is not named here stays in `own`, from which the layout is read. Without an event all
  // of it is undefined, so the defaults apply.
  const { logo, primaryColor, textLeft, textRight, textFooter, ...own } = event?.branding ?? {};
  // With `??`, a `headerVisible` of false or a gap of 0 counts as a choice; `||` would replace
  // both by the default.
  const layout = {
    headerVisible: own.headerVisible ?? defaultEmailLayout.headerVisible,
    sectionGap: own.sectionGap ?? defaultEmailLayout.sectionGap,
    sectionBorderRadius: own.sectionBorderRadius ?? defaultEmailLayout.sectionBorderRadius,
  };
  const mark = event?.isPoweredByVisible ? '<p><img src="/favicon.svg" alt="Mivora" height="24" style="height: 24px"></p>' : '';
  // The names on the left follow the order of the array, so both have to change together.
  const [left = '', right = '', footer = ''] = [textLeft, textRight, textFooter].map((it) => renderMarkdown(say(it)));
  // Escaped here because it goes into the `alt` of the header as it is.
  const name = escape(say(event?.nameSource));
  // The event's logo needs both the choice `ORGANIZATION` and a picture. Picture and name are
  // chosen as a pair, so the `alt` fits what is shown.
  const [picture, owner] = logo === 'ORGANIZATION' && event?.logo ? [event.logo, name] : ['/favicon.svg', 'Mivora'];
  const round = 'float: right; width: 40px; height: 40px; border-radius: 50%; object-fit: cover';
  const portrait = photo ? `<img src="${escape(photo)}" alt="" style="${round}">` : '';
  // A hidden header is `false`, which `emailPage` leaves out. The colour goes unescaped into a
  // style sheet, so anything but a hex colour gives way to the default.
  return {
    layout,
    header: layout.headerVisible && `${portrait}<img src="${escape(picture)}" alt="${owner}" height="40" style="height: 40px">`,
    left,
    right,
    footer: mark + footer,
    color: primaryColor && isHexColor(primaryColor) ? primaryColor : '#0b6e75',
  };
}

/** An e-mail as HTML, with the event's branding around its text. */
export function emailPage(
  event: EntityRecord<OrganizationJson>,
  reader: Reader & { readonly photo?: string | null },
  { subject, text }: Email,
  button?: TranslatedTextJson,
): string {
  const say = translate(reader, event.id);
  const { layout, header, left, right, footer, color } = emailBranding(event, say, reader);
  const link = button && `<p><span class="button">${escape(say(button))}</span></p>`;

  // Empty parts are left out, not added as empty blocks, because the position decides the style:
  // without header and sides, the text is at index 0 of 1 and counts as both first and last.
  const blocks = [
    ...(header ? [header] : []),
    `<h1>${escape(subject)}</h1>${renderMarkdown(text)}${link ?? ''}`,
    ...(left || right ? [`<div class="sides"><div>${left}</div><div>${right}</div></div>`] : []),
  ];
  const html = blocks.map((block, i) => {
    const { marginBottom, borderRadius } = blockStyle(layout, i === 0, i === blocks.length - 1);
    return `<div class="block" style="margin-bottom: ${marginBottom}; border-radius: ${borderRadius}">${block}</div>`;
  });
  const styles = `
      body { padding: 24px 16px; background: #eef1f1; }
      main { max-width: 600px; margin: 0 auto; }
      h1 { margin: 0 0 16px; font-size: 22px; line-height: 1.3; }
      p { margin: 0 0 16px; }
      a { color: inherit; }
      .block { padding: 24px; background: #ffffff; overflow-wrap: anywhere; }
      .block > :last-child { margin-bottom: 0; }
      .button { display: inline-block; padding: 10px 20px; border-radius: 6px; background: ${color}; color: ${isLightColor(color) ? '#000000' : '#ffffff'}; font-weight: bold; }
      .sides { display: flex; flex-wrap: wrap; gap: 16px 24px; font-size: 14px; }
      .sides p:last-child { margin-bottom: 0; }
      .sides > div { flex: 1 1 200px; }
      footer { padding: 16px 24px 0; color: #52605f; font-size: 13px; }`;
  // The page needs a language, not a locale: `DE_DE` becomes `de`.
  return emailDocument(
    subject,
    styles,
    `<main>${html.join('')}<footer>${footer}</footer></main>`,
    localeOf(reader).slice(0, 2).toLowerCase(),
  );
}

/** What the pages of all emails have around their `content`, which is HTML. */
export function emailDocument(subject: string, styles: string, content: string, language = 'en'): string {
  // `styles`, `content` and `language` go in as they are. `styles` comes after the basic rule for
  // `body`, so it can add to that or override it.
  return `<!doctype html>
<html lang="${language}">
  <head>
    <meta charset="utf-8">
    <meta name="viewport" content="width=device-width">
    <title>${escape(subject)}</title>
    <base target="_blank">
    <style>
      body { margin: 0; color: #22302f; font: 16px/1.5 Arial, sans-serif; }${styles}
    </style>
  </head>
  <body>${content}</body>
</html>`;
}
