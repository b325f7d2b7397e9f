/*
 * Answers the requests that list, read, create, change and delete stored e-mail templates, with
 * one set of handlers registered for events and again for agencies. ownerFor checks the caller's
 * right and gives the id under which templates are filed; findTemplate builds on it to fetch one
 * template of that owner. Create and update both end in save, which renders the template before
 * storing it, so that isError is known from then on. Templates leave in the form that show gives
 * them.
 */
import {
  agencyEmailTemplateApi,
  type EmailTemplateApi,
  type EmailTemplateFields,
  type EmailTemplateJson,
  orgEmailTemplateApi,
} from '../../../src/repositories/email-template/email-template.api';
import { newId, pageOf, readEach } from '../../records/entities';
import { localeOf, only, translate } from '../../records/present';
import { clock } from '../../server/clock';
import { type Caller, on, refuse } from '../../server/protocol';
import { agencyFor } from '../events/agencies.calls';
import { checkOrganiser } from '../../records/event-access';
import type { EmailTemplate } from './email-templates.data';
import { hasFaults, renderTemplate, sampleContext } from './template-email';

/** An event or an agency. */
type Owner = { readonly orgId: string } | { readonly agencyId: string };

answerTemplateCalls(orgEmailTemplateApi);
answerTemplateCalls(agencyEmailTemplateApi);

function answerTemplateCalls<O extends Owner>(api: EmailTemplateApi<O>): void {
  // The owner is checked inside the callback, once for each id. A template that is not found
  // becomes a NOT_FOUND entry under its own id, and the others are still answered.
  on(api.read, ['LOGIN'], (request, caller) => ({
    customEmailById: readEach(request.emailIdList, (id) => show(caller, findTemplate(caller, request, id), request.source)),
  }));

  on(api.list, ['LOGIN'], (request, caller) => {
    const ownerId = ownerFor(caller, request);
    // Filtered before paging, so that a page is filled with templates of this owner alone.
    const own = [...caller.world.emailTemplate.values()].filter((it) => it.ownerId === ownerId);
    const { page, rest } = pageOf(own, request);
    return { customEmailArray: page.map((it) => show(caller, it, false)), ...rest };
  });

  on(api.create, ['LOGIN'], (request, caller) => {
    // A new template has gone to nobody yet. The cast below is needed because fieldsOf promises
    // none of its fields.
    const added = { id: newId(), ownerId: ownerFor(caller, request), sentAt: null, sentTo: [] };
    return save(caller, request, { ...added, ...fieldsOf(request) } as EmailTemplate);
  });

  // Fields that the request leaves out keep their stored values, and so does sentTo: an edited
  // template does not go again to those who have it.
  on(api.update, ['LOGIN'], (request, caller) =>
    save(caller, request, { ...findTemplate(caller, request, request.emailId), ...fieldsOf(request) }),
  );

  on(api.remove, ['LOGIN'], (request, caller) => {
    caller.world.emailTemplate.delete(findTemplate(caller, request, request.emailId).id);
    return {};
  });
}

function ownerFor(caller: Caller, owner: Owner): string {
  if ('agencyId' in owner) return agencyFor(caller, owner.agencyId).id;
  checkOrganiser(caller, owner.orgId);
  return owner.orgId;
}

function findTemplate(caller: Caller, owner: Owner, id: string): EmailTemplate {
  const ownerId = ownerFor(caller, owner);
  const template = caller.world.emailTemplate.get(id);
  // For an unknown id the left side is undefined, which equals no owner, so a missing template and
  // one of another owner get the same answer.
  if (template?.ownerId !== ownerId) throw refuse('NOT_FOUND');
  return template;
}

/** What a request changes. */
function fieldsOf(request: Partial<EmailTemplateFields>): Partial<EmailTemplate> {
  // In a request, subjectLine holds the text in all languages, which is stored as
  // subjectLineSource. In a reply, subjectLine is the one translation that show picks.
  const { name, targetGroup, emailSendPolicy, subjectLine: subjectLineSource, fromDisplayName: fromDisplayNameSource, sections } = request;
  const fields: Partial<EmailTemplate> = { name, targetGroup, emailSendPolicy, subjectLineSource, fromDisplayNameSource, sections };
  // An undefined field would overwrite the stored one when update spreads the result over the
  // template.
  return only(fields, (field) => fields[field as keyof EmailTemplate] !== undefined);
}

async function save(caller: Caller, owner: Owner, template: EmailTemplate) {
  const context = sampleContext(caller, 'orgId' in owner ? owner.orgId : null, { ...template, locale: localeOf(caller) });
  // A template with faults is stored all the same, so that unfinished work can be kept; the flag
  // is what later stops it from being sent.
  const isError = hasFaults(await renderTemplate(context, template));
  const saved = { ...template, isError, mtime: clock.now() };
  caller.world.emailTemplate.set(saved.id, saved);
  return { customEmail: show(caller, saved, true) };
}

function show(caller: Caller, template: EmailTemplate, source: boolean): EmailTemplateJson {
  const { id: emailId, subjectLineSource, fromDisplayNameSource, sections } = template;
  const { name, mtime, targetGroup, emailSendPolicy, isError, sentAt } = template;
  const say = translate(caller, template.ownerId);
  return {
    ...{ emailId, name, mtime, targetGroup, emailSendPolicy, isError, sentAt },
    subjectLine: say(subjectLineSource),
    fromDisplayName: say(fromDisplayNameSource),
    ...(source && { subjectLineSource, fromDisplayNameSource, sections }),
  };
}
