import { log } from '@core/log/logger';

/** Asked before something opens. A rejection prevents it: whoever rejects also tells the user why. */
export type Guard = () => Promise<unknown> | void;

export async function isAllowed(guard?: Guard): Promise<boolean> {
  try {
    await guard?.();
    return true;
  } catch {
    log.debug('guard prevented open');
    return false;
  }
}
