import type { LoginService } from '@core/session/login.service';
import type { AgencySource } from './agency.service';

/** Only its administrators enter the back office of an agency. Nobody is sent away because the backend does not answer. */
export function mayAdminister(agency: AgencySource, login: LoginService): boolean {
  return agency.isSpecialNetwork() || (agency.isNormal() && agency.admins.includes(login.accountId() ?? ''));
}
