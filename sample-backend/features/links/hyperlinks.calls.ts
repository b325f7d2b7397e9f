/*
 * Answers the app's requests to resolve a short token, a chained link or an address into a link,
 * and makes the link for a contact's QR code. The handlers are registered as soon as the module is
 * loaded. Each address goes to the same helper that serves it as a page in `link-pages.ts`, so
 * both ways lead to the same target.
 */
import { hyperlinkApi } from '../../../src/core/hyperlinks/hyperlink-calls.api';
import { DAY } from '../../../src/core/time/time-units';
import { deepLink, helpLink, joinLink, postLink, vendorLink } from './link-pages';
import { clock } from '../../server/clock';
import { on, refuse } from '../../server/protocol';
import { profileIdOf, rightsOf } from '../../records/event-access';

/**
 * The helpers return `undefined` for what they don't know, which becomes a refusal here.
 */
const found = (hyperlink: string | undefined) => (hyperlink ? { hyperlink } : refuse('NOT_FOUND'));

on(hyperlinkApi.unshorten, ['NONE'], ({ shortToken }, { backend }) => found(backend.links.unshorten(shortToken)));
on(hyperlinkApi.unchain, ['NONE'], ({ hyperlink }, { backend }) => found(backend.links.next(hyperlink)));
on(hyperlinkApi.ofAddress, ['NONE'], ({ name = '' }, { backend }) => found(deepLink(backend, name)));
on({ ...hyperlinkApi.ofAddress, url: '/go/help/:name/admin/:target' }, ['NONE'], (request, { backend }) =>
  found(helpLink(backend, request)),
);
on({ ...hyperlinkApi.ofAddress, url: '/go/post/:name/:target' }, ['NONE'], (request, { backend }) => found(postLink(backend, request)));
on({ ...hyperlinkApi.ofAddress, url: '/go/vendor/:name/:target' }, ['NONE'], (request, { backend }) => found(vendorLink(backend, request)));
on({ ...hyperlinkApi.ofAddress, url: '/join/:name' }, ['NONE'], ({ name = '' }, { backend }) => found(joinLink(backend, name)));

/** Works for a day, so that nobody can use a picture of it later. */
on(hyperlinkApi.contactQrCode, ['LOGIN'], ({ orgId }, caller) => {
  // Without this check, any account could make contact links in the name of an event it is not in.
  if (!rightsOf(caller, orgId).isMember) return refuse('FORBIDDEN');
  const action = { actionType: 'CONTACT_REQUEST', profileId: profileIdOf(caller.account.id), orgId } as const;
  return { hyperlink: caller.backend.links.make(action, { expires: clock.now() + DAY }) };
});
