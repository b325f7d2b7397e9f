import { inject, Injectable } from '@angular/core';
import { OrgVendorId } from '@core/ids/org-ids';
import { MessageType } from '@core/messages/message-type.api';
import { entityService, ModelOf } from '@core/store/entity-service';
import { OrgAccessAuthorizationService } from '../org-access/org-access-authorization.service';
import { vendorFields, vendorProjection, vendorSource } from './vendor-model';
import { LectureFormPermissions, vendorApi } from './vendor.api';

/** The exhibitors and sponsors of events. */
@Injectable({ providedIn: 'root' })
export class VendorService extends entityService({
  name: 'vendor',
  id: OrgVendorId,
  api: vendorApi,
  empty: { vendorId: '', mtime: 0, quota: {}, nameSource: {} },
  projection: (json, orgVendorId) => ({ ...vendorProjection(json, orgVendorId.orgId), orgVendorId }),
  model: (json, { orgId }) => (json.quota ? vendorFields(json, orgId) : undefined),
  source: (json, { orgId }) => (json.nameSource ? vendorSource(json, orgId) : undefined),
  sort: (a, b) => a.name.localeCompare(b.name),
  request: () => {
    const access = inject(OrgAccessAuthorizationService);
    return (orgId) => ({ auth: access.getAuth(orgId) });
  },
  pageSize: 100,
  isCached: true,
  reloadOn: [MessageType.VENDOR_CHANGE, ({ orgId, vendorId }: { orgId: string; vendorId: string }) => [OrgVendorId.make(orgId, vendorId)]],
}) {
  /** The score is between 0 and 1. */
  setRating(id: OrgVendorId, score: number) {
    return this.updateBy(vendorApi.rate, id, { rating: Math.round(100 * score) });
  }

  /** Whether the exhibitor may get in touch with the user after the event. */
  leadList(id: OrgVendorId, isInLeadList: boolean) {
    return this.updateBy(vendorApi.rate, id, { isInLeadList });
  }

  /** Invites people to edit the exhibitor's page, by their e-mail addresses. */
  sendEditFormEmail(id: OrgVendorId, recipients: readonly string[]) {
    return this.updateBy(vendorApi.sendEditForm, id, { recipients });
  }

  /** Invites people to name the exhibitor's speakers. */
  sendSpeakerFormEmail(id: OrgVendorId, recipients: readonly string[]) {
    return this.updateBy(vendorApi.sendSpeakerForm, id, { recipients });
  }

  /** Invites the exhibitor to edit its sessions. */
  sendLectureFormEmail(id: OrgVendorId, permissions: LectureFormPermissions) {
    return this.updateBy(vendorApi.sendLectureForm, id, permissions);
  }
}

export type VendorProjection = ModelOf<VendorService, 'projection'>;
export type VendorModel = ModelOf<VendorService>;
export type VendorSource = ModelOf<VendorService, 'source'>;
