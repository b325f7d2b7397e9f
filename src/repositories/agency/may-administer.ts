import { completeOrLatest } from '@core/requests/complete-or-latest';
import type { LoginService } from '@core/session/login.service';
import { firstValueFrom } from 'rxjs';
import type { AgencyService, AgencySource } from './agency.service';

/** Only its administrators enter the back office of an agency. Nobody is sent away because the backend does not answer. */
export function mayAdminister(agency: AgencySource, login: LoginService): boolean {
  return agency.isSpecialNetwork() || (agency.isNormal() && agency.admins.includes(login.accountId() ?? ''));
}

/** The same for whoever stands at the door. A refusal from before is no answer: they may have become an administrator since. */
export async function mayEnterAgency(agencyId: string, agencies: AgencyService, login: LoginService): Promise<boolean> {
  const isLetIn = async () => {
    const agency = await completeOrLatest(agencies.agencySource(agencyId, true), (it) => !!it);
    return !agency || mayAdminister(agency, login);
  };
  if (await isLetIn()) return true;
  await firstValueFrom(agencies.readAnew(agencyId));
  return isLetIn();
}
