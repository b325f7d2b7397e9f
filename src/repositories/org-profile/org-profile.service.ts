import { inject, Injectable, Injector, runInInjectionContext } from '@angular/core';
import { OrgProfileId } from '@core/ids/org-ids';
import { MessageType } from '@core/messages/message-type.api';
import { completeOrLatest } from '@core/requests/complete-or-latest';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { OnlineFacade } from '@core/requests/online.facade';
import { AccountJwt } from '@core/session/jwt';
import { LoginService } from '@core/session/login.service';
import { entityService, type ModelOf } from '@core/store/entity-service';
import { followMutation } from '@core/store/mutation';
import { filingLetter, searchText } from '@core/values/search-text';
import { map, type Observable, of, tap } from 'rxjs';
import { Course, isOnSite } from '../organization/course';
import type { ProfileConstraint } from '../organization/onboard-form';
import type { JoinOrgAuthJson } from '../organization/organization.api';
import { profileProjection, profileSource, readProfile } from './org-profile-model';
import { type AdminChanges, type JoinDetails, orgProfileApi, type OrgProfileJson } from './org-profile.api';
import { jobLine, personSortKey, readPerson } from './person';

function projection(json: OrgProfileJson, orgProfileId: OrgProfileId) {
  const [person, listed] = [readPerson(json, orgProfileId.profileId), profileProjection(json, orgProfileId.orgId)];
  const { firstName, lastName, fullName } = person;
  const { jobTitle, companyName, isLocalWhenHybrid } = listed;
  return {
    ...person,
    ...listed,
    orgProfileId,
    secondLine: jobLine(jobTitle, companyName),
    /** The letter under which lists file the person. */
    label: filingLetter(lastName || firstName),
    sortProperty: personSortKey(firstName, lastName, person.profileId),
    searchStr: searchText(`${fullName} ${companyName} ${jobTitle}`),
    /** Whether the person attends on site, given the event's `Course`. */
    isLocal: (course: Course) => isOnSite(course, isLocalWhenHybrid),
  };
}

function editableProfile(json: OrgProfileJson, orgId: string) {
  return { ...projection(json, OrgProfileId.make(orgId, json.profileId)), ...readProfile(json, orgId), ...profileSource(json, orgId) };
}

/** The people of events: participants, speakers, staff. */
@Injectable({ providedIn: 'root' })
export class OrgProfileService extends entityService({
  name: 'orgProfile',
  id: OrgProfileId,
  api: { ...orgProfileApi, created: orgProfileApi.listSpeakers },
  empty: { profileId: '', mtime: 0, tickets: [], isPublished: false },
  projection,
  model: (json, { orgId }) => (json.tickets ? readProfile(json, orgId) : undefined),
  source: (json, { orgId }) => (json.isPublished === undefined ? undefined : profileSource(json, orgId)),
  pageSize: 100,
  isCached: true,
  reloadOn: [
    MessageType.PROFILE_CHANGE,
    ({ orgId, profileId }: { orgId: string; profileId: string }) => [OrgProfileId.make(orgId, profileId)],
  ],
}) {
  private readonly login = inject(LoginService);
  private readonly http = inject(HttpApiCallService);
  private readonly injector = inject(Injector);
  private readonly online = inject(OnlineFacade);

  /** The user's profile in the event; undefined without a login. */
  ownProfileModel(orgId: string, load: boolean): Observable<OrgProfileModel | undefined> {
    const id = this.ownId(orgId);
    return id ? this.orgProfileModel(id, load) : of(undefined);
  }

  /** The user's profile as a participant of the event; false if the user is not one, undefined while that is not known. */
  ownProfileModelIf(orgId: string, load: boolean): Observable<OrgProfileModel | false | undefined> {
    if (!(this.login.jwt instanceof AccountJwt)) return of(false as const);
    return this.ownProfileModel(orgId, load).pipe(
      map((profile) => (profile?.isSpecialNetwork() ? undefined : profile && profile.isNormal() && profile)),
    );
  }

  /** The same for who waits for the answer, but not long. Undefined means that nobody knows yet: each caller decides what then holds. */
  ownProfileSoon(orgId: string): Promise<OrgProfileModel | false | undefined> {
    return completeOrLatest(this.ownProfileModelIf(orgId, true), (it) => it !== undefined);
  }

  /** The initial values of the form to join an event, also before the login. Emits once. */
  prefill(orgId: string, auth: JoinOrgAuthJson) {
    const call = this.login.isLoggedIn() ? orgProfileApi.prefill : orgProfileApi.prefillLink;
    return this.http.post(call, { orgId, auth }).pipe(
      map((reply) => {
        if (!reply.success) return reply;
        if (reply.orgId !== orgId) return { success: false as const };
        const { category, course, isExisting } = reply.constraint;
        const constraint: ProfileConstraint = { category: category || undefined, course: Course.fromOptionalJson(course), isExisting };
        const orgProfile = runInInjectionContext(this.injector, () => editableProfile(reply.profile, orgId));
        return { success: true as const, orgProfile, constraint, speakers: reply.speakers, vendors: reply.vendors };
      }),
    );
  }

  /** Makes the user a participant, with the invitation, ticket or code that lets them in. Emits once. */
  join(orgId: string, auth: JoinOrgAuthJson, details: JoinDetails = {}) {
    return this.http.post(orgProfileApi.join, { orgId, auth, ...details }, `participation ${orgId}`).pipe(
      tap((reply) => {
        if (!reply.success) return;
        this.online.backendIsBack(new Date()); // what the event has refused until now is read again
        this.put(orgId, [reply.profile], reply);
      }),
    );
  }

  leave(orgId: string) {
    return followMutation(this.http.post(orgProfileApi.leave, { orgId }, `participation ${orgId}`), () => {
      const id = this.ownId(orgId);
      if (id) this.reload([id]);
    });
  }

  /** Gives the user's rating of a speaker, from 0 to 1. */
  rateSpeaker(id: OrgProfileId, score: number) {
    return this.updateBy(orgProfileApi.rate, id, { score }, { rating: { own: { score } } });
  }

  /** What organisers change of participants; `update` is for speakers. */
  adminUpdate(id: OrgProfileId, changes: AdminChanges) {
    return this.updateBy(orgProfileApi.adminUpdate, id, changes);
  }

  adminRemove(id: OrgProfileId) {
    return this.updateBy(orgProfileApi.adminRemove, id, {}, 'GONE');
  }

  private ownId(orgId: string): OrgProfileId | undefined {
    const profileId = this.login.jwt && this.login.profileId();
    return profileId ? OrgProfileId.make(orgId, profileId) : undefined;
  }
}

export type OrgProfileProjection = ModelOf<OrgProfileService, 'projection'>;
export type OrgProfileModel = ModelOf<OrgProfileService>;
export type OrgProfileSource = ModelOf<OrgProfileService, 'source'>;
/** The initial values of the form to join an event. */
export type PrefilledProfile = ReturnType<typeof editableProfile>;
