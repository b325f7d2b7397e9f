import { setTimeout as wait } from 'node:timers/promises';
import { ChatId } from '../../../src/core/ids/chat-id';
import { SECOND } from '../../../src/core/time/time-units';
import { announcementApi } from '../../../src/repositories/announcement/announcement.api';
import { newId, recordIn, recordsIn } from '../../records/entities';
import { clock } from '../../server/clock';
import { type Caller, on, refuse } from '../../server/protocol';
import { heldChat } from '../chats/chat-access';
import { report, saveReadState } from '../chats/sending';
import { readStateOf, showListed } from '../chats/show-chat';
import { checkOrganiser } from '../../records/event-access';

/** The participants get it in so many parts, with a pause before each. */
const PARTS = 3;
const PAUSE = SECOND;

/** Everybody gets the message in their chat with the organiser who has sent it. */
on(announcementApi.add, ['LOGIN'], ({ orgId, preview: text }, caller) => {
  checkOrganiser(caller, orgId);
  if (!text.trim()) return refuse('BAD_REQUEST');
  const { account, world } = caller;
  const participants = recordsIn(world.person, orgId).flatMap((it) => (it.isParticipant && it.accountId) || []);
  const id = newId();
  world.announcement.set(id, { id, orgId, blurbId: id, mtime: clock.now(), numSent: 0, isComplete: false });
  void deliver(
    caller,
    id,
    text,
    participants.filter((it) => it !== account.id),
  );
  return { blurbId: id };
});

on(announcementApi.progress, ['LOGIN'], ({ orgId, blurbId }, caller) => {
  checkOrganiser(caller, orgId);
  const { mtime, numSent, isComplete } = recordIn(caller.world.announcement, orgId, blurbId);
  return { progress: { orgId, blurbId, mtime, numSent, isComplete } };
});

async function deliver(caller: Caller, id: string, text: string, readers: readonly string[]): Promise<void> {
  const { account, backend, world } = caller;
  for (let part = 1; part <= PARTS; part++) {
    await wait(PAUSE, undefined, { ref: false });
    if (backend.world !== world) return; // it was reset
    const held = world.announcement.get(id)!;
    const numSent = Math.ceil((readers.length * part) / PARTS);
    for (const reader of readers.slice(held.numSent, numSent)) {
      const chatId = ChatId.fromPairId(account.id, reader).toString();
      const sortTimeThen = placeOf(caller, chatId).current;
      report(backend, chatId, account.id, { blurbType: 'TEXT', text });
      // In the sender's inbox, the chat stays where it was until somebody writes again.
      saveReadState(caller, chatId, { sortTimeIf: placeOf(caller, chatId).own, sortTimeThen });
    }
    world.announcement.set(id, { ...held, numSent, mtime: clock.now(), isComplete: part === PARTS });
  }
}

/** The time by which a chat sorts by itself, and the one by which it does in the caller's inbox. */
function placeOf({ account, world }: Caller, chatId: string): { readonly own: number; readonly current: number } {
  const chat = heldChat(world, chatId);
  const own = chat ? showListed(world, account.id, chat).sortTime : 0;
  const { sortTimeIf, sortTimeThen } = readStateOf(world, account.id, chatId);
  return { own, current: sortTimeIf === own ? (sortTimeThen ?? own) : own };
}
