/*
 * Answers HTTP requests that are not registered calls. The token is read and the request reported
 * to the backend, whose returned failure can delay, silence or replace the answer. Otherwise the
 * given function runs, and a refusal it throws becomes a JSON error; files take the same path
 * through a wrapper.
 */
import type { FastifyReply } from 'fastify';
import { setTimeout as wait } from 'node:timers/promises';
import type { Backend } from './backend';
import { clock } from './clock';
import { type Caller, callerWith, readToken, Refusal, statusOf } from './protocol';

export interface SentFile {
  readonly name: string;
  readonly type: string;
  readonly content: string | Uint8Array;
}

interface Request {
  /** As tests name it, without ids and secrets. */
  readonly path: string;
  readonly authorization?: string;
  readonly body?: unknown;
}

/** Answers a request that is not a call with what `answer` returns, or refuses it as calls are refused. */
export async function answerRequest(
  reply: FastifyReply,
  backend: Backend,
  { path, authorization, body }: Request,
  answer: (caller: Caller) => unknown,
): Promise<FastifyReply> {
  const token = readToken(authorization, backend);
  // A missing or rejected token does not end the request here: `answer` runs without claims, and
  // reading `caller.account` then throws the refusal.
  const claims = token instanceof Refusal ? undefined : token;
  const failure = backend.receive({ path, time: clock.now(), accountId: claims?.accountId, body });
  await wait(failure?.delay);
  if (failure?.isSilent) return reply.hijack();
  if (failure?.status) return reply.code(failure.status).send();
  try {
    return reply.send(await answer(callerWith(claims, backend)));
  } catch (error) {
    if (!(error instanceof Refusal)) throw error;
    // A reason without a listed status gives 400 here, where calls give 200.
    return reply.code(statusOf[error.reason] ?? 400).send({ success: false, reason: error.reason, message: error.explanation });
  }
}

/** Like `answerRequest`, with a file. */
export function sendFile(
  reply: FastifyReply,
  backend: Backend,
  request: Request,
  make: (caller: Caller) => SentFile | Promise<SentFile>,
): Promise<FastifyReply> {
  return answerRequest(reply, backend, request, async (caller) => {
    const { name, type, content } = await make(caller);
    // Set after `make` has finished, so a refusal goes out without the file's headers.
    reply.header('cache-control', 'no-store').header('content-disposition', `inline; filename="${name}"`).type(type);
    return content;
  });
}
