/*
 * Turns the sections of an e-mail into one MJML document, its HTML and a list of faults. Each
 * section has its variables filled in, is parsed on its own and is written back as MJML from the
 * parsed tree. The results are then joined in order between the header and footer of the branding
 * and converted as a whole. The section faults come from the first conversion, the HTML from the
 * second.
 */
import type { MjmlNode } from 'mjml';
import { languageTag } from '../../../src/core/locale/locale.api';
import { escapeHtml } from '../../../src/core/values/escape-html';
import { type EmailSectionJson, emailSectionTexts } from '../../../src/repositories/email-template/email-section';
import {
  emailSectionPrefix,
  type EmailSectionErrorsJson,
  type MjmlErrorJson,
} from '../../../src/repositories/email-template/email-template.api';
import { blockStyle } from '../../../src/repositories/custom-email/email-layout';
import { emailBranding, renderMarkdown } from '../emails/email-page';
import { faultsOf, faultsOfAll, fill } from './interpolation';
import { type EmailContext, say, type Values, valuesOf } from './variables';

/**
 * The errors object is there even for a section without faults, since it also carries the
 * sectionId that emailMjml needs for the id of the block.
 */
interface RenderedSection {
  readonly mjml: string;
  readonly errors: EmailSectionErrorsJson;
}

/** An e-mail made of sections, under the branding of its event. */
export async function renderEmail(context: EmailContext, title: string, sections: readonly EmailSectionJson[]) {
  // Worked out once and shared by the sections, which therefore agree on each value.
  const values = valuesOf(context);
  // Promise.all keeps the order of the sections, whichever is ready first.
  const rendered = await Promise.all(sections.map((section) => renderSection(section, values, context)));
  const mjml = emailMjml(context, title, rendered);
  // Keeps only sections with at least one fault. The sectionId is a string with a length of its
  // own, so without the array check every section with an id would count: { sectionId: 's1', mjml:
  // [], interpolation: [] } has to be dropped.
  const errors = rendered.map((it) => it.errors).filter((it) => Object.values(it).some((faults) => Array.isArray(faults) && faults.length));
  return { mjml, html: (await toHtml(mjml)).html, errors };
}

/** Never loads anything: fonts would come from elsewhere, and included files from this server. */
async function toHtml(mjml: string) {
  const { default: mjml2html } = await import('mjml'); // slow to load, so not at the start
  // As this function is async, an exception from MJML becomes a rejected promise, which is what
  // the catch in readMjml relies on.
  return mjml2html(mjml, { fonts: {} });
}

/** A section is read by itself, so that a tag that it leaves open cannot swallow the next one. */
async function renderSection(section: EmailSectionJson, values: Values, context: EmailContext): Promise<RenderedSection> {
  const { sectionId } = section;
  // Only this type has texts for {{...}} slots. For other types the map stays empty, and such a
  // slot is left as it stands.
  const isPlain = section.sectionType === 'PlainTextEmailSection';
  const slots = isPlain ? slotsOf(section, values, context) : new Map<string, string>();
  // Cuts out the slots that get a text, so that the check below sees the layout alone: {{title}}
  // goes, while a misspelt {{titel}} stays. The texts themselves are checked one by one in the
  // next step.
  const layout = section.mjml.replace(/\{\{(\w+)\}\}/g, (slot, name: string) => (slots.has(name) ? '' : slot));
  // The faults of each text are kept under its name. For other types this is false, and spreading
  // false adds no keys.
  const texts = isPlain && Object.fromEntries(emailSectionTexts.map((name) => [name, faultsOfAll(section[name], values)]));
  const { mjml, errors } = await readMjml(fillLayout(section.mjml, slots, values));
  return { mjml, errors: { sectionId, mjml: errors, interpolation: faultsOf(layout, values), ...texts } };
}

/** The texts of the section as HTML. */
function slotsOf(section: EmailSectionJson & { readonly sectionType: 'PlainTextEmailSection' }, values: Values, context: EmailContext) {
  // These two are Markdown; the other texts are plain and get escaped.
  const isMarkdown = (name: string) => name === 'body' || name === 'secondaryBody';
  return new Map<string, string>(
    emailSectionTexts.map((name) => {
      // Values go in before the conversion, so they are escaped or rendered together with the text
      // around them.
      const text = fill(say(context, section[name]), values);
      return [name, isMarkdown(name) ? renderMarkdown(text) : escapeHtml(text)];
    }),
  );
}

