/*
 * Turns an organiser's actions on a person into requests, and keeps a live view of that person.
 * The view joins the stored profile, event and contact with the changes still on their way. A
 * change enters that shared list, then a queue, and leaves the list when its request has settled;
 * copying a link and deleting bypass the queue. The params must hold a person before an event is
 * handled, since the id is taken from them at that moment.
 */
import { inject, Injectable } from '@angular/core';
import { OrgAccountId, type OrgProfileId } from '@core/ids/org-ids';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { refusalWords } from '@core/requests/refusal';
import { LoginService } from '@core/session/login.service';
import { ViewState } from '@core/view-model/view-state';
import { WidgetParams } from '@core/view-model/widget-params';
import { OrgContactService } from '@repositories/contact/org-contact.service';
import { formLinkApi, type FormLinkType } from '@repositories/org-profile/form-link.api';
import type { AdminChanges } from '@repositories/org-profile/org-profile.api';
import { type OrgProfileModel, OrgProfileService } from '@repositories/org-profile/org-profile.service';
import { OrganizationService } from '@repositories/organization/organization.service';
import { ClipboardService } from '@ui-kit/clipboard/clipboard.service';
import { ErrorNotificationService } from '@ui-kit/error-notification/error-notification.service';
import {
  combineLatest,
  concatMap,
  distinctUntilChanged,
  filter,
  firstValueFrom,
  map,
  type Observable,
  of,
  shareReplay,
  Subject,
  switchMap,
} from 'rxjs';
import { makeProfileAdminView, type ProfileAdminView } from './profile-admin-view';
import { ProfileDeleteDialogService } from './profile-delete-dialog.service';

export type ProfileAdminEvent =
  | { readonly type: 'CHANGE'; readonly changes: AdminChanges }
  | { readonly type: 'COPY_LINK'; readonly linkType: FormLinkType }
  | { readonly type: 'DELETE' };

const notSaved = $localize`:@@profile_admin_lib.not_saved:The change was not saved. Please try again later.`;
const noLink = $localize`:@@profile_admin_lib.no_link:There is no such link for this person.`;
const noExhibitor = $localize`:@@profile_admin_lib.no_exhibitor:This person does not manage an exhibitor, so there is nothing to edit with this link.`;

/**
 * Carries its own id, because the params may name another person by the time the queue gets to it.
 */
interface Change {
  readonly orgProfileId: OrgProfileId;
  readonly changes: AdminChanges;
}

/** What organisers do with a person: each change is sent at once. */
@Injectable()
export class ProfileAdminViewModel {
  private readonly profiles = inject(OrgProfileService);
  private readonly organizations = inject(OrganizationService);
  private readonly contacts = inject(OrgContactService);
  private readonly http = inject(HttpApiCallService);
  private readonly clipboard = inject(ClipboardService);
  private readonly deletion = inject(ProfileDeleteDialogService);
  private readonly errors = inject(ErrorNotificationService);
  private readonly isPlatformAdmin = inject(LoginService).isAdmin();

  private readonly queue = new Subject<Change>();
  /** The changes without an answer. They show at once, and are gone again when one is refused. */
  private readonly state = new ViewState<{ readonly unanswered: readonly Change[] }>({ unanswered: [] });

  readonly params = new WidgetParams<{ readonly orgProfileId: OrgProfileId }>();
  /**
   * `switchMap` drops the streams of the former person as soon as another id arrives.
   */
  readonly view: Observable<ProfileAdminView> = this.params.select('orgProfileId').pipe(switchMap((id) => this.viewOf(id)));

  constructor() {
    // One after the other, so that the last one holds. They go on when the user leaves the profile.
    this.queue.pipe(concatMap((change) => this.save(change))).subscribe();
  }

  handle(event: ProfileAdminEvent): void {
    const { orgProfileId } = this.params.value;
    switch (event.type) {
      case 'CHANGE': {
        const change = { orgProfileId, changes: event.changes };
        // Listed before it is queued, so the change is already in the state when an idle queue
        // starts the request.
        this.state.update({ unanswered: [...this.state.value.unanswered, change] });
        return this.queue.next(change);
      }
      case 'COPY_LINK':
        return this.copyLink(event.linkType, orgProfileId);
      case 'DELETE':
        return void this.deletion.ask(orgProfileId);
    }
  }

  /**
   * Sends one change and takes it off the list, whether it was accepted or refused. After a
   * refusal the view thus falls back to the stored value. The returned promise is what `concatMap`
   * waits for before it starts the next change.
   */
  private async save(change: Change): Promise<void> {
    const { orgProfileId, changes } = change;
    await this.errors.follow(this.profiles.adminUpdate(orgProfileId, changes), ({ message }) => message ?? notSaved);
    // Compared by identity, so of two equal changes just the answered one goes. The list is read
    // afresh after the wait, as further changes may have joined it meanwhile.
    this.state.update({ unanswered: this.state.value.unanswered.filter((it) => it !== change) });
  }

  private copyLink(linkType: FormLinkType, { orgId, profileId }: OrgProfileId): void {
    const missing = linkType === 'SPEAKER' ? noLink : noExhibitor;
    // One reply feeds two readers, the error message and the clipboard. `shareReplay(1)` keeps
    // them on a single request and hands the answer to a reader that subscribes late.
    const reply = this.http.post(formLinkApi.read, { linkType, orgId, profileId }).pipe(shareReplay(1));
    void this.errors.follow(reply, (refusal) => (refusal.reason === 'ReadFormLinkReason.NOT_FOUND' ? missing : refusalWords(refusal)));
    // Passes a promise on at once, before the answer is there. A refusal resolves to undefined, so
    // there is no text to copy.
    void this.clipboard.copyFetched(firstValueFrom(reply).then((it) => (it.success ? it.link : undefined)));
  }

  /**
   * Profiles that are missing or not normal are filtered out, so there is no view until a normal
   * one arrives.
   */
  private viewOf(orgProfileId: OrgProfileId): Observable<ProfileAdminView> {
    const profile = this.profiles.orgProfileModel(orgProfileId, true).pipe(filter((it): it is OrgProfileModel => !!it?.isNormal()));
    // Emits once all four sources have given a value, then again whenever one of them does.
    // Without an account, `of(undefined)` stands in for the contact; if nothing came there, the
    // view would never appear. `distinctUntilChanged` keeps a profile update with the same account
    // from subscribing to the contact again.
    return combineLatest({
      profile,
      organization: this.organizations.organizationModel(orgProfileId.orgId, true),
      contact: profile.pipe(
        map(({ accountId, isPhony }) => (isPhony ? undefined : accountId)),
        distinctUntilChanged(),
        switchMap((accountId) =>
          accountId ? this.contacts.orgContactModel(OrgAccountId.make(orgProfileId.orgId, accountId), true) : of(undefined),
        ),
      ),
      unanswered: this.state.select('unanswered'),
    }).pipe(
      map(({ unanswered, ...input }) => {
        // The list may still hold changes to a person shown earlier. Those are on their way too,
        // but must not alter this view.
        const own = unanswered.filter((it) => it.orgProfileId === orgProfileId);
        // Oldest first, so the latest wins for each field: `{ isVip: true }` followed by `{ isVip:
        // false, isLocal: true }` gives false and true. With nothing waiting, the result is `{}`.
        const changes: AdminChanges = Object.assign({}, ...own.map((it) => it.changes));
        return makeProfileAdminView({ ...input, changes, isPlatformAdmin: this.isPlatformAdmin });
      }),
    );
  }
}
