import { inject, Injectable } from '@angular/core';
// eslint-disable-next-line no-restricted-imports -- it opens none
import { MAT_DIALOG_DATA, MatDialog } from '@angular/material/dialog';
import { AgencyOrgId, OrgEventId, type OrgProductId, type OrgProfileId, type OrgVendorId } from '@core/ids/org-ids';

interface Ids {
  readonly agencyId?: string;
  readonly orgId?: string;
  readonly orgProfileId?: OrgProfileId;
  readonly orgEventId?: OrgEventId;
  readonly orgVendorId?: OrgVendorId;
  readonly orgProductId?: OrgProductId;
}

/** What the forms get as their data. */
type FormData = Ids & { readonly agencyOrgId?: AgencyOrgId; readonly eventId?: string };

/** The records whose forms were opened last, one of each kind, so that a command in the console need not be told their ids. */
@Injectable({ providedIn: 'root' })
export class OpenedRecords {
  private ids: Ids = {};

  constructor() {
    inject(MatDialog).afterOpened.subscribe(({ componentRef }) =>
      this.remember(componentRef?.injector.get<FormData | null>(MAT_DIALOG_DATA, null) ?? {}),
    );
  }

  get agencyId() {
    return this.stored('agencyId');
  }

  get orgId() {
    return this.stored('orgId');
  }

  get agencyOrgId() {
    return AgencyOrgId.make(this.agencyId, this.orgId);
  }

  get orgProfileId() {
    return this.stored('orgProfileId');
  }

  get orgEventId() {
    return this.stored('orgEventId');
  }

  get orgVendorId() {
    return this.stored('orgVendorId');
  }

  get orgProductId() {
    return this.stored('orgProductId');
  }

  private remember({ agencyId, agencyOrgId, orgId, eventId, orgProfileId, orgVendorId, orgProductId }: FormData): void {
    this.ids = {
      ...this.ids,
      ...(orgId && { orgId }),
      ...(agencyId && { agencyId, orgId: agencyOrgId?.orgId }), // none yet for a new event
      ...(orgId && eventId && { orgEventId: OrgEventId.make(orgId, eventId) }),
      ...(orgProfileId && { orgProfileId }),
      ...(orgVendorId && { orgVendorId }),
      ...(orgProductId && { orgProductId }),
    };
  }

  private stored<K extends keyof Ids>(name: K): NonNullable<Ids[K]> {
    const id = this.ids[name];
    if (!id) throw new Error(`no overlay ${name} stored`);
    return id;
  }
}
