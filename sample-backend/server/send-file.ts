import type { FastifyReply } from 'fastify';
import { setTimeout as wait } from 'node:timers/promises';
import type { Backend } from './backend';
import { clock } from './clock';
import { Caller, callerWith, readToken, Refusal, statusOf } from './protocol';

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

/** Answers a request with a file, or refuses it as calls are refused. */
export async function sendFile(
  reply: FastifyReply,
  backend: Backend,
  { path, authorization, body }: Request,
  make: (caller: Caller) => SentFile | Promise<SentFile>,
): Promise<FastifyReply> {
  const token = readToken(authorization, backend);
  const claims = token instanceof Refusal ? undefined : token;
  const failure = backend.receive({ path, time: clock.now(), accountId: claims?.accountId, body });
  await wait(failure?.delay);
  if (failure?.status) return reply.code(failure.status).send();
  try {
    const { name, type, content } = await make(callerWith(claims, backend));
    return reply.header('cache-control', 'no-store').header('content-disposition', `inline; filename="${name}"`).type(type).send(content);
  } catch (error) {
    if (!(error instanceof Refusal)) throw error;
    return reply.code(statusOf[error.reason] ?? 400).send({ success: false, reason: error.reason });
  }
}
