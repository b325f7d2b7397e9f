import type { FastifyInstance } from 'fastify';

/** Lets an app read the fields of HTML forms as the body of a request. */
export function readFormFields(app: FastifyInstance): void {
  app.addContentTypeParser('application/x-www-form-urlencoded', { parseAs: 'string' }, async (_: unknown, text: string) =>
    Object.fromEntries(new URLSearchParams(text)),
  );
}
