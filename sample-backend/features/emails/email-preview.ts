/*
 * Serves the preview of an event's e-mail as an HTML page, in answer to a posted form. The route
 * hands the form's token to `answerRequest` as a bearer header, reads the parameters from the JSON
 * in `data`, checks the organiser, and then fills and renders the texts. These come from the form,
 * so a draft shows without being stored.
 */
import type { FastifyInstance, FastifyReply } from 'fastify';
import { type EmailPreviewForm, type EmailPreviewParams, emailPreviewPath } from '../../../src/repositories/custom-email/custom-email.api';
import { readFormFields } from '../../server/form-fields';
import type { Backend } from '../../server/backend';
import { refuse } from '../../server/protocol';
import { answerRequest } from '../../server/send-file';
import { checkOrganiser } from '../../records/event-access';
import { emailPage } from './email-page';
import { builtInEmail, eventEmail, sampleValues } from './event-email';

/** For an e-mail as a page. Users write parts of it, so its policy allows no scripts. */
export function asEmail(reply: FastifyReply): FastifyReply {
  // Inline styles have to be allowed, as `emailDocument` writes its style sheet into the page.
  return reply
    .header('content-security-policy', "default-src 'none'; img-src 'self' https:; style-src 'unsafe-inline'; frame-ancestors 'self'")
    .header('cache-control', 'no-store')
    .type('text/html; charset=utf-8');
}

/** Answers a form with an e-mail as its reader will see it. Who asks is known by the token alone. */
export function serveEmailPreviews(app: FastifyInstance, backend: Backend): void {
  // A scope of its own keeps the form parsing away from the app's other routes.
  void app.register(async (previews) => {
    readFormFields(previews);
    previews.post<{ Body: Partial<EmailPreviewForm> | undefined }>(emailPreviewPath, ({ body = {} }, reply) =>
      answerRequest(reply, backend, { path: emailPreviewPath, authorization: `Bearer ${body.jwt}`, body }, (caller) => {
        const { customEmail, locale, subject, body: text } = paramsOf(body.data);
        const { account, world } = caller;
        const event = world.event.get(body.orgId ?? '');
        if (!event) throw refuse('NOT_FOUND');
        checkOrganiser(caller, event.id);
        const values = sampleValues(world, event.id, account.name);
        const email = eventEmail(world, event.id, customEmail, locale, values, { subject, body: text });
        // Set after the checks, so a refusal does not get these headers.
        asEmail(reply);
        return emailPage(event, { world, language: locale, photo: account.photo }, email, builtInEmail(customEmail).button);
      }),
    );
  });
}

function paramsOf(data = ''): EmailPreviewParams {
  try {
    const params: Partial<EmailPreviewParams> = JSON.parse(data);
    // An empty string counts as missing, but an empty object of texts passes, and the built-in
    // texts then show.
    if (params.customEmail && params.locale && params.subject && params.body) return params as EmailPreviewParams;
  } catch {
    // refused below
  }
  throw refuse('BAD_REQUEST');
}
