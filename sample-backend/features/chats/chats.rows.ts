import { ChatId } from '../../../src/core/ids/chat-id';
import { ago, at, chat, ChatRow } from './chat-row';

export const chatRows: readonly ChatRow[] = [
  chat(ChatId.fromPairId('anna', 'ben'), [
    at(-1, '17:40', [
      ['ben', 'Good talk by Samuel. I had no idea that a brake cable costs them more than the batteries.'],
      ['anna', 'I wrote down his number for the winter months. Our people will not believe it.'],
    ]),
    ago(45, [
      ['ben', 'Are you in the hall already?'],
      ['anna', 'Just through the gate. The queue for coffee is longer than the one for badges.'],
      ['ben', 'Then bring two, I am at the Quayline booth.'],
    ]),
  ]),
  chat(ChatId.fromPairId('anna', 'person2'), [
    ago(20, [
      ['person2', 'I liked your question about shared depots. We have two empty ones near the ring road, and nobody to run them.'],
      ['anna', 'That is exactly what we are looking for. Shall we take half an hour tomorrow?'],
      ['person2', 'Tomorrow at nine works. I will bring the route maps.'],
    ]),
  ]),
  chat(ChatId.fromGroupId('nightTable'), [ago(60, [['person4', 'Who joins for lunch in the canteen? I have a table for eight.']])]),
];
