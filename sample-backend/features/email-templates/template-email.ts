/*
 * Builds e-mails from templates in two forms: a preview with its faults, and a mail for the outbox
 * with plain text and HTML. Both take an EmailContext, which sampleContext makes for an author who
 * wants to see the e-mail. Subject and sender name go through say for the language and then
 * through fill for the variables, while the sections go to renderEmail.
 */
import { Locale } from '../../../src/core/locale/locale.api';
import type { TranslatedTextJson } from '../../../src/core/locale/translated-text.api';
import type { EmailSectionJson } from '../../../src/repositories/email-template/email-section';
import type { EmailPreviewJson } from '../../../src/repositories/email-template/email-template.api';
import type { Mail } from '../../server/backend';
import { type Caller, refuse } from '../../server/protocol';
import { checkOrganiser } from '../../records/event-access';
import type { EmailTemplate } from './email-templates.data';
import { faultsOfAll, fill } from './interpolation';
import { renderEmail } from './render-email';
import { type EmailContext, say, type TargetGroup, type Values, valuesOf } from './variables';

/**
 * The parts of a template that can be rendered, so that a draft which was not stored will do as
 * well.
 */
export type EmailContent = Pick<EmailTemplate, 'sections' | 'subjectLineSource' | 'fromDisplayNameSource'>;

interface SampleRequest {
  readonly targetGroup: TargetGroup;
  readonly locale: string;
}

/** For an e-mail as its author would get it. Without an event, it shows the data of one that the author's agency runs. */
export function sampleContext(caller: Caller, orgId: string | null, { targetGroup, locale }: SampleRequest): EmailContext {
  const { account, backend, world } = caller;
  if (orgId) checkOrganiser(caller, orgId);
  // The ids of the agencies that have this account as an admin.
  const agencies = [...world.agency.values()].flatMap(({ id, admins }) => (admins.includes(account.id) ? id : []));
  // Without an event, only the admin of an agency gets through, so agencies[0] exists below.
  if (!orgId && !agencies.length) throw refuse('FORBIDDEN');
  const branding = world.event.get(orgId ?? '');
  // Only the data comes from the event of an agency. Branding stays undefined in that case, so the
  // e-mail does not borrow the look of that event.
  const event = branding ?? [...world.event.values()].find((it) => it.agencies?.some((id) => agencies.includes(id)));
  return {
    ...{ backend, event, branding, targetGroup, recipient: account },
    locale: Locale.fromJson(locale),
    ownerId: orgId ?? agencies[0],
  };
}

/** The whole e-mail, with the faults that it has in any language. */
export async function renderTemplate(context: EmailContext, { sections, subjectLineSource, fromDisplayNameSource }: EmailContent) {
  const values = valuesOf(context);
  const text = (it: TranslatedTextJson) => ({ value: fill(say(context, it), values), errors: faultsOfAll(it, values) });
  // Comes first because its filled text is also the title of the HTML document.
  const subjectLine = text(subjectLineSource);
  return { ...(await renderEmail(context, subjectLine.value, sections)), subjectLine, fromDisplayName: text(fromDisplayNameSource) };
}

export function hasFaults({ errors, subjectLine, fromDisplayName }: Pick<EmailPreviewJson, 'errors' | 'subjectLine' | 'fromDisplayName'>) {
  // Sections without faults have already been left out by renderEmail, so any entry in errors
  // means a fault.
  return [errors, subjectLine.errors, fromDisplayName.errors].some((faults) => faults.length);
}

/** An e-mail for the outbox. */
export function templateMail(to: string, context: EmailContext, content: EmailContent): Mail {
  // Subject, sender and text are settled now with these values.
  const values = valuesOf(context);
  return {
    to,
    from: fill(say(context, content.fromDisplayNameSource), values),
    subject: fill(say(context, content.subjectLineSource), values),
    text: content.sections.map((section) => plainText(section, context, values)).join('\n\n'),
    // The HTML is rendered only when this is called, and renderTemplate then works out the values
    // anew.
    html: async () => (await renderTemplate(context, content)).html,
  };
}

/** For programs that show no HTML. */
function plainText(section: EmailSectionJson, context: EmailContext, values: Values): string {
  // Tags become spaces, so that words on both sides do not run together: <b>Hi</b><i>you</i> gives
  // "Hi you". They go before the values come in, so a value that contains < and > is kept whole.
  if (section.sectionType !== 'PlainTextEmailSection')
    return fill(section.mjml.replace(/<[^>]*>/g, ' '), values)
      .replace(/\s+/g, ' ')
      .trim();
  const { title, body, secondaryBody, button, secondaryButton, extra = {} } = section;
  const links = [
    [button, extra.buttonVar],
    [secondaryButton, extra.hasSecondaryButton ? extra.secondaryButtonVar : ''],
  ] as const;
  // The second body is shown only if the layout has a place for it.
  const texts = [title, body, extra.hasSecondaryBody ? secondaryBody : {}].map((it) => say(context, it));
  // A button becomes its label and its variable, such as "Start: {event_url}", and the fill below
  // puts the address in. A button without a variable has no target and is left out.
  const buttons = links.flatMap(([label, variable]) => (variable ? `${say(context, label)}: {${variable}}` : []));
  return fill([...texts, ...buttons].filter(Boolean).join('\n\n'), values);
}
