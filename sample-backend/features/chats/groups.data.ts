import type { GroupJson } from '../../../src/repositories/group/group.api';
import type { FormerTexts } from '../accounts/blocks';

export interface Group extends GroupJson {
  readonly id: string;
  /** Account ids, with those of the admins. */
  readonly members: readonly string[];
  /** The accounts of those who were members before. The chat still names them. */
  readonly former?: readonly string[];
  readonly formerTexts?: FormerTexts<Group>;
  /** By the account that has added them: people who had blocked it. They are not in the group, and only that account sees them there. */
  readonly unreached?: Readonly<Record<string, readonly string[]>>;
  /** The id that its creator's app has made up for it. */
  readonly progressId?: string;
}

const group = (groupId: string, name: string, description: string, admins: readonly string[], others: readonly string[]): Group => ({
  id: groupId,
  groupId,
  mtime: 0,
  name,
  description,
  photo: null,
  admins,
  members: [...admins, ...others],
  organizations: ['expo'],
});

export const groups: readonly Group[] = [
  group(
    'nightTable',
    'Night logistics table',
    'For everybody who moves goods while the town sleeps. We meet at lunch.',
    ['person4'],
    ['anna', 'ben', 'sam', 'person1', 'person10', 'person33'],
  ),
  group(
    'elmsund',
    'Elmsund delegation',
    'Who is where at the Expo, and who has the keys to the van.',
    ['anna'],
    ['person2', 'person10', 'person45'],
  ),
  group('weserbote', 'Weserbote auf der Messe', 'Schichten, Räder und Schlüssel.', ['ben'], ['person20', 'person37']),
];

/** The members as somebody sees them. */
export function shownMembers({ members, unreached }: Pick<Group, 'members' | 'unreached'>, reader: string): readonly string[] {
  return [...new Set([...members, ...(unreached?.[reader] ?? [])])];
}

/** Whether a member of a group knows somebody from it. */
export function isGroupFellow(groups: Iterable<Group>, member: string, accountId: string): boolean {
  return [...groups].some(({ members, former = [] }) => members.includes(member) && [...members, ...former].includes(accountId));
}
