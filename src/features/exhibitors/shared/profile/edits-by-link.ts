import type { LoginService } from '@core/session/login.service';
import type { OrganizationModel } from '@repositories/organization/organization.service';
import type { VendorModel } from '@repositories/vendor/vendor.service';

/** Whether the user may edit an exhibitor by its edit link alone. Then most of it waits for the organiser. */
export function editsByLink(
  login: Pick<LoginService, 'isLoggedIn' | 'accountId'>,
  { admins }: Pick<VendorModel, 'admins'>,
  { iAmAdmin }: Pick<OrganizationModel, 'iAmAdmin'>,
): boolean {
  return !login.isLoggedIn() || !(iAmAdmin || admins.includes(login.accountId() ?? ''));
}
