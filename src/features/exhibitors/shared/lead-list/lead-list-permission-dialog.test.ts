import { TestBed } from '@angular/core/testing';
import { OrgVendorId } from '@core/ids/org-ids';
import { LoginService } from '@core/session/login.service';
import { OrganizationService } from '@repositories/organization/organization.service';
import { VendorService } from '@repositories/vendor/vendor.service';
import { GenericDialogService } from '@ui-kit/dialogs/generic-dialog.service';
import { of } from 'rxjs';
import { LeadListPermissionDialogService } from './lead-list-permission-dialog.service';

const orgVendorId = OrgVendorId.make('expo', 'quay');
const openTemplate = vi.fn();

function setUp({ isLoggedIn = true, answer = true as boolean | '', vendor = {}, organization = {} } = {}) {
  const shown = { orgVendorId, quota: { leadList: { gallery: true, portfolio: false } }, ...vendor };
  const org = { vendorRating: { leadList: { gallery: false, portfolio: false } }, ...organization };
  openTemplate.mockReset().mockReturnValue(of(answer));
  TestBed.configureTestingModule({
    providers: [
      { provide: GenericDialogService, useValue: { openTemplate } },
      { provide: LoginService, useValue: { isLoggedIn: () => isLoggedIn } },
      { provide: OrganizationService, useValue: { organizationModel: () => of(undefined, org) } },
      { provide: VendorService, useValue: { vendorModel: () => of(undefined, shown) } },
    ],
  });
  const service = TestBed.inject(LeadListPermissionDialogService);
  return { service, photo: service.optInRequest(shown as Parameters<typeof service.optInRequest>[0]).photo };
}

const byEvent = { vendorRating: { leadList: { gallery: true, portfolio: true } } };
const withoutLeads = { quota: { leadList: { gallery: false, portfolio: false } } };

it.each<[string, Parameters<typeof setUp>[0], boolean]>([
  ['asks a participant', {}, true],
  ['does not ask again', { vendor: { isInLeadList: true } }, false],
  ['does not ask where the exhibitor collects no leads, also if others do', { vendor: withoutLeads, organization: byEvent }, false],
  ['does not ask the exhibitor’s own admins', { vendor: { iAmAdmin: true } }, false],
  ['does not ask organisers', { organization: { iAmAdmin: true, ...byEvent } }, false],
  ['does not ask visitors, who have no e-mail address', { isLoggedIn: false }, false],
])('before a photo opens, %s', async (_, given, isAsked) => {
  await setUp(given).photo();
  expect(openTemplate).toHaveBeenCalledTimes(isAsked ? 1 : 0);
});

it('keeps closed what the user does not agree to, and asks for documents by themselves', async () => {
  for (const answer of [false, ''] as const) {
    TestBed.resetTestingModule();
    const { photo, service } = setUp({ answer });
    await expect(photo()).rejects.toThrow();
    await service.maybeOpenPortfolioDialog(orgVendorId);
    expect(openTemplate).toHaveBeenCalledOnce();
  }
});
