import type { Person } from './people.data';

/** How well two people fit, from 0 to 100. Only those fit of whom one offers what the other seeks. */
export function matchScore(own: Person, other: Person): number {
  if (own.profileId === other.profileId) return 0;
  const [found, given] = [share(own.seeking, other.keywords), share(other.seeking, own.keywords)];
  if (!found && !given) return 0;
  const inCommon = [own.topics?.[0] === other.topics?.[0], own.country === other.country, own.category !== other.category];
  return Math.round(30 + 35 * found + 20 * given + 4 * inCommon.filter(Boolean).length);
}

/** How much of what one person seeks the other offers, from 0 to 1. */
function share(sought: Person['seeking'], offered: Person['keywords']): number {
  return sought?.length ? sought.filter((it) => offered?.includes(it)).length / sought.length : 0;
}
