import type { TokenClaims } from '../../../src/core/session/claims.api';
import type { Backend } from '../../server/backend';
import { clock } from '../../server/clock';

const LONGEST = 20;

/** Adds a login to the history that its account reads. */
export function rememberLogin({ world }: Backend, { accountId = '', sessionId }: TokenClaims): void {
  const account = world.account.get(accountId)!;
  const history = [...(account.history ?? []), { sessionId, date: clock.now() }].slice(-LONGEST);
  world.account.set(accountId, { ...account, history });
}
