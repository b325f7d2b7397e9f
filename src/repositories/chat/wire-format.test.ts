import { of } from 'rxjs';
import { blurb, get, wireFormat } from '../wire-format.testing';
import { BlurbType } from './blurb-type';
import { BlurbService } from './blurb.service';
import { ChatEmailService } from './chat-email.service';
import { ChatSendService } from './chat-send.service';
import { ChatService } from './chat.service';

const wire = wireFormat([
  ['/api/v1/chat/list', () => get(ChatService).chats(true), { cursor: null, since: null, limit: 100 }],
  [
    '/api/v1/chat/blurbs',
    () => get(BlurbService).blurbs(blurb.chatId, BlurbType.IMAGE),
    { chatId: 'LECTURE-expo-talk', cursor: null, blurbType: 'IMAGE', limit: 20 },
  ],
  [
    '/api/v1/chat/blurb/add',
    () => of(get(ChatSendService).sendText(blurb.chatId, 'Hi')),
    {
      chatId: 'LECTURE-expo-talk',
      blurb: { blurbType: 'TEXT', preview: 'Hi', fulltext: null },
      progressId: expect.stringMatching(/^\w{16,}$/),
    },
  ],
  ['/api/v1/chat/blurb/delete', () => get(BlurbService).remove(blurb), { chatId: 'LECTURE-expo-talk', blurbId: '7' }],
  [
    '/api/v1/chat/blurb/email',
    () => get(ChatEmailService).read(blurb, 'a1'),
    { chatId: 'LECTURE-expo-talk', blurbId: '7', contentRef: 'a1' },
  ],
  ['/api/v1/chat/email', () => get(ChatService).inboxEmail(blurb.chatId), { chatId: 'LECTURE-expo-talk' }],
]);

it('names the files of messages by the ids that they have got for good', () => {
  wire.reply = () => ({
    success: true,
    tempFileId: 't1',
    filename: 'uploads/t1',
    fileType: 'BINARY',
    file: { fileId: 'f1', fileType: 'BINARY' },
  });
  get(ChatSendService).sendFiles(blurb.chatId, '', [{ caption: 'Hall 1', filename: 'plan.pdf', blob: new Blob(), isOriginal: true }]);
  const file = { blurbType: 'FILE', caption: 'Hall 1', fileId: 'f1' };
  expect(wire.sent.slice(2, 4)).toEqual([
    ['/api/v1/file/add', { tempFileType: 'GENERIC', tempFileId: 't1', name: 'plan.pdf', isOriginal: true }],
    ['/api/v1/chat/blurb/add-files', { chatId: 'LECTURE-expo-talk', blurbs: [file], progressId: expect.any(String) }],
  ]);
});
