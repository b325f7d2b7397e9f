import { of } from 'rxjs';
import { blurb, get, wireFormat } from '../wire-format.testing';
import { UnreadModel } from './unread-model';
import { UnreadService } from './unread.service';

const unread = {
  chatId: 'GROUP-crew',
  count: -1,
  time: 1,
  isVisible: null,
  isSilent: true,
  sortTimeIf: 2,
  sortTimeThen: 3,
  isRepliedTo: true,
};

wireFormat([
  ['/api/v1/unread/list', () => get(UnreadService).list(), { cursor: null }],
  ['/api/v1/unread/read-multi', () => get(UnreadService).unread(blurb.chatId, true), { chatIdList: ['LECTURE-expo-talk'] }],
  [
    '/api/v1/unread/write',
    () => of(get(UnreadService).updateNewsCount(new UnreadModel(unread), 5)),
    { chatId: 'GROUP-crew', count: 5, isVisible: null, sortTimeIf: 2, sortTimeThen: 3 },
  ],
  ['/api/v1/unread/update', () => get(UnreadService).updateSilent(blurb.chatId, true), { chatId: 'LECTURE-expo-talk', isSilent: true }],
]);
