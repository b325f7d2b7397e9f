import type { FastifyInstance, FastifyReply } from 'fastify';
import { linkTargets, type OrgAction } from '../../../src/core/hyperlinks/hyperlink.api';
import type { Backend } from '../../server/backend';

/** The link behind the join code of an event. */
export function joinLink({ world, links }: Backend, code: string): string | undefined {
  const orgId = world.conferenceCode.get(code)?.orgId;
  return orgId && links.make({ actionType: 'ORG_INVITE', orgId, interactive: false });
}

/** The link behind "/go/…": an event by its id, or the entrance for its visitors without account. */
export function deepLink({ world, links }: Backend, name: string): string | undefined {
  const config = [...world.anonConfig.values()].find(({ url }) => url === `/go/${name}`);
  if (config) return links.make({ actionType: 'ORG_ANON', orgId: config.orgId, configId: config.id });
  return world.event.has(name) ? links.make({ actionType: 'ORG', orgId: name, actionTarget: 'START' }) : undefined;
}

/** The link behind "/go/help/…", which leads organisers to a setting. */
export function helpLink({ world, links }: Backend, { name = '', target }: { readonly name?: string; readonly target?: string }) {
  const actionTarget = linkTargets.ORG_ADMIN.find((it) => it === target);
  return actionTarget && world.event.has(name) ? links.make({ actionType: 'ORG_ADMIN', orgId: name, actionTarget }) : undefined;
}

interface Target {
  readonly name?: string;
  readonly target?: string;
}

/** The link behind "/go/post/…". Whether the post still exists shows when it is opened. */
export function postLink(backend: Backend, { name: orgId = '', target: postId = '' }: Target): string | undefined {
  return openLink(backend, { actionType: 'POST', orgId, postId, actionTarget: 'VIEW' });
}

/** The link behind "/go/vendor/…". */
export function vendorLink(backend: Backend, { name: orgId = '', target: vendorId = '' }: Target): string | undefined {
  return openLink(backend, { actionType: 'VENDOR', orgId, vendorId, actionTarget: 'INFO' });
}

/** Where an event has visitors, the link also lets in people without an account. */
function openLink({ world, links }: Backend, action: OrgAction): string | undefined {
  const { orgId } = action;
  if (!world.event.has(orgId)) return undefined;
  const next = links.make(action);
  const way = world.event.get(orgId)?.isAnonymousAccessEnabled && [...world.anonConfig.values()].find((it) => it.orgId === orgId);
  return way ? links.make({ actionType: 'ORG_ANON', orgId, configId: way.id }, { next }) : next;
}

/** Serves the redirects into the app with a link. */
export function serveLinkPages(app: FastifyInstance, backend: Backend): void {
  /** Invalid links also go to the app, which shows the error and a way to the home screen. */
  const openApp = (reply: FastifyReply, token = 'unknown') => reply.redirect(`/#/action/${token}`);

  app.get<{ Params: { code: string } }>('/join/:code', ({ params }, reply) => openApp(reply, joinLink(backend, params.code)));
  app.get<{ Params: { name: string } }>('/go/:name', ({ params }, reply) => openApp(reply, deepLink(backend, params.name)));
  app.get<{ Params: { name: string; target: string } }>('/go/help/:name/admin/:target', ({ params }, reply) =>
    openApp(reply, helpLink(backend, params)),
  );

  app.get<{ Params: { name: string; target: string } }>('/go/post/:name/:target', ({ params }, reply) =>
    openApp(reply, postLink(backend, params)),
  );

  app.get<{ Params: { name: string; target: string } }>('/go/vendor/:name/:target', ({ params }, reply) =>
    openApp(reply, vendorLink(backend, params)),
  );

  for (const path of ['/link/*', '/link-auth/*', '/hyperlink/*', '/account.html'])
    app.get(path, ({ url }, reply) => reply.redirect(`/#${url}`));
}
