import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { OrgVendorId } from '@core/ids/org-ids';
import { MessageType } from '@core/messages/message-type.api';
import type { Reply } from '@core/requests/call';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { LoginService } from '@core/session/login.service';
import { entityService, type ModelOf } from '@core/store/entity-service';
import { followMutation } from '@core/store/mutation';
import { OrgAccessAuthorizationService } from '../org-access/org-access-authorization.service';
import { readVendor, vendorProjection, vendorSource } from './vendor-model';
import { type LectureFormPermissions, vendorApi, type VendorCreation, type VendorJson, type VendorUpdate } from './vendor.api';

const pageSize = 100;

/** The exhibitors and sponsors of events. */
@Injectable({ providedIn: 'root' })
export class VendorService extends entityService({
  name: 'vendor',
  id: OrgVendorId,
  // `create` and `update` are below.
  api: { ...vendorApi, create: undefined, update: undefined, created: vendorApi.adminList },
  empty: { vendorId: '', mtime: 0, quota: {}, nameSource: {} },
  projection: (json, orgVendorId) => ({ ...vendorProjection(json, orgVendorId.orgId), orgVendorId }),
  model: (json, { orgId }) => (json.quota ? readVendor(json, orgId) : undefined),
  source: (json, { orgId }) => (json.nameSource ? vendorSource(json, orgId) : undefined),
  sort: (a, b) => a.name.localeCompare(b.name),
  request: () => {
    const access = inject(OrgAccessAuthorizationService);
    return (orgId) => ({ auth: access.getAuth(orgId) });
  },
  pageSize,
  isCached: true,
  reloadOn: [MessageType.VENDOR_CHANGE, ({ orgId, vendorId }: { orgId: string; vendorId: string }) => [OrgVendorId.make(orgId, vendorId)]],
}) {
  private readonly http = inject(HttpApiCallService);
  private readonly login = inject(LoginService);

  /** Imports exhibitors and sponsors from a file, given as a data URL. Either all are imported, or none and the reply has an error text. */
  addCsv(orgId: string, data: string) {
    const reload = () => this.reloadList(orgId);
    return followMutation(this.http.post(vendorApi.addCsv, { orgId, data }), reload, reload);
  }

  create(creation: { readonly orgId: string } & VendorCreation, progressId?: string) {
    // Without a name for participants, they see that of the organisers.
    const name = Object.keys(creation.name ?? {}).length ? creation.name : creation.adminName;
    return this.createBy(vendorApi.create, creation, { names: { ...creation, name }, progressId });
  }

  /** Takes the changed fields only; `null` clears one. The exhibitor's own admins change it as such, also if they are organisers. */
  update(id: OrgVendorId, changes: VendorUpdate) {
    return this.updateAs(this.login.isLoggedIn() && !this.now(id)?.iAmAdmin, id, changes);
  }

  /** The same in the console, where everybody is an organiser. */
  updateAsOrganiser(id: OrgVendorId, changes: VendorUpdate) {
    return this.updateAs(true, id, changes);
  }

  private updateAs(isOrganiser: boolean, id: OrgVendorId, changes: VendorUpdate) {
    return this.updateBy(vendorApi.update, id, { ...changes, editAuthor: { accountId: this.login.accountId() ?? '', isOrganiser } });
  }

  /** The score is between 0 and 1. */
  setRating(id: OrgVendorId, score: number) {
    const rating = Math.round(100 * score);
    return this.updateBy(vendorApi.rate, id, { rating }, { rating: { own: { score: rating / 100 } } });
  }

  /** Whether the exhibitor may get in touch with the user after the event. */
  leadList(id: OrgVendorId, isInLeadList: boolean) {
    return this.updateBy(vendorApi.rate, id, { isInLeadList });
  }

  /** Invites people to edit the exhibitor's page, by their e-mail addresses. */
  sendEditFormEmail({ orgId, vendorId }: OrgVendorId, recipients: readonly string[]) {
    return this.sent(orgId, this.http.post(vendorApi.sendEditForm, { orgId, vendorId, recipients }));
  }

  /** Asks people who will speak for the exhibitor, by their e-mail addresses. */
  sendSpeakerFormEmail({ orgId, vendorId }: OrgVendorId, recipients: readonly string[]) {
    return this.sent(orgId, this.http.post(vendorApi.sendSpeakerForm, { orgId, vendorId, recipients }));
  }

  /** Invites the exhibitor to edit its sessions. */
  sendLectureFormEmail({ orgId, vendorId }: OrgVendorId, permissions: LectureFormPermissions) {
    return this.sent(orgId, this.http.post(vendorApi.sendLectureForm, { orgId, vendorId, ...permissions }));
  }

  /** The exhibitor's record does not tell which e-mails were sent, so nobody can look for one whose answer is lost. */
  private sent<R extends string>(orgId: string, answer: Observable<Reply<{ readonly vendor: VendorJson }, R>>) {
    return followMutation(answer, (reply) => this.put(orgId, [reply.vendor], reply)[0] as VendorModel);
  }
}

export type VendorProjection = ModelOf<VendorService, 'projection'>;
export type VendorModel = ModelOf<VendorService>;
export type VendorSource = ModelOf<VendorService, 'source'>;
