/*
 * Turns a stored message into what readers get: a short preview for the latest message of a chat,
 * or the message itself with its text cut and marked up. Both work on the message alone and change
 * nothing.
 */
import type { BlurbJson, BlurbPreviewJson } from '../../../src/repositories/chat/chat.api';
import { messageFontSize, messageMarkup } from '../../../src/repositories/chat/message-markup';
import type { Message } from './chats.data';

/** How much of a long text lists bring. */
const PREVIEW_LENGTH = 600;
const LATEST_LENGTH = 120;

/** A message as the latest of its chat. */
export function previewOf({ blurbType, accountId, time, eventType, linkId, isPoll, ...own }: Message): BlurbPreviewJson {
  const { text, caption, subject, added, removed, userId } = own;
  // Added members win over removed ones, and an empty list counts as none. Adding a1 and a2 gives
  // "add,a1,a2".
  const members = added?.length ? ['add', ...added] : removed?.length ? ['remove', ...removed] : undefined;
  const preview = members?.join(',') ?? userId ?? subject ?? caption ?? text ?? '';
  // Only written text is cut to 120 characters; a cut through a list of ids would break the last
  // one.
  const isText = !members && !userId;
  return {
    blurbType: blurbType as BlurbJson['blurbType'],
    accountId,
    time,
    preview: isText ? preview.slice(0, LATEST_LENGTH) : preview,
    ...(eventType && { eventType, linkId, isPoll }),
  };
}

const notInLists = ['url', 'domain', 'title', 'description', 'subject', 'isReply', 'hasAttachments'];
const notInListsOfFiles = ['filename', 'fileType', 'mimeType', 'size'];

/** A message as its readers get it; lists bring less of it. */
export function showMessage(message: Message, isInList: boolean): BlurbJson {
  const { text, fileId: _, progressId: __, hiddenFrom: ___, isDeleted: ____, ...fields } = message;
  const left = isInList ? [...notInLists, ...notInListsOfFiles] : [];
  const shown = Object.fromEntries(Object.entries(fields).filter(([key]) => !left.includes(key))) as unknown as BlurbJson;
  if (text === undefined) return shown;
  // With 601 characters, the preview has 600 and fulltext has all; with 600, the preview is
  // complete and fulltext is null.
  const isLong = text.length > PREVIEW_LENGTH;
  return {
    ...shown,
    preview: isLong ? text.slice(0, PREVIEW_LENGTH) : text,
    fulltext: isLong ? text : null,
    markup: messageMarkup(text),
    fontSize: messageFontSize(text),
  };
}
