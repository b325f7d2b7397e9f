import { inject, Injectable } from '@angular/core';
import { ChatId } from '@core/ids/chat-id';
import { type OrgAnonConfigId, OrgEventId, OrgProfileId } from '@core/ids/org-ids';
import { LazyLoadService } from '@core/lazy-load/lazy-load.service';
import { log } from '@core/log/logger';
import { LoginService } from '@core/session/login.service';
import { CurrentTimeFacade } from '@core/time/current-time.facade';
import { ReferenceDate } from '@core/time/reference-date';
import { UserAction } from '@core/view-model/user-action';
import { LazyPhoneCallService } from '@features/calls/shared/lazy-phone-call.service';
import { ParticipantCardInputService } from '@features/participants/shared/card/participant-card-input.service';
import { participantCard } from '@features/participants/shared/card/profile-card-view';
import type { MobileHeader } from '@navigation/mobile/show-mobile-header';
import { NextLectureService } from '@navigation/next-lecture/next-lecture.service';
import { injectScreen } from '@navigation/screens/inject-screen';
import { ProgramLibRouteService } from '@navigation/screens/program-lib-route.service';
import { speedDateScreens } from '@navigation/screens/speed-date-lib-route.service';
import { OrgAnonRegistrationService } from '@navigation/signin/org-anon-registration.service';
import { EventLectureService } from '@repositories/lecture/lecture.service';
import { OrgAccessPermissionsService } from '@repositories/org-access/org-access-permissions.service';
import { type OrgProfileModel, OrgProfileService } from '@repositories/org-profile/org-profile.service';
import { PhoneService } from '@repositories/phone/phone.service';
import { CallGuardService } from '@ui-kit/dialogs/call-guard.service';
import {
  catchError,
  combineLatest,
  defer,
  distinctUntilChanged,
  map,
  NEVER,
  type Observable,
  of,
  shareReplay,
  startWith,
  Subject,
  switchMap,
} from 'rxjs';
import { MatchServerService } from './match-server.service';
import { SpeedDateConnectService } from './speed-date-connect.service';
import { partnerAt, type PartnerView, type Progress, speedDateScreen, type SpeedDateScreen } from './speed-date-view';

export interface SpeedDateView {
  /** The session's name. */
  readonly title: string;
  readonly header: MobileHeader;
  readonly now: Date;
  readonly screen: SpeedDateScreen;
  readonly partner?: PartnerView;
  /** The message to the partner is on its way. */
  readonly isConnecting: boolean;
  /** For a visitor who can become a participant. */
  readonly registration?: OrgAnonConfigId;
  /** The user, as the others see them in the call. */
  readonly own?: Pick<OrgProfileModel, 'fullName' | 'photo' | 'isDefaultPhoto'>;
}

export type SpeedDateEvent =
  | { readonly type: 'CONNECT'; readonly partner: OrgProfileId }
  | { readonly type: 'REGISTER'; readonly orgAnonConfigId: OrgAnonConfigId }
  | { readonly type: 'RETRY' | 'OPEN_SESSION' | 'OPEN_PROGRAM' };

@Injectable()
export class SpeedDateViewModel {
  private readonly libraries = inject(LazyLoadService);
  private readonly server = inject(MatchServerService);
  private readonly lectures = inject(EventLectureService);
  private readonly profiles = inject(OrgProfileService);
  private readonly cards = inject(ParticipantCardInputService);
  private readonly connections = inject(SpeedDateConnectService);
  private readonly access = inject(OrgAccessPermissionsService);
  private readonly registration = inject(OrgAnonRegistrationService);
  private readonly program = inject(ProgramLibRouteService);
  private readonly time = inject(CurrentTimeFacade);
  private readonly calls = inject(LazyPhoneCallService);
  private readonly phones = inject(PhoneService);
  private readonly guard = inject(CallGuardService);

  private readonly screen = injectScreen(speedDateScreens.detail);
  private readonly orgEventId = OrgEventId.make(this.screen.params.orgId, this.screen.params.eventId);
  private readonly ownProfileId = inject(LoginService).profileId();
  /** The user tries again. */
  private readonly attempts = new Subject<void>();

