/*
 * Answers requests to preview an e-mail, to send a sample of it and to send a stored template to
 * its group. Preview and sample work on the texts in the request, so unsaved changes show, and
 * fill them through sampleContext. Sending takes the template from the world and makes a context
 * for each recipient instead. Mails of both kinds are built by templateMail and end in the outbox
 * of the backend.
 */
import { Locale } from '../../../src/core/locale/locale.api';
import { orgEmailApi } from '../../../src/repositories/email-template/email-template.api';
import { clock } from '../../server/clock';
import { on, refuse } from '../../server/protocol';
import { systemTexts as texts } from '../../world/words';
import { refuseWith } from '../../records/refuse-with';
import { checkOrganiser } from '../../records/event-access';
import { recipientsOf } from './recipients';
import { renderTemplate, sampleContext, templateMail } from './template-email';
import { type TargetGroup, variablesFor } from './variables';

/** Agencies also write to the people of all their events. */
const groupsOfEvents: readonly TargetGroup[] = ['ORG', 'SPEAKER', 'VENDOR', 'ADMIN'];
/**
 * Used when the request names no event.
 */
const groupsOfAgencies: readonly TargetGroup[] = ['AGENCY', ...groupsOfEvents];

on(orgEmailApi.preview, ['LOGIN'], async ({ orgId, subjectLine, fromDisplayName, sections, ...request }, caller) => {
  const context = sampleContext(caller, orgId, request);
  return {
    ...(await renderTemplate(context, { subjectLineSource: subjectLine, fromDisplayNameSource: fromDisplayName, sections })),
    version: '5', // of MJML
    variables: variablesFor(context, caller),
    targetGroup: { current: request.targetGroup, available: orgId ? groupsOfEvents : groupsOfAgencies },
  };
});

on(orgEmailApi.sendSample, ['LOGIN'], ({ orgId, subjectLine, fromDisplayName, sections, ...request }, caller) => {
  const context = sampleContext(caller, orgId, request);
  const content = { subjectLineSource: subjectLine, fromDisplayNameSource: fromDisplayName, sections };
  // Goes to the caller's own account. No template is touched, so a sample does not count as sent.
  caller.backend.outbox.push(templateMail(caller.account.email, context, content));
  return {};
});

/** Each address gets an e-mail once, however often it is sent. */
on(orgEmailApi.send, ['LOGIN'], ({ orgId, customEmailId }, caller) => {
  checkOrganiser(caller, orgId);
  const { backend, world } = caller;
  const template = world.emailTemplate.get(customEmailId);
  if (template?.ownerId !== orgId) return refuse('NOT_FOUND');
  // The flag was set when the template was last saved; nothing is rendered to find it out here.
  if (template.isError)
    return refuseWith(
      caller,
      texts(
        'This e-mail has errors. Open it to see them.',
        'Diese E-Mail hat Fehler. Öffnen Sie sie, um sie zu sehen.',
        'Cet e-mail contient des erreurs. Ouvrez-le pour les voir.',
        'Este correo tiene errores. Ábrelo para verlos.',
        'Este e-mail tem erros. Abra-o para os ver.',
      ),
    );

  const event = world.event.get(orgId);
  // With three people in the group and one of them in sentTo, two mails go out and the reply
  // counts 2.
  const recipients = recipientsOf(world, orgId, template.targetGroup).filter(({ email }) => !template.sentTo.includes(email));
  for (const recipient of recipients) {
    // Each mail is rendered in the language of its recipient, so the context cannot be shared.
    const locale = Locale.fromJson(recipient.locale);
    const context = { backend, event, branding: event, targetGroup: template.targetGroup, recipient, locale, ownerId: orgId };
    backend.outbox.push(templateMail(recipient.email, context, template));
  }
  const sentTo = [...template.sentTo, ...recipients.map(({ email }) => email)];
  // If nobody is new, the template stays as it was and sentAt keeps the time of the last real
  // sending.
  if (recipients.length) world.emailTemplate.set(template.id, { ...template, sentTo, sentAt: clock.now() });
  return { queue: { customEmailId, count: recipients.length } };
});
