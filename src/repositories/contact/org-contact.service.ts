import { Injectable } from '@angular/core';
import { OrgAccountId } from '@core/ids/org-ids';
import { entityService } from '@core/store/entity-service';
import { readContact } from './read-contact';
import { orgContactApi } from './contact.api';

/** The accounts of an event's people as its organisers see them: with e-mail addresses, even of people who are not their contacts. */
@Injectable({ providedIn: 'root' })
export class OrgContactService extends entityService({
  name: 'orgContact',
  id: OrgAccountId,
  api: orgContactApi,
  empty: { accountId: '' },
  model: readContact,
  request: () => (orgId) => ({ auth: { orgId } }),
}) {}