  private readonly connecting = new UserAction();

  readonly isPhone = this.screen.isPhone;

  private readonly lecture = this.lectures.lectureModel(this.orgEventId, true);
  private readonly progress = combineLatest([
    this.lecture.pipe(
      map((lecture) => !!lecture?.isNormal()),
      distinctUntilChanged(),
    ),
    this.attempts.pipe(startWith(undefined)),
  ]).pipe(
    switchMap(([isKnown]) => (isKnown ? this.takePart() : of<Progress>('CONNECTING'))),
    shareReplay({ bufferSize: 1, refCount: true }),
  );
  private readonly partner = combineLatest([this.progress, this.time.date]).pipe(
    map(([progress, now]) => partnerAt(progress, this.ownProfileId, now)),
    distinctUntilChanged(),
    switchMap((profileId) => (profileId ? this.partnerView(OrgProfileId.make(this.orgEventId.orgId, profileId)) : of(undefined))),
  );

  readonly view: Observable<SpeedDateView> = combineLatest({
    lecture: this.lecture,
    progress: this.progress,
    partner: this.partner,
    connecting: this.connecting.state,
    access: of(this.orgEventId.orgId).pipe(this.access.permissions()),
    own: this.profiles.ownProfileModel(this.orgEventId.orgId, true),
    now: this.time.date,
  }).pipe(
    map(({ lecture, progress, partner, connecting, access, own, now }) => {
      const title = lecture?.name || $localize`:@@screens.speed_date:Speed date`;
      const header = { showGoBackButton: true, title, hidesTabBar: true };
      const screen = speedDateScreen(lecture, progress, new ReferenceDate(now));
      const registration = access?.isRegistrationEnabled ? access.orgAnonConfigId : undefined;
      return { title, header, now, screen, partner, isConnecting: connecting.inProgress, registration, own };
    }),
  );

  constructor() {
    inject(NextLectureService).ignore(this.orgEventId);
  }

  handle(event: SpeedDateEvent): void {
    switch (event.type) {
      case 'CONNECT':
        return this.connecting.run(() => this.connections.connect(event.partner));
      case 'REGISTER':
        return void this.registration.handleRegistrationOption(event.orgAnonConfigId);
      case 'RETRY':
        this.lectures.reload([this.orgEventId]);
        return this.attempts.next();
      case 'OPEN_SESSION':
        this.guard.release();
        return void this.program.gotoDetail(this.orgEventId);
      case 'OPEN_PROGRAM':
        return void this.program.gotoProgram(this.orgEventId.orgId);
    }
  }

  /** Nobody is paired with a user who has no video, or is in another call: one that begins later leads away from here. */
  private takePart(): Observable<Progress> {
    const profileId = this.ownProfileId;
    if (!profileId) return of('VISITOR');
    return defer(() => Promise.all([this.libraries.jitsi(), this.calls.stop()])).pipe(
      switchMap(() => this.phones.entered),
      switchMap((call) => {
        if (!call) return this.server.takePart(profileId, ChatId.fromOrgEventId(this.orgEventId));
        this.handle({ type: 'OPEN_SESSION' });
        return NEVER;
      }),
      catchError((error: unknown) => {
        log.error('cannot take part in a speed date:', error);
        return of<Progress>('NO_VIDEO');
      }),
      startWith<Progress>('CONNECTING'),
    );
  }

  private partnerView(orgProfileId: OrgProfileId): Observable<PartnerView> {
    return combineLatest([
      this.profiles.orgProfileModel(orgProfileId, true),
      this.cards.inputFor(orgProfileId),
      this.connections.isConnectionRequested(orgProfileId),
    ]).pipe(
      map(([profile, input, isConnected]) => ({
        orgProfileId,
        isConnected,
        card: profile?.isNormal() ? participantCard({ ...input, profile }) : undefined,
      })),
    );
  }
}
