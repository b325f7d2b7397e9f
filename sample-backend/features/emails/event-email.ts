import type { TranslatedTextJson } from '../../../src/core/locale/translated-text.api';
import type { CustomEmail, EmailTextsJson } from '../../../src/repositories/custom-email/custom-email.api';
import { translate } from '../../records/present';
import type { Backend, Mail } from '../../server/backend';
import { refuse } from '../../server/protocol';
import type { World } from '../../world';
import { ownerOfEmail } from '../accounts/accounts';
import { builtInEmails, type OwnEmailTexts } from './built-in-emails.data';

/** What stands for the variables in braces. The event's name is known. */
export interface Values {
  readonly name?: string;
  readonly company?: TranslatedTextJson | null;
  readonly ticket?: TranslatedTextJson | null;
}

export function ownTexts({ emailTexts }: World, orgId: string, kind: CustomEmail): OwnEmailTexts {
  const id = `${orgId}-${kind}`;
  return emailTexts.get(id) ?? { id, mtime: 0, subject: {}, body: {} };
}

export function builtInEmail(kind: CustomEmail) {
  const email = builtInEmails[kind];
  if (!email) throw refuse('NOT_FOUND');
  return email;
}

/** An e-mail in the language of its reader: with the event's own texts, and the built-in ones where it has none. */
export function eventEmail(
  world: World,
  orgId: string,
  kind: CustomEmail,
  locale: string,
  { name, ...others }: Values,
  own: EmailTextsJson = ownTexts(world, orgId, kind),
): Pick<Mail, 'subject' | 'text' | 'locale'> {
  const say = translate({ world, language: locale }, orgId);
  const builtIn = builtInEmail(kind);
  const values: Readonly<Record<string, string | undefined>> = {
    name,
    event_name: say(world.event.get(orgId)?.nameSource),
    company: say(others.company),
    ticket: say(others.ticket),
  };
  const fill = (text: string) => text.replace(/\{(\w+)\}/g, (variable, key: string) => values[key] ?? variable);
  return { subject: fill(say({ ...builtIn.subject, ...own.subject })), text: fill(say({ ...builtIn.body, ...own.body })), locale };
}

/** An e-mail to somebody of whom only the address is known, unless they have an account. */
export function emailTo(backend: Backend, orgId: string, kind: CustomEmail, to: string, values: Values = {}) {
  const { name, locale = 'EN_US' } = ownerOfEmail(backend, to) ?? {};
  return { to, ...eventEmail(backend.world, orgId, kind, locale, { name: name || to, ...values }) };
}

/** What a preview shows to the reader with this name. */
export function sampleValues({ event, exhibitor }: World, orgId: string, name: string): Values {
  const [ticket] = Object.values(event.get(orgId)?.ticketLabelsSource ?? {});
  return { name, ticket, company: [...exhibitor.values()].find((it) => it.orgId === orgId)?.nameSource };
}
