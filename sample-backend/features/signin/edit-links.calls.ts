/*
 * Exchanges an edit link for a signed token. A caller whose login belongs to the link's addressee
 * keeps that login, extended by an edit claim in `org`, and is sent on to the exhibitor's page.
 * Everybody else gets a guest token whose only scope is ORG_EDIT.
 */
import type { TokenClaims } from '../../../src/core/session/claims.api';
import { orgEditLinkApi } from '../../../src/core/session/org-edit-link.api';
import { newId } from '../../records/entities';
import { on, refuse } from '../../server/protocol';
import { profileIdOf } from '../../records/event-access';

/**
 * An addressee who is logged in stays so. Everybody else gets a session that allows nothing but editing these exhibitors. Neither may edit
 * longer than the link works.
 */
on(orgEditLinkApi.use, ['NONE'], ({ hyperlink, sessionId = newId(), jwt }, { backend, world }) => {
  const { action, options } = backend.links.read(hyperlink, 'ORG_EDIT');
  const { orgId, accountId } = action;
  const { editScope = [], expires } = options;
  // Link times are in milliseconds, token times in whole seconds, rounded down: 1999 becomes 1.
  const exp = expires && Math.floor(expires / 1000);
  if (!world.account.has(accountId)) return refuse('HYPERLINK_INVALID');

  const user = jwt ? backend.tokens.read(jwt) : undefined;
  if (user?.accountId === accountId && user.scope.includes('LOGIN')) {
    const [vendorId = ''] = editScope;
    const page = backend.links.make({ actionType: 'VENDOR', orgId, vendorId, actionTarget: 'EDIT' });
    // The expiry goes inside `org`, so the editing ends with the link while the login runs on.
    const claims: TokenClaims = { ...user, org: { kind: 'edit', orgId, editScope, exp } };
    return { jwt: backend.tokens.sign(claims), email: user.email ?? '', hyperlink: page };
  }
  const profileId = profileIdOf(accountId);
  const guest: TokenClaims = { sub: 'edit', scope: ['ORG_EDIT'], sessionId, accountId, profileId, orgId, editScope, exp };
  return { jwt: backend.tokens.sign(guest), email: '' };
});
