/*
 * Turns a chat's email into an HTML page that opens by a signed address until it expires.
 * emailAddresses signs the chat, the message and the expiry; the route recomputes that signature
 * from the query, finds the message and hands it to pageOf. filesOf decides which attachments
 * belong inside the page and which are listed in its header, so that the page and the callers of
 * filesOf agree on it.
 */
import type { FastifyInstance, FastifyRequest } from 'fastify';
import { fileSize } from '../../../src/core/files/file-stats';
import { escape } from '../../server/html';
import type { Backend } from '../../server/backend';
import { clock } from '../../server/clock';
import { refuse } from '../../server/protocol';
import { answerRequest } from '../../server/send-file';
import type { World } from '../../world';
import { emailDocument, renderMarkdown } from '../emails/email-page';
import { asEmail } from '../emails/email-preview';
import { signedFile, type StoredFile } from '../../records/files';
import { heldChat } from './chat-access';
import type { Message } from './chats.data';

type Query = Readonly<Record<'chatId' | 'blurbId' | 'expires' | 'signature', string | undefined>>;
type Request = FastifyRequest<{ Params: { part: 'content' | 'whole' }; Querystring: Query }>;

interface EmailFile {
  readonly file: StoredFile;
  /** False for the pictures within the page. */
  readonly isVisible: boolean;
}

/**
 * An id without a stored file is dropped silently. A file is part of the page if the HTML names it
 * as cid: plus its id; a message without a page embeds nothing, so all its files are visible.
 */
export function filesOf({ file }: World, { attachments = [], page }: Message): readonly EmailFile[] {
  return attachments.flatMap((id) => {
    const found = file.get(id);
    return found ? { file: found, isVisible: !page?.includes(`cid:${id}`) } : [];
  });
}

/** The addresses of an email's page, alone and with its attachments. Everybody can open them until they expire. */
export function emailAddresses({ storage, tokens }: Backend, chatId: string, blurbId: string) {
  const expires = clock.now() + storage.lifetime;
  const signature = tokens.fileSignature(`${chatId} ${blurbId}`, expires);
  // Both addresses share one query, as the signature covers chat, message and expiry, while the
  // path alone tells the two parts apart.
  const query = new URLSearchParams({ chatId, blurbId, expires: `${expires}`, signature });
  return { signedUrl: `/storage/emails/content?${query}`, mobileUrl: `/storage/emails/whole?${query}` };
}

/** Serves the emails of chats as pages. */
export function serveReceivedEmails(app: FastifyInstance, backend: Backend): void {
  app.get('/storage/emails/:part(^content|whole$)', ({ params, query }: Request, reply) =>
    answerRequest(reply, backend, { path: '/storage/emails' }, ({ world }) => {
      const { chatId = '', blurbId = '', expires, signature } = query;
      // The signed text must match the one in emailAddresses down to the space between the ids, or
      // no address would open.
      const isSigned = signature === backend.tokens.fileSignature(`${chatId} ${blurbId}`, Number(expires));
      // Comes before the lookup, so that a wrong or expired address gets the same answer whether
      // or not the message exists.
      if (!isSigned || Number(expires) <= clock.now()) throw refuse('FORBIDDEN');
      const message = heldChat(world, chatId)?.messages.find((it) => it.blurbId === blurbId);
      if (!message || message.isDeleted) throw refuse('NOT_FOUND');
      asEmail(reply);
      return pageOf(backend, message, params.part === 'whole');
    }),
  );
}

function pageOf(backend: Backend, message: Message, isWhole: boolean): string {
  const { page, subject = '', text = '' } = message;
  const files = filesOf(backend.world, message);
  const addressOf = (file: StoredFile) => escape(signedFile(backend, file).file.url);
  // Only a missing page falls back to the text; an empty one stays empty.
  const content = files.reduce((html, { file }) => html.replaceAll(`cid:${file.id}`, addressOf(file)), page ?? renderMarkdown(text));
  const list = files
    .filter(({ isVisible }) => isVisible)
    .map(({ file }) => `<li><a href="${addressOf(file)}">${escape(file.name)}</a> (${fileSize(file.size, 'en')})</li>`);
  const head = `<header><h1>${escape(subject)}</h1>${list.length ? `<ul>${list.join('')}</ul>` : ''}</header>`;
  return emailDocument(subject, styles, `${isWhole ? head : ''}${content}`);
}

const styles = `
      body { padding: 16px; overflow-wrap: anywhere; }
      body:has([role=presentation]) { background: #eaf2f4; }
      header { margin-bottom: 16px; border-bottom: 1px solid #ccd5d4; }
      header h1 { margin: 0; font-size: 20px; }
      header ul { padding-left: 20px; }`;