/** In one pass, so that nothing in a text or a value is taken for a variable. */
function fillLayout(mjml: string, slots: ReadonlyMap<string, string>, values: Values): string {
  // The double braces come first in the pattern, or {{title}} would be read as {title} with a
  // brace on either side. A function as replacement also keeps a "$&" within a text from being
  // expanded.
  return mjml.replace(/\{\{(\w+)\}\}|\{(\w+)\}/g, (all, slot: string, variable: string) => {
    const value = values.get(variable);
    // An empty slot text still counts, as ?? passes over only null and undefined. An unknown name
    // stays in the output with its braces.
    return slots.get(slot) ?? (value === undefined ? all : escapeHtml(value));
  });
}

async function readMjml(mjml: string): Promise<{ readonly mjml: string; readonly errors: readonly MjmlErrorJson[] }> {
  // It throws when an element of the head stands in the body.
  const read = await toHtml(`<mjml><mj-body>${mjml}</mj-body></mjml>`).catch(() => undefined);
  // The section becomes an empty block with this one error, and the rest of the e-mail is still
  // rendered.
  if (!read) return { mjml: '', errors: [{ message: 'This MJML cannot be read.' }] };
  const [body] = read.json.children ?? [];
  // Only the children of the body are written, without the wrapper, because emailMjml puts them
  // into a body of its own.
  return { mjml: (body?.children ?? []).map(write).join(''), errors: read.errors.map(({ message }) => ({ message })) };
}

/** An element as MJML. Texts that are empty in the reader's language leave no gap. */
function write({ tagName, attributes = {}, children = [], content }: MjmlNode): string {
  // Missing content counts as empty too. Pictures and other elements are kept without content.
  const isEmptyText = (tagName === 'mj-text' || tagName === 'mj-button') && !content?.trim();
  // A tag outside this pattern is dropped together with all that it contains.
  if (isEmptyText || !/^mj-[a-z-]+$/.test(tagName)) return '';
  // The values stand in double quotes, so a quote within one would end the attribute early.
  const written = Object.entries(attributes).map(([name, value]) => ` ${name}="${String(value).replaceAll('"', '&quot;')}"`);
  return `<${tagName}${written.join('')}>${content ?? children.map(write).join('')}</${tagName}>`;
}

function emailMjml(context: EmailContext, title: string, sections: readonly RenderedSection[]): string {
  const { layout, header, left, right, footer } = emailBranding(context.branding, (it) => say(context, it), context.recipient);
  const column = (content: string) => `<mj-column>${content}</mj-column>`;
  const text = (html: string, attributes = '') => `<mj-text font-size="14px" ${attributes}>${html}</mj-text>`;
  const row = (content: string) => `<mj-section padding="12px 0">${content}</mj-section>`;
  // The rows for header and contacts exist only if the branding has them, and they have no id. One
  // filled side is enough for the row with two columns.
  const blocks = [
    ...(header ? [{ id: '', mjml: row(column(text(header))) }] : []),
    ...sections.map(({ mjml, errors }) => ({ id: ` id="${emailSectionPrefix}${escapeHtml(errors.sectionId)}"`, mjml })),
    ...(left || right ? [{ id: '', mjml: row(column(text(left)) + column(text(right))) }] : []),
  ];
  const body = blocks.map(({ id, mjml }, i) => {
    // Depends on the position among all blocks: a section comes first only if there is no header.
    // A single block is both first and last.
    const { marginBottom, borderRadius } = blockStyle(layout, i === 0, i === blocks.length - 1);
    const style = `max-width: 600px; margin: 0 auto ${marginBottom}; border-radius: ${borderRadius}; overflow: hidden; background: #ffffff`;
    // The opening and the closing tag sit in separate mj-raw elements, which MJML passes through
    // as they are. That way one HTML element with the id surrounds the whole section.
    return `<mj-raw><section${id} style="${style}"></mj-raw>${mjml}<mj-raw></section></mj-raw>`;
  });
  // The footer follows outside the list of blocks, so it has no white box and does not change
  // which block is last.
  return `<mjml lang="${languageTag(context.locale)}">
  <mj-head>
    <mj-title>${escapeHtml(title)}</mj-title>
    <mj-attributes>
      <mj-all font-family="Arial, sans-serif" />
      <mj-text font-size="16px" line-height="1.5" color="#22302f" />
    </mj-attributes>
    <mj-style>body { padding: 24px 16px } p { margin: 0 0 12px } p:last-child { margin: 0 } a { color: inherit }</mj-style>
  </mj-head>
  <mj-body background-color="#eef1f1">${body.join('\n')}${footer && row(column(text(footer, 'color="#52605f" align="center"')))}</mj-body>
</mjml>`;
}
