import type { WhitelabelModel } from '@repositories/whitelabel/whitelabel-model';

/** For the button to an edition's own provider, if the edition has no text for it. */
export function providerLabel({ name }: Pick<WhitelabelModel, 'name'>): string {
  return $localize`:@@login-signin-lib.login:Login with ${name || 'mivora'}:name: or social network`;
}
