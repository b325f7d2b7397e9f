import { texts } from '../../world/words';
import { ago } from '../chats/chat-row';
import type { PostRow } from './posts.data';

export const postRows: Readonly<Record<string, PostRow>> = {
  post0: {
    written: 95,
    creator: 'olga',
    title: texts('Good morning, day two', 'Guten Morgen, Tag zwei'),
    text: texts('The doors are open.', 'Die Türen sind offen.'),
    photos: ['hall'],
    comments: [
      ago(70)`
        person7: Good morning!
      `,
    ],
    unread: { anna: 1 },
  },
};
