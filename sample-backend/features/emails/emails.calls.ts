/*
 * Lets organisers read, change and try out the texts of their event's e-mails. Each call checks
 * the organiser before it touches any texts. Stored texts are kept apart from the built-in ones,
 * and `eventEmail` merges them when a mail is written.
 */
import { customEmailApi } from '../../../src/repositories/custom-email/custom-email.api';
import { clock } from '../../server/clock';
import { on } from '../../server/protocol';
import { checkOrganiser } from '../../records/event-access';
import { builtInEmail, eventEmail, ownTexts, sampleValues } from './event-email';

on(customEmailApi.read, ['LOGIN'], ({ orgId, customEmail }, caller) => {
  checkOrganiser(caller, orgId);
  const { subject: templateSubject, body: templateBody } = builtInEmail(customEmail);
  const { mtime, subject, body } = ownTexts(caller.world, orgId, customEmail);
  return { mtime, subject, body, templateSubject, templateBody };
});

on(customEmailApi.change, ['LOGIN'], ({ orgId, customEmail, subject, body }, caller) => {
  checkOrganiser(caller, orgId);
  // Called for its refusal alone: an unknown kind must not get an entry in `emailTexts`.
  builtInEmail(customEmail);
  const { id } = ownTexts(caller.world, orgId, customEmail);
  caller.world.emailTexts.set(id, { id, mtime: clock.now(), subject, body });
  return {};
});

// `texts` are those of the request, so a sample can be sent before they are saved.
on(customEmailApi.sendSample, ['LOGIN'], ({ orgId, customEmail, locale, ...texts }, caller) => {
  checkOrganiser(caller, orgId);
  const { account, backend, world } = caller;
  const values = sampleValues(world, orgId, account.name);
  backend.outbox.push({ to: account.email, ...eventEmail(world, orgId, customEmail, locale, values, texts) });
  return {};
});
