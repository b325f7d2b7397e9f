import { inject, Injectable } from '@angular/core';
import { OrgAnonConfigId } from '@core/ids/org-ids';
import { RegistrationOption } from '@core/session/claims.api';
import { AccountJwt, OrgAnonJwt } from '@core/session/jwt';
import { LoginService } from '@core/session/login.service';
import { CurrentTimeFacade } from '@core/time/current-time.facade';
import { AnonConfigService, type OrgAnonConfigModel } from '../anon-config/anon-config.service';
import { OrgProfileService } from '../org-profile/org-profile.service';
import { type OrganizationModel, OrganizationService } from '../organization/organization.service';
import { combineLatest, distinctUntilChanged, filter, map, type Observable, of, type OperatorFunction, switchMap } from 'rxjs';

/** Why somebody may not see an event. */
export type OrgAccessReason = 'BEFORE_OPENING' | 'DISABLED' | 'MEMBERSHIP_REQUIRED' | 'MISSING';

export interface OrgAccessPermissions {
  readonly orgId: string;
  readonly isVisible: boolean;
  /** Why access is denied. */
  readonly reason?: OrgAccessReason;
  /** A visitor without an account. */
  readonly isAnonymous: boolean;
  /** Such a visitor may get an account. */
  readonly isRegistrationEnabled: boolean;
  /** The configuration through which such a visitor entered this event. */
  readonly orgAnonConfigId?: OrgAnonConfigId;
}

/** What can give a participant early access. */
interface Pass {
  readonly tickets: readonly string[];
  readonly category?: string;
}
const noPass: Pass = { tickets: [] };

/** `UNKNOWN`: open, but it is not known yet whether the user takes part. */
type Access = OrgAccessReason | 'OPEN' | 'UNKNOWN';

/** What the user may see of an event. */
@Injectable({ providedIn: 'root' })
export class OrgAccessPermissionsService {
  private readonly organizations = inject(OrganizationService);
  private readonly profiles = inject(OrgProfileService);
  private readonly anonConfigs = inject(AnonConfigService);
  private readonly login = inject(LoginService);
  private readonly time = inject(CurrentTimeFacade);

  /**
   * Undefined without an event, and until the event can be read. Until it is known whether the user takes part in the event, it counts as
   * open; `isCertain` waits for that.
   */
  permissions(isCertain = false): OperatorFunction<string | undefined, OrgAccessPermissions | undefined> {
    return (orgIds) =>
      orgIds.pipe(
        distinctUntilChanged(),
        switchMap((orgId) => (orgId ? this.permissionsOf(orgId, isCertain) : of(undefined))),
      );
  }

  /** Emits undefined in place of what belongs to an event while that is closed to the user. */
  whileOpen<T>(orgId: string): OperatorFunction<T, T | undefined> {
    return (source) =>
      of(orgId).pipe(
        this.permissions(),
        map((permissions) => !permissions?.reason),
        distinctUntilChanged(),
        switchMap((isOpen) => (isOpen ? source : of(undefined))),
      );
  }

  /** The configuration through which an anonymous visitor entered the event; false for everybody else. */
  orgAnonConfigOrFalse(): OperatorFunction<string | undefined, OrgAnonConfigModel | false> {
    return switchMap((orgId) => {
      const id = this.wayIn(orgId);
      return id ? this.anonConfigs.orgAnonConfigModel(id, true).pipe(filter((config) => !!config)) : of(false as const);
    });
  }

  /** Whether a visitor may get an account. The organisers may have changed that since they came: until their answer is here, the login's counts. */
  canRegister(orgId: string): Observable<boolean> {
    const { jwt } = this.login;
    if (!(jwt instanceof OrgAnonJwt)) return of(false);
    const id = this.wayIn(orgId);
    return (id ? this.anonConfigs.orgAnonConfigModel(id, true) : of(undefined)).pipe(
      map((wayIn) => (wayIn?.isNormal() ? wayIn : jwt).registrationOption !== RegistrationOption.NONE),
      distinctUntilChanged(),
    );
  }

  /** When the event opens for the user; undefined if they do not take part in it. */
  opensAt(organization: OrganizationModel): Observable<Date | undefined> {
    return combineLatest([this.opening(organization), this.membership(organization)]).pipe(
      map(([date, access]) => (access === 'MEMBERSHIP_REQUIRED' ? undefined : date)),
    );
  }

  private permissionsOf(orgId: string, isCertain: boolean): Observable<OrgAccessPermissions | undefined> {
    const { jwt } = this.login;
    const isAnonymous = jwt instanceof OrgAnonJwt;
    const visitor = { isAnonymous, orgAnonConfigId: this.wayIn(orgId) };
    const access = this.organizations.organizationModel(orgId, true).pipe(
      switchMap((organization) => (organization ? this.accessTo(organization) : of(undefined))),
      filter((access) => !(isCertain && access === 'UNKNOWN')),
      map((access) => (access === 'UNKNOWN' ? 'OPEN' : access)),
      distinctUntilChanged(),
    );
    return combineLatest([access, this.canRegister(orgId)]).pipe(
      map(([access, isRegistrationEnabled]) => {
        if (!access) return undefined;
        const isVisible = access === 'OPEN';
        return { orgId, isVisible, reason: isVisible ? undefined : access, ...visitor, isRegistrationEnabled };
      }),
    );
  }

  private wayIn(orgId: string | undefined): OrgAnonConfigId | undefined {
    const { jwt } = this.login;
    return jwt instanceof OrgAnonJwt && jwt.orgId === orgId && jwt.configId ? OrgAnonConfigId.make(orgId, jwt.configId) : undefined;
  }

  private accessTo(organization: OrganizationModel): Observable<Access | undefined> {
    // The backend sends only public events to non-members.
    if (organization.isSpecialPermission()) return of('MEMBERSHIP_REQUIRED');
    if (organization.isSpecialExists()) return of('MISSING');
    if (!organization.isNormal()) return of(undefined);
    if (organization.iAmAdmin) return of('OPEN');
    if (organization.isDisabled) return of('DISABLED');

    const isPast = (date: Date) => date <= this.time.now;
    const membership = this.membership(organization);
    if (isPast(organization.openingDate.general)) return membership;
    return combineLatest([this.opening(organization), membership, this.time.referenceDate]).pipe(
      map(([date, access]) => (isPast(date) ? access : 'BEFORE_OPENING')),
    );
  }

  /** Whether the user takes part in an event that is open. The administrators of its agency do not by themselves. */
  private membership({ orgId }: OrganizationModel): Observable<Access> {
    if (!(this.login.jwt instanceof AccountJwt) || this.login.isAdmin()) return of('OPEN');
    return this.profiles.ownProfileModelIf(orgId, true).pipe(
      map((profile) => (profile === undefined ? 'UNKNOWN' : profile ? 'OPEN' : 'MEMBERSHIP_REQUIRED')),
      distinctUntilChanged(),
    );
  }

  private opening(organization: OrganizationModel): Observable<Date> {
    return this.pass(organization).pipe(map((pass) => organization.openingDate.earliest(pass, organization.timezone)));
  }

  private pass({ orgId, openingDate }: OrganizationModel): Observable<Pass> {
    const { jwt } = this.login;
    if (jwt instanceof OrgAnonJwt && jwt.orgId === orgId) return of(jwt);
    if (!(jwt instanceof AccountJwt && openingDate.early.length)) return of(noPass);
    return this.profiles.ownProfileModelIf(orgId, true).pipe(
      filter((profile) => profile !== undefined),
      map((profile) => profile || noPass),
    );
  }
}
