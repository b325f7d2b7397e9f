/*
 * Holds the events that the app works with, building on a generic entity service that is
 * configured with the API, the two model readers and a few rules. The lookup before joining puts
 * its event into the same store as other reads. The constructor watches the held events and
 * announces those whose languages have changed.
 */
import { inject, Injectable } from '@angular/core';
import { map, type Observable } from 'rxjs';
import { Locale } from '@core/locale/locale.api';
import { LocaleService } from '@core/locale/locale.service';
import { MessageType } from '@core/messages/message-type.api';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { LoginService } from '@core/session/login.service';
import { ChangedLanguagesService } from '@core/store/changed-languages.service';
import { plainId } from '@core/store/declaration';
import { entityService, type ModelOf } from '@core/store/entity-service';
import type { StatusArray } from '@core/store/status-array';
import { FilofaxService } from '../filofax/filofax.service';
import { ownModels } from '../filofax/own-models';
import { emptyOrganizationJson, readOrganization, readOrganizationSource } from './organization-model';
import { type JoinOrgAuthJson, organizationApi } from './organization.api';

/** The events that the user sees. */
@Injectable({ providedIn: 'root' })
export class OrganizationService extends entityService({
  name: 'organization',
  id: plainId,
  api: organizationApi,
  empty: emptyOrganizationJson,
  model: readOrganization,
  source: readOrganizationSource,
  // The outer function injects, so it needs an injection context; the inner one hands out the same
  // request object each time. Locale and account are therefore those of the moment when the outer
  // function ran. Without a jwt, accountId() is not called.
  request: () => {
    const login = inject(LoginService);
    const request = { locale: Locale.toJson(inject(LocaleService).locale), accountId: login.jwt && login.accountId() };
    return () => request;
  },
  // True only when organiser rights would be lost: the held event has iAmAdmin and the new one
  // does not.
  isLess: (now, held) => held.iAmAdmin && !now.iAmAdmin,
  isCached: true,
  reloadOn: [MessageType.ORG_CHANGE, ({ orgId }: { orgId: string }) => [orgId]],
}) {
  private readonly http = inject(HttpApiCallService);
  private readonly locales = inject(LocaleService);
  private readonly filofax = inject(FilofaxService);

  constructor() {
    super();
    const changed = inject(ChangedLanguagesService);
    const known = new Map<string, string>();
    this.held('').subscribe((events) => {
      for (const { orgId, locales } of events) {
        // Joined into a string, the lists compare by content rather than by identity. Order counts
        // too, so a new main language is a change even if the set stays the same.
        const [before, now] = [known.get(orgId), locales.join()];
        // Stored before the announcement, so that an emission set off by it already compares with
        // the new value.
        known.set(orgId, now);
        // An event seen for the first time has no earlier value, and an empty list joins to an
        // empty string; neither is announced.
        if (before && now && before !== now) changed.next(orgId);
      }
    });
  }

  /** The user's own events, without deleted or inaccessible ones. */
  allNormal(load: boolean): Observable<StatusArray<OrganizationModel>> {
    return ownModels(this.filofax.organizations, (ids) => this.organizationModelArray(ids, load));
  }

  updateConferenceCode(orgId: string, conferenceCode: string, personalCodeLength: number) {
    return this.updateBy(organizationApi.updateCode, orgId, { conferenceCode, personalCodeLength });
  }

  /** Reads the event that somebody is about to join. */
  authorized(auth: JoinOrgAuthJson) {
    return this.http.post(organizationApi.readAuth, { auth, locale: Locale.toJson(this.locales.locale) }).pipe(
      map((reply) => {
        // A failed reply passes through unchanged, with its reason, and nothing is stored.
        if (!reply.success) return reply;
        const { organization, checkReason = 'SUCCESS', speakers = [], vendors = [] } = reply;
        // A reply without an event stores an empty list, which leaves model undefined.
        const [model] = this.put('', organization ? [organization] : [], reply);
        return { success: true as const, auth, checkReason, organization: model, speakers, vendors };
      }),
    );
  }
}

export type OrganizationModel = ModelOf<OrganizationService>;
