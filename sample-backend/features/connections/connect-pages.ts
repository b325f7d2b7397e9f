/*
 * Serves a login form for each video service and stores a connection once the form is accepted.
 * The form posts back to its own address, so orgId and accountId travel in the query from the
 * first page to the last step. A post is checked for the password first and for the rights in the
 * event second; each refusal shows the form again with a reason and status 403. Only after both
 * checks is the connection saved and the closing page sent.
 */
import type { FastifyInstance } from 'fastify';
import type { ConnectionJson } from '../../../src/repositories/connection/connection.api';
import { escape, page } from '../../server/html';
import { newId, recordsIn } from '../../records/entities';
import { sendPage } from '../../server/app-files';
import type { Backend } from '../../server/backend';
import { readFormFields } from '../../server/form-fields';
import { callerWith } from '../../server/protocol';
import { passwordFailure } from '../accounts/accounts';
import { rightsOf } from '../../records/event-access';

/**
 * The keys are the path segments under /ext, and the names appear on the pages.
 */
const services: Readonly<Record<string, Pick<ConnectionJson, 'connectionType'> & { readonly name: string }>> = {
  logmein: { connectionType: 'LOGMEIN', name: 'LogMeIn' },
  zoom: { connectionType: 'ZOOM', name: 'Zoom' },
  vimeo: { connectionType: 'VIMEO', name: 'Vimeo' },
};

interface ConnectPage {
  readonly Querystring: { readonly locale?: string; readonly orgId?: string; readonly accountId?: string };
  readonly Body: { readonly name?: string; readonly password?: string };
}

/** Plays the pages on which organisers connect an account of a video service with their event. */
export function serveConnectPages(app: FastifyInstance, backend: Backend): void {
  // Fastify keeps what is registered on this inner instance to itself, so the form parsing set up
  // here does not reach the other routes.
  void app.register(async (pages) => {
    readFormFields(pages);
    pages.get('/sample/close.js', (_, reply) => reply.type('text/javascript').send('window.close();'));

    for (const [path, service] of Object.entries(services)) {
      // An unknown or absent account gives an empty address, which the password check then gets as
      // well.
      const emailOf = (accountId = '') => backend.world.account.get(accountId)?.email ?? '';
      pages.get<ConnectPage>(`/ext/${path}/login`, ({ query }, reply) =>
        sendPage(reply, connectPage(service.name, emailOf(query.accountId))),
      );

      pages.post<ConnectPage>(`/ext/${path}/login`, ({ query: { orgId = '', accountId }, body }, reply) => {
        const email = emailOf(accountId);
        const { name = '', password = '' } = body;
        const refuse = (reason: string) => sendPage(reply.code(403), connectPage(service.name, email, reason));
        const failure = passwordFailure(backend, email, password);
        // Tested before the general case, since this too is a failure and would otherwise be
        // reported as a wrong password.
        if (failure === 'RATE_LIMIT_EXCEEDED') return refuse('There were too many wrong passwords. Please try again later.');
        if (failure) return refuse('This password is not right.');
        // The account id comes from the query and proves nothing by itself. It may stand for the
        // caller only here, after the password has matched the address of that account.
        const isOrganiser = rightsOf(callerWith({ scope: ['LOGIN'], accountId }, backend), orgId).isOrganiser;
        if (!isOrganiser || backend.world.account.get(accountId!)?.isDisabled)
          return refuse('Only organisers of the event can connect an account.');

        const { connectionType } = service;
        // Connecting an account again repairs its connection.
        const held = recordsIn(backend.world.connection, orgId).find((it) => it.connectionType === connectionType && it.name === name);
        // The held id is kept, so connecting the same service and name in an event twice leaves
        // one record, with isOk true again. Another name makes a second connection.
        const id = held?.id ?? newId();
        backend.save('connection', { id, orgId, connectionId: id, connectionType, name, isOk: true });
        return sendPage(reply, donePage(service.name));
      });
    }
  });
}

/**
 * The address is escaped because it comes from account data. Without an error the alert paragraph
 * is left out, as the empty string is what gets inserted.
 */
function connectPage(service: string, email: string, error = ''): string {
  return page(
    `Connect ${service}`,
    `<h1>Connect an account of ${service}</h1>
    <p>The sample backend plays ${service}.</p>
    ${error && `<p role="alert">${error}</p>`}
    <form method="post">
      <label>Account <input type="email" name="name" value="calls@sample.test" required /></label>
      <label>Mivora password of ${escape(email)} <input type="password" name="password" autocomplete="current-password" required autofocus /></label>
      <button>Connect</button>
    </form>`,
  );
}

function donePage(service: string): string {
  return page(
    `Connect ${service}`,
    `<h1>The account is connected</h1><p>You can close this page.</p><script src="/sample/close.js"></script>`,
  );
}
