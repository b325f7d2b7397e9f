import type { FastifyInstance, FastifyRequest } from 'fastify';
import { setTimeout as wait } from 'node:timers/promises';
import type { Call, ReplyExtras } from '../../src/core/requests/call';
import type { CommonReason } from '../../src/core/requests/reason-enum';
import type { AuthScope, TokenClaims } from '../../src/core/session/claims.api';
import type { Backend, ReceivedCall } from './backend';
import type { RequestCheck } from './request-check';
import type { Account } from '../world';
import { clock } from './clock';

type ScopeName = AuthScope extends `AuthScope.${infer Name}` ? Name : never;
type Answer<Rep, R extends string> = Rep | Refusal<R | CommonReason>;

/** What a call's function gets besides the request. */
export interface Caller {
  /** The caller's account. Reading it throws a refusal if the caller is not logged in. */
  readonly account: Account;
  readonly claims?: TokenClaims;
  /** The header `Accept-Language`. */
  readonly language?: string;
  readonly world: Backend['world'];
  readonly backend: Backend;
}

interface Route {
  readonly call: Call<object, object>;
  readonly scopes: readonly string[];
  readonly answer: (request: object, caller: Caller) => Answer<object, string> | Promise<Answer<object, string>>;
}

const routes: Route[] = [];

/** Registers a call's handler, for callers whose token has one of the scopes; NONE allows everybody. */
export function on<Req extends object, Rep extends object, N extends string, R extends string>(
  call: Call<Req, Rep, N, R>,
  scopes: readonly ScopeName[],
  answer: (request: Req, caller: Caller) => Answer<Rep, R> | Promise<Answer<Rep, R>>,
): void {
  routes.push({ call, scopes, answer } as unknown as Route);
}

/** `return refuse('INVALID_PASSWORD')` responds with `success: false`; the reason is type-checked against the call. */
export function refuse<const R extends string>(reason: R, extra?: ReplyExtras['extra'], explanation?: string): Refusal<R> {
  return new Refusal(reason, extra, explanation);
}

/** Extends `Error`, so that helpers shared by several calls can throw it. */
export class Refusal<R extends string> extends Error {
  constructor(
    readonly reason: R,
    readonly extra?: ReplyExtras['extra'],
    /** A message for the user. */
    readonly explanation?: string,
  ) {
    super(reason);
  }
}

/** The HTTP status of a refusal; 200 if it is not listed. */
export const statusOf: Readonly<Record<string, number>> = {
  AUTH_MISSING_HEADER: 401,
  AUTH_INVALID_HEADER: 401,
  AUTH_INVALID_JWT: 401,
  AUTH_INSUFFICIENT_SCOPE: 403,
  FORBIDDEN: 403,
  BAD_REQUEST: 400,
  NOT_FOUND: 404,
};

/** Adds a route to the server for every registered call. */
export function answerCalls(app: FastifyInstance, backend: Backend, check: RequestCheck): void {
  for (const route of routes) {
    app.post(route.call.url, async ({ headers, body, params }, reply) => {
      const token = readToken(headers.authorization, backend);
      const claims = token instanceof Refusal ? undefined : token;
      const received: ReceivedCall = { path: route.call.url, time: clock.now(), accountId: claims?.accountId, body };
      const failure = backend.receive(received);
      const carryOut = async () => {
        const answer = await answerOrRefuse(route, token, { headers, body, params }, backend, check);
        received.isDone = !(answer instanceof Refusal);
        return answer;
      };
      const done = failure?.isCarriedOut ? await carryOut() : undefined;
      await wait(failure?.delay);
      if (failure?.isSilent) return reply.hijack();
      if (failure?.isEmpty) return { success: true };
      if (failure?.status) return reply.code(failure.status).send();

      const answer = failure?.reason ? refuse(failure.reason) : (done ?? (await carryOut()));
      const extras: ReplyExtras = {
        reasonEnum: route.call.reasonEnum.enumName,
        atime: clock.now(),
        channel: claims && backend.channels.take(claims),
      };
      if (!(answer instanceof Refusal)) {
        const { channel: own }: ReplyExtras = answer;
        return { success: true, ...extras, ...answer, channel: extras.channel && [...extras.channel, ...(own ?? [])] };
      }
      const { reason, extra, explanation: message } = answer;
      return reply.code(statusOf[reason] ?? 200).send({ success: false, reason, extra, message, ...extras });
    });
  }
  app.post('*', ({ url }, reply) => {
    console.warn(`No area of the sample backend answers ${url}`);
    return reply.code(404).send({ success: false, reason: 'NOT_FOUND' });
  });
}

/** Parameters in the call's URL are merged into its request. */
async function answerOrRefuse(
  { call, scopes, answer }: Route,
  token: TokenClaims | Refusal<string>,
  { headers, body, params }: Pick<FastifyRequest, 'headers' | 'body' | 'params'>,
  backend: Backend,
  check: RequestCheck,
) {
  try {
    const isOpen = scopes.includes('NONE');
    if (token instanceof Refusal && !isOpen) return token;
    const claims = token instanceof Refusal ? undefined : token;
    if (!isOpen && !claims?.scope.some((scope) => scopes.includes(scope))) return refuse('AUTH_INSUFFICIENT_SCOPE');
    if (typeof body !== 'object' || !body) return refuse('BAD_REQUEST');
    const request = Object.assign(body, params);
    const field = check(call.url, request);
    if (field) return refuse('BAD_REQUEST', { field });
    // An edit link can be passed on, so it stands for its account only in the calls that are meant for it.
    const isStranger = claims?.sub === 'edit' && !scopes.includes('ORG_EDIT');
    const shown = isStranger ? { ...claims, accountId: undefined, profileId: undefined } : claims;
    return await answer(request, callerWith(shown, backend, headers['accept-language']));
  } catch (error) {
    if (error instanceof Refusal) return error;
    throw error;
  }
}

export function callerWith(claims: TokenClaims | undefined, backend: Backend, language?: string): Caller {
  return {
    claims,
    language,
    backend,
    world: backend.world,
    get account() {
      const account = backend.world.account.get(claims?.accountId ?? '');
      if (!account) throw refuse('AUTH_INSUFFICIENT_SCOPE');
      return account;
    },
  };
}

/**
 * The claims of a request's session token, or why it is rejected, also if its account is deleted, disabled or not verified yet, or if the
 * link by which a visitor came was deleted or all such links were switched off.
 */
export function readToken(authorization: string | undefined, { tokens, world }: Backend): TokenClaims | Refusal<CommonReason> {
  if (!authorization) return refuse('AUTH_MISSING_HEADER');
  const [, token] = /^Bearer (\S+)$/.exec(authorization) ?? [];
  if (!token) return refuse('AUTH_INVALID_HEADER');
  const claims = tokens.read(token);
  if (!claims) return refuse('AUTH_INVALID_JWT');
  const account = world.account.get(claims.accountId ?? '');
  const mayVisit = world.anonConfig.has(claims.configId ?? '') && world.event.get(claims.orgId ?? '')?.isAnonymousAccessEnabled;
  const isVoid =
    (claims.configId && !mayVisit) || claims.scope.includes('PREAUTH') || (claims.accountId && (!account || account.isDisabled));
  return isVoid ? refuse('AUTH_INSUFFICIENT_SCOPE') : claims;
}
