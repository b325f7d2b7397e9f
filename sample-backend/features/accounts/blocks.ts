import { only } from '../../records/present';
import type { Caller } from '../../server/protocol';
import type { World } from '../../world';
import { profileIdOf } from '../../records/event-access';
import type { PhoneCall } from '../calls/calls.data';

/** What a blocked person writes, or invites to, does not reach the owner of the block. */
export interface Block {
  readonly id: string;
  readonly ownerId: string;
  /** An account, or the profile of somebody. */
  readonly blocked: string;
  readonly isProfile: boolean;
}

/** The accounts that want to hear nothing from this one. It does not learn that. */
export function blockersOf({ block }: Pick<World, 'block'>, accountId: string): readonly string[] {
  return [...block.values()].flatMap(({ ownerId, blocked, isProfile }) =>
    blocked === (isProfile ? profileIdOf(accountId) : accountId) ? ownerId : [],
  );
}

/** Whether somebody hears of a call: not if they have blocked who has started it, unless they have joined it all the same. */
export function hearsOf(world: Pick<World, 'block'>, accountId: string, { creatorId, members }: PhoneCall): boolean {
  return accountId in members || !blockersOf(world, creatorId).includes(accountId);
}

/** What people still read who have blocked the author of the present texts, by their account ids. */
export type FormerTexts<R> = Readonly<Record<string, Partial<R>>>;
interface Rewritten<R> {
  readonly formerTexts?: FormerTexts<R>;
}

/** A change of texts or pictures by the caller. Those who have blocked the caller go on seeing what was there before. */
export function textsBy<R extends Rewritten<R>>({ account, world }: Caller, record: R, texts: Partial<R>): Partial<R> {
  const { formerTexts = {} } = record;
  const blockers = blockersOf(world, account.id);
  const before = Object.fromEntries(Object.keys(texts).map((field) => [field, Reflect.get(record, field)]));
  const formerFor = (reader: string) => {
    const former = formerTexts[reader] ?? {};
    return blockers.includes(reader) ? { ...before, ...former } : only(former, (field) => !(field in texts));
  };
  const readers = [...new Set([...blockers, ...Object.keys(formerTexts)])];
  return { ...texts, formerTexts: Object.fromEntries(readers.map((reader) => [reader, formerFor(reader)])) };
}

/** The record with the texts that reach this account. */
export function asRead<R extends Rewritten<R>>(reader: string, record: R): R {
  return { ...record, ...record.formerTexts?.[reader] };
}

/** What a message tells of a record. Each reader gets the texts that had reached them by then. */
export function quoted<R extends Rewritten<R>, Q extends object>(record: R, quote: (record: R) => Q): Q & Rewritten<Q> {
  const readers = Object.keys(record.formerTexts ?? {});
  return { ...quote(record), formerTexts: Object.fromEntries(readers.map((reader) => [reader, quote(asRead(reader, record))])) };
}
