import type { TokenClaims } from '../../../src/core/session/claims.api';
import { DAY } from '../../../src/core/time/time-units';
import type { Backend } from '../../server/backend';
import { clock } from '../../server/clock';
import type { Account } from '../../world';

const LONGEST = 20;

/** The history of a sample account when the backend starts. */
export function earlierLogins(now: number): NonNullable<Account['history']> {
  return [8, 3, 1].map((days) => ({ sessionId: `earlier${days}`, date: now - days * 1.03 * DAY }));
}

/** Adds a login to the history that its account reads. */
export function rememberLogin({ world }: Backend, { accountId = '', sessionId }: TokenClaims): void {
  const account = world.account.get(accountId)!;
  const history = [...(account.history ?? []), { sessionId, date: clock.now() }].slice(-LONGEST);
  world.account.set(accountId, { ...account, history });
}
