import type { FastifyInstance, FastifyReply } from 'fastify';
import { LoginVia, loginViaDisplayName } from '../src/core/session/login-via.api';
import { addAccount, findAccount } from './accounts';
import { sendPage } from './app-files';
import type { Backend } from './backend';
import { escape } from './overview';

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

interface ProviderPage {
  readonly Params: { readonly provider: string };
  readonly Querystring: { readonly locale?: string; readonly hyperlink?: string; readonly email?: string };
}

/** What browsers open outside of the app, and what sends them into it with a link. */
export function serveLinkPages(app: FastifyInstance, backend: Backend): void {
  const openApp = (reply: FastifyReply, token: string | undefined) =>
    token ? reply.redirect(`/#/action/${token}`) : reply.code(404).send('This link leads nowhere');

  app.get<{ Params: { code: string } }>('/join/:code', ({ params }, reply) => openApp(reply, joinLink(backend, params.code)));
  app.get<{ Params: { name: string } }>('/go/:name', ({ params }, reply) => openApp(reply, deepLink(backend, params.name)));

  /** Stands in for the login of an outside provider: asks who the user is, and believes it. */
  app.get<ProviderPage>('/ext/:provider/login/:orgId?', ({ params, query }, reply) => {
    const loginVia = LoginVia.getValueOrUndefined(params.provider.toUpperCase());
    const name = loginVia && loginViaDisplayName(loginVia);
    if (!name) return reply.code(404).send('There is no such provider');
    if (!query.email) return sendPage(reply, providerPage(backend, name, query));

    const provider = LoginVia.toJson(loginVia);
    const account = findAccount(backend, query.email) ?? addAccount(backend, { email: query.email, locale: query.locale ?? 'EN_US' });
    backend.world.account.set(account.id, { ...account, providers: [...new Set([...(account.providers ?? []), provider])] });
    const next = backend.tokens.isLink(query.hyperlink ?? '') ? query.hyperlink : undefined;
    const options = { to: account.email, expires: Date.now() + 60_000, loginVia: provider, next };
    return openApp(reply, backend.links.make({ actionType: 'LOGIN', email: account.email }, options));
  });
}

function providerPage({ world }: Backend, provider: string, { locale = '', hyperlink = '' }: ProviderPage['Querystring']): string {
  const kept = Object.entries({ locale, hyperlink }).map(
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
