/*
 * Decides whether a user has to agree to being contacted before a gallery or portfolio opens, and
 * asks if so. The public methods lead to `maybeAsk`, which checks the login, the event and the
 * exhibitor, and then opens the dialog through `ask`. A promise that resolves means "go ahead",
 * whether the user agreed or did not have to be asked, so callers must wait for it before they
 * open anything.
 */
import { inject, Injectable } from '@angular/core';
import type { OrgVendorId } from '@core/ids/org-ids';
import { LoginService } from '@core/session/login.service';
import { OrganizationService } from '@repositories/organization/organization.service';
import { type VendorModel, VendorService } from '@repositories/vendor/vendor.service';
import { GenericDialogService } from '@ui-kit/dialogs/generic-dialog.service';
import type { Guard } from '@ui-kit/media/guard';
import { combineLatest, filter, firstValueFrom, map } from 'rxjs';

/**
 * Some exhibitors want to get in touch with those who open their photos, videos or documents. Asks the user for consent, once for each
 * exhibitor. The methods reject when the user does not agree.
 */
@Injectable({ providedIn: 'root' })
export class LeadListPermissionDialogService {
  private readonly dialogs = inject(GenericDialogService);
  private readonly login = inject(LoginService);
  private readonly organizations = inject(OrganizationService);
  private readonly vendors = inject(VendorService);

  /** What the galleries on the page of an exhibitor ask before they open something. */
  optInRequest({ orgVendorId, quota }: Pick<VendorModel, 'orgVendorId' | 'quota'>): { readonly photo: Guard; readonly video: Guard } {
    // Photos and videos share one guard. Without the gallery quota it returns at once and loads
    // nothing.
    const guard = quota.leadList.gallery ? () => this.maybeOpenGalleryDialog(orgVendorId) : () => undefined;
    return { photo: guard, video: guard };
  }

  maybeOpenGalleryDialog(orgVendorId: OrgVendorId): Promise<void> {
    return this.maybeAsk(orgVendorId, 'gallery');
  }

  maybeOpenPortfolioDialog(orgVendorId: OrgVendorId): Promise<void> {
    return this.maybeAsk(orgVendorId, 'portfolio');
  }

  private async maybeAsk(orgVendorId: OrgVendorId, place: 'gallery' | 'portfolio'): Promise<void> {
    if (!this.login.isLoggedIn()) return; // visitors have no e-mail address to share
    // Waits for the first moment at which both the event and the exhibitor are there, then stops
    // listening; later changes do not reopen the question.
    const isAsked = await firstValueFrom(
      combineLatest([this.organizations.organizationModel(orgVendorId.orgId, true), this.vendors.vendorModel(orgVendorId, true)]).pipe(
        filter(([organization, vendor]) => !!organization && !!vendor),
        map(([organization, vendor]) => {
          // Either the event or the exhibitor can want this, separately for galleries and
          // portfolios. Administrators of either are not asked, nor is a user who is already in
          // the lead list.
          const isWanted = organization!.vendorRating.leadList[place] || vendor!.quota.leadList[place];
          const isOwn = organization!.iAmAdmin || vendor!.iAmAdmin;
          return isWanted && !isOwn && !vendor!.isInLeadList;
        }),
      ),
    );
    // The dialog opens only if needed. A refusal becomes an error, which keeps the caller from
    // going on.
    if (isAsked && !(await this.ask(orgVendorId))) throw new Error('no permission to get in touch');
  }

  private async ask(orgVendorId: OrgVendorId): Promise<boolean> {
    const answer = this.dialogs.openTemplate(
      {
        title: $localize`:@@vendor_detail_lib.permission_dialog.title:Permission to contact you?`,
        text: $localize`:@@vendor_detail_lib.permission_dialog.text:The exhibitor would like to contact you for further information. By clicking "OK" you agree to share your email address.`,
        cancelButton: { label: $localize`:@@common_lib.dialog_actions.cancel:Cancel`, action: false },
        submitButton: {
          label: $localize`:@@common_lib.dialog_actions.ok:OK`,
          action: true,
          // Belongs to the OK button, so the user is entered in the lead list from the dialog and
          // `maybeAsk` learns only the answer.
          run: () => this.vendors.leadList(orgVendorId, true),
        },
      },
      { isModal: false, autoFocus: '[type=submit]' },
    );
    // Only an explicit true is consent; Cancel gives false, and any other result counts as a
    // refusal too.
    return (await firstValueFrom(answer)) === true;
  }
}
