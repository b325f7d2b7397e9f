/*
 * Answers a request to read one email of a chat with its subject, its attachments and signed
 * addresses to open it.
 */
import { chatApi } from '../../../src/repositories/chat/chat.api';
import { on, refuse } from '../../server/protocol';
import { signedFile } from '../../records/files';
import { findChat, findMessage } from './chat-access';
import { emailAddresses, filesOf } from './email-pages';

/** An email, and all that came with it, is for those who read the chat. */
on(chatApi.readEmail, ['LOGIN', 'ORG_ANON'], ({ chatId, blurbId, contentRef }, caller) => {
  const { backend, world } = caller;
  const message = findMessage(caller, findChat(caller, chatId), blurbId);
  if (message.blurbType !== 'EMAIL' || message.isDeleted) return refuse('NOT_FOUND');
  const files = filesOf(world, message);
  const asked = files.find(({ file }) => file.id === contentRef);
  // Without a contentRef no file is asked for, and the email itself is the answer.
  if (contentRef !== undefined && !asked) return refuse('NOT_FOUND');
  const attachments = files.map(({ file, isVisible }) => ({ filename: file.name, size: file.size, isVisible, contentRef: file.id }));
  // The later spread wins: with a contentRef, signedUrl leads to that file instead of the page,
  // while mobileUrl still leads to the whole email.
  return {
    ...emailAddresses(backend, chatId, blurbId),
    ...(asked && { signedUrl: signedFile(backend, asked.file).file.url }),
    email: { subject: message.subject ?? '', attachments },
  };
});
