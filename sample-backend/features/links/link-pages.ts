import type { FastifyInstance, FastifyReply } from 'fastify';
import { linkTargets } from '../../../src/core/hyperlinks/hyperlink.api';
import { randomUUID } from 'node:crypto';
import { loginProviders, LoginVia } from '../../../src/core/session/login-via.api';
import { addAccount, ownerOfEmail } from '../accounts/accounts';
import { sendPage } from '../../server/app-files';
import type { Backend } from '../../server/backend';
import { escape } from '../../controls/overview';
import { clock } from '../../server/clock';
import { sampleDeployment } from '../../world/deployment';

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

/** The link behind "/go/post/…". Whether the post still exists shows when it is opened. */
export function postLink({ world, links }: Backend, { name = '', target = '' }: { readonly name?: string; readonly target?: string }) {
  return world.event.has(name) ? links.make({ actionType: 'POST', orgId: name, postId: target, actionTarget: 'VIEW' }) : undefined;
}

interface ProviderPage {
  readonly Params: { readonly provider: string };
  readonly Querystring: {
    readonly locale?: string;
    readonly hyperlink?: string;
    readonly email?: string;
    /** Sent by a phone app, which must present the same token to complete the login. */
    readonly returnToken?: string;
  };
}

/** Serves the pages that browsers open outside of the app, and the redirects into the app with a link. */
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

  for (const path of ['/link/*', '/link-auth/*', '/hyperlink/*']) app.get(path, ({ url }, reply) => reply.redirect(`/#${url}`));

  /** Keyed by the code with which the provider redirects back to the phone app. */
  const phoneLogins = new Map<string, { readonly link: string; readonly returnToken: string }>();

  /** Simulates the login of an external provider: asks who the user is, without checking it. */
  app.get<ProviderPage>('/ext/:provider/login/:orgId?', ({ params, query }, reply) => {
    const known = [...loginProviders(sampleDeployment)].find(([, { key }]) => key === params.provider);
    if (!known) return reply.code(404).send('There is no such provider');
    const [loginVia, { name }] = known;
    if (!query.email) return sendPage(reply, providerPage(backend, name, query));

    const provider = LoginVia.toJson(loginVia);
    const account = ownerOfEmail(backend, query.email) ?? addAccount(backend, { email: query.email, locale: query.locale ?? 'EN_US' });
    backend.world.account.set(account.id, { ...account, providers: [...new Set([...(account.providers ?? []), provider])] });
    const next = backend.tokens.isLink(query.hyperlink ?? '') ? query.hyperlink : undefined;
    const options = { to: account.email, expires: clock.now() + 60_000, loginVia: provider, next };
    const link = backend.links.make({ actionType: 'LOGIN', email: account.email }, options);
    if (!query.returnToken) return openApp(reply, link);
    const code = randomUUID();
    phoneLogins.set(code, { link, returnToken: query.returnToken });
    return reply.redirect(`mivora://oauth2redirect/${params.provider}?state=sample&code=${code}`);
  });

  for (const path of ['oauth-app', 'oauth-app-callback'])
    app.get<{ Querystring: { code?: string; returnToken?: string } }>(`/ext/:provider/${path}`, ({ query: { code = '', returnToken } }) => {
      const login = phoneLogins.get(code);
      phoneLogins.delete(code);
      if (!login || login.returnToken !== returnToken) return { success: false, reason: 'FORBIDDEN', message: 'This login has expired.' };
      return { success: true, linkUrl: `${backend.url}/#/action/${login.link}` };
    });
}

function providerPage(
  { world }: Backend,
  provider: string,
  { locale = '', hyperlink = '', returnToken = '' }: ProviderPage['Querystring'],
): string {
  const kept = Object.entries({ locale, hyperlink, returnToken }).map(
    ([name, value]) => value && `<input type="hidden" name="${name}" value="${escape(value)}" />`,
  );
  const accounts = [...world.account.values()].map(
    ({ email, name }) => `<p><button name="email" value="${escape(email)}">${escape(name || email)}</button></p>`,
  );
  return `<!doctype html>
<html lang="en">
  <head>
    <meta charset="utf-8" />
    <meta name="viewport" content="width=device-width" />
    <title>Sign in with ${escape(provider)}</title>
    <style nonce="%NONCE%">
      body { font: 1rem/1.5 system-ui, sans-serif; max-width: 24rem; margin: 2rem auto; padding: 0 1rem; }
      button, input { font: inherit; box-sizing: border-box; width: 100%; padding: 0.5rem; }
    </style>
  </head>
  <body>
    <main>
      <h1>Sign in with ${escape(provider)}</h1>
      <p>The sample backend plays ${escape(provider)}, and asks for no password. Sign in as</p>
      <form>${kept.join('')}${accounts.join('')}</form>
      <h2>Somebody else</h2>
      <form>
        ${kept.join('')}
        <p><label>Email address <input type="email" name="email" required /></label></p>
        <p><button>Sign in</button></p>
      </form>
    </main>
  </body>
</html>`;
}
