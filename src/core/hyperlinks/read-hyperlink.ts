import { log } from '../log/logger';
import { decodeHyperlink, type Hyperlink } from './hyperlink.api';

/** The link, or nothing if the token cannot be read: for links without which the user can go on. */
export function readHyperlink(token: string): Hyperlink | undefined {
  try {
    return decodeHyperlink(token);
  } catch {
    log.error('ignoring invalid hyperlink');
    return undefined;
  }
}
