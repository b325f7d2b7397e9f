import type { FastifyInstance, FastifyReply } from 'fastify';
import { randomUUID } from 'node:crypto';
import { loginProviders, LoginVia } from '../../../src/core/session/login-via.api';
import { escape, page } from '../../server/html';
import { sendPage } from '../../server/app-files';
import type { Backend } from '../../server/backend';
import { clock } from '../../server/clock';
import { sampleDeployment } from '../../world/deployment';
import type { Account } from '../../world';
import { addAccount, ownerOfEmail } from '../accounts/accounts';

interface Query {
  readonly locale?: string;
  readonly hyperlink?: string;
  /** The link of an older e-mail that the user came with, and the proof that it was sent to them. */
  readonly linkTarget?: string;
  readonly linkId?: string;
  readonly validate?: string;
  /** Whom the user has chosen on the page. */
  readonly email?: string;
  /** Sent by a phone app, which must present the same token to complete the login. */
  readonly returnToken?: string;
  /** "true": the provider is to give a logged-in account more rights. `jwt` is its session token. */
  readonly incremental?: string;
  readonly jwt?: string;
  readonly contact?: string;
  readonly calendar?: string;
}

interface ProviderPage {
  readonly Params: { readonly provider: string };
  readonly Querystring: Query;
}

/** Plays the external login providers: asks who the user is, without checking it, and leads back into the app. */
export function serveProviderPages(app: FastifyInstance, backend: Backend): void {
  /** Where to go on in the app, by the code with which the provider redirects back to the phone app. */
  const phoneLogins = new Map<string, { readonly place: string; readonly returnToken: string }>();

  app.get<ProviderPage>('/ext/:provider/login/:orgId?', ({ params, query }, reply) => {
    const known = [...loginProviders(sampleDeployment)].find(([, { key }]) => key === params.provider);
    if (!known) return reply.code(404).send('There is no such provider');
    const [loginVia, { name }] = known;
    const provider = LoginVia.toJson(loginVia);

    const openApp = (place: string): FastifyReply => {
      if (!query.returnToken) return reply.redirect(`/#${place}`);
      const code = randomUUID();
      phoneLogins.set(code, { place, returnToken: query.returnToken });
      return reply.redirect(`mivora://oauth2redirect/${params.provider}?state=sample&code=${code}`);
    };

    if (query.incremental === 'true') {
      const account = accountOf(backend, query.jwt);
      if (!account) return reply.code(403).send('Only for accounts that are logged in');
      if (!query.email) return sendPage(reply, connectPage(account, name, query));
      connect(backend, account, provider);
      return openApp('/settings/permission');
    }

    if (!query.email) return sendPage(reply, loginPage(backend, name, query));
    const account = ownerOfEmail(backend, query.email) ?? addAccount(backend, { email: query.email, locale: query.locale ?? 'EN_US' });
    connect(backend, account, provider);
    if (query.linkTarget) {
      const { linkTarget, linkId = '', validate } = query;
      const path = [account.id, backend.links.makePassword(account.id), linkTarget, linkId].map(encodeURIComponent).join('/');
      return openApp(`/link-auth/${path}?${new URLSearchParams({ loginVia: provider, ...(validate && { validate }) })}`);
    }
    const next = backend.tokens.isLink(query.hyperlink ?? '') ? query.hyperlink : undefined;
    const options = { to: account.email, expires: clock.now() + 60_000, loginVia: provider, next };
    return openApp(`/action/${backend.links.make({ actionType: 'LOGIN', email: account.email }, options)}`);
  });

  for (const path of ['oauth-app', 'oauth-app-callback'])
    app.get<{ Querystring: { code?: string; returnToken?: string } }>(`/ext/:provider/${path}`, ({ query: { code = '', returnToken } }) => {
      const login = phoneLogins.get(code);
      phoneLogins.delete(code);
      if (!login || login.returnToken !== returnToken) return { success: false, reason: 'FORBIDDEN', message: 'This login has expired.' };
      return { success: true, linkUrl: `${backend.url}/#${login.place}` };
    });
}

/** The account of a session token, if that allows to change the account. */
function accountOf({ tokens, world }: Backend, jwt = ''): Account | undefined {
  const claims = tokens.read(jwt);
  return claims?.scope.includes('LOGIN') ? world.account.get(claims.accountId ?? '') : undefined;
}

function connect({ world, channels }: Backend, { id }: Account, provider: string): void {
  const account = world.account.get(id)!;
  world.account.set(id, { ...account, providers: [...new Set([...(account.providers ?? []), provider])] });
  channels.tell(id, { type: 'PROVIDER_CHANGE', data: {} });
}

/** What was asked for goes along with the answer. */
function kept(query: Query): string {
  return Object.entries(query)
    .map(([name, value]) => `<input type="hidden" name="${escape(name)}" value="${escape(value)}" />`)
    .join('');
}

function loginPage({ world }: Backend, provider: string, query: Query): string {
  const accounts = [...world.account.values()].map(
    ({ email, name }) => `<button class="choice" name="email" value="${escape(email)}">${escape(name || email)}</button>`,
  );
  return page(
    `Sign in with ${escape(provider)}`,
    `<h1>Sign in with ${escape(provider)}</h1>
    <p>The sample backend plays ${escape(provider)}, and asks for no password. Sign in as</p>
    <form>${kept(query)}${accounts.join('')}</form>
    <h2>Somebody else</h2>
    <form>
      ${kept(query)}
      <label>Email address <input type="email" name="email" required /></label>
      <button>Sign in</button>
    </form>`,
  );
}

function connectPage({ email, name }: Account, provider: string, query: Query): string {
  const asked = [query.contact === 'true' && 'Your contacts', query.calendar === 'true' && 'Your calendar'].filter(Boolean);
  return page(
    `Connect with ${escape(provider)}`,
    `<h1>Connect Mivora with ${escape(provider)}</h1>
    <p>The sample backend plays ${escape(provider)}. Mivora asks to read, for ${escape(name || email)}:</p>
    <ul>${(asked.length ? asked : ['Your name and your email address']).map((it) => `<li>${it}</li>`).join('')}</ul>
    <form>${kept(query)}<button name="email" value="${escape(email)}">Allow</button></form>
    <p><a href="/#/settings/permission">Do not allow</a></p>`,
  );
}
