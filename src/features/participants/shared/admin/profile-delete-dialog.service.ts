/*
 * Asks for confirmation with a text that spells out the consequences, removes the person if the
 * user agrees, and announces the removal to whoever listens. The text draws on profiles, sessions,
 * meetings, the event and its exhibitors, which are read side by side where they do not depend on
 * each other. One text can cover several people, while asking deals with one person at a time.
 */
import { inject, Injectable } from '@angular/core';
import { ConfigService } from '@core/config/config.service';
import type { OrgProfileId } from '@core/ids/org-ids';
import { numberText } from '@core/locale/number-text';
import { completeOrLatest } from '@core/requests/complete-or-latest';
import { refusalWords } from '@core/requests/refusal';
import { LoginService } from '@core/session/login.service';
import { EventLectureService } from '@repositories/lecture/lecture.service';
import { orgProfileApi } from '@repositories/org-profile/org-profile.api';
import { OrgProfileService } from '@repositories/org-profile/org-profile.service';
import { OrganizationService, type OrganizationModel } from '@repositories/organization/organization.service';
import { MeetingsAheadService } from '@repositories/spot/meetings-ahead.service';
import { VendorGridService } from '@repositories/vendor/vendor-grid.service';
import { DeletionService } from '@ui-kit/dialogs/deletion.service';
import { firstValueFrom, type Observable, Subject } from 'rxjs';

/**
 * Serves both as the page size and as the limit up to which exhibitors are named.
 */
const MOST_EXHIBITORS = 500;

/** Asks whether a person is to be deleted from the event, and does it. */
@Injectable({ providedIn: 'root' })
export class ProfileDeleteDialogService {
  private readonly deletion = inject(DeletionService);
  private readonly lectures = inject(EventLectureService);
  private readonly profiles = inject(OrgProfileService);
  private readonly events = inject(OrganizationService);
  private readonly meetings = inject(MeetingsAheadService);
  private readonly exhibitors = inject(VendorGridService);
  private readonly ownProfileId = inject(LoginService).profileId();
  private readonly supportEmail = inject(ConfigService).supportEmail;
  private readonly deletions = new Subject<OrgProfileId>();
  /** Each person that the user deletes here. */
  readonly deleted: Observable<OrgProfileId> = this.deletions;

  /** Whether the person is deleted now. `note` is added to the question. */
  async ask(orgProfileId: OrgProfileId, note = ''): Promise<boolean> {
    const profile = await firstValueFrom(this.profiles.orgProfileProjection(orgProfileId, false));
    const name = profile?.isNormal() ? profile.fullName : '';
    const title = name
      ? $localize`:@@profile_admin_lib.delete.title:Delete ${name}:name: from this event?`
      : $localize`:@@profile_admin_lib.delete.title_without_name:Delete this person from this event?`;
    // The text goes in as a promise that is not awaited here, and `run` as a function, so putting
    // the question together removes nobody. A FORBIDDEN refusal gets words of its own when the
    // person is the user; for anybody else the general words apply.
    const isDeleted = await this.deletion.ask({
      title,
      text: this.lossOf([orgProfileId], note),
      run: () => this.profiles.adminRemove(orgProfileId),
      refused: (refusal) =>
        refusal.reason === orgProfileApi.adminRemove.reasonEnum.FORBIDDEN && orgProfileId.profileId === this.ownProfileId
          ? $localize`:@@settings_lib.networks.organiser.text:You can leave an event that you organise once others organise it in your place.`
          : refusalWords(refusal),
    });
    // Subscribers hear of the deletion before the caller of `ask` gets its answer. A question that
    // ends without a deletion emits nothing.
    if (isDeleted) this.deletions.next(orgProfileId);
    return isDeleted;
  }

  /** What is lost with people of one event, what stays, and how they could come back. What the app cannot count is said without a number. */
  async lossOf(people: readonly OrgProfileId[], note = ''): Promise<string> {
    // The event is taken from the first person, so the list must hold people of a single event and
    // at least one of them. An empty list throws here.
    const { orgId } = people[0]!;
    const profiles = await firstValueFrom(this.profiles.orgProfileProjectionArray(people, false));
    // People without an account add nothing, and the set counts a repeated account once.
    // Organisers and exhibitors are matched by these account ids, but session speakers by profile
    // id.
    const accounts = new Set(profiles.flatMap((it) => it?.accountId ?? []));
    // Kept as a promise because two of the reads below share it: the event itself, and the
    // exhibitors, whose query needs the event's id and locale.
    const eventRead = completeOrLatest(this.events.organizationSource(orgId, true), (it) => !!it?.isNormal());
    const [sessions, meetings, event, exhibitors] = await Promise.all([
      firstValueFrom(this.lectures.list(orgId, false)),
      this.meetings.ofPeople(people),
      eventRead,
      eventRead.then((it) => (it?.isNormal() && accounts.size ? this.managedBy(accounts, it) : [])),
    ]);
    const organisers = event?.admins.filter((it) => accounts.has(it)).length;
    const leaving = new Set(people.map(({ profileId }) => profileId));
    // Counts sessions, not speakers. With ann and bob leaving, sessions with the speakers {ann,
    // bob}, {ann} and {cy} give 2. The number is used only if the list of sessions is complete.
    const count = sessions.array.filter(({ speakerSet }) => [...speakerSet].some((it) => leaving.has(it))).length;
    // An entry is either a sentence or a falsy value. With no session to lose, `count && …` yields
    // 0, which the filter at the end drops, so no sentence reports a count of zero.
    const losses = [
      $localize`:@@profile_admin_lib.delete.places:They lose their place in the event, in its sessions and in its groups. This cannot be undone.`,
      sessions.status !== 'COMPLETE'
        ? $localize`:@@profile_admin_lib.delete.sessions_unknown:Sessions in which they speak go on without them.`
        : count && $localize`:@@profile_admin_lib.delete.sessions:Sessions that lose a speaker: ${numberText(count)}:count:.`,
      organisers &&
        $localize`:@@profile_admin_lib.delete.organisers:Organisers who can no longer open the event’s console: ${numberText(organisers)}:count:.`,
    ];
    // For exhibitors, undefined and an empty list differ: the first leads to a sentence without
    // names, the second to none at all. For meetings, zero and an unknown number share the
    // sentence that gives no number.
    const rest = [
      !exhibitors
        ? $localize`:@@profile_admin_lib.delete.exhibitors_unknown:Whoever manages an exhibitor still does.`
        : exhibitors.length &&
          $localize`:@@profile_admin_lib.delete.exhibitors:Exhibitors that they still manage: ${exhibitors.join(', ')}:names:. To end that, remove them there from the “Admins”, in the console.`,
      meetings
        ? $localize`:@@profile_admin_lib.delete.meetings:Personal chats stay, and so do meetings that lie ahead: ${numberText(meetings)}:count:.`
        : $localize`:@@profile_admin_lib.delete.chats:Personal chats and meetings stay.`,
      event?.isNormal() &&
        event.conferenceCode &&
        $localize`:@@profile_admin_lib.delete.join_code:With the event’s join code, they can come back. To prevent that, change it in the console, under “Access”.`,
      $localize`:@@profile_admin_lib.delete.tickets:If they have a ticket, it still lets them in, and keeps their name, email address and company. To have it deleted, write to ${this.supportEmail}:email:.`,
      note,
    ];
    // Drops the falsy entries, joins the sentences of each group with spaces, and sets a blank
    // line between what is lost and the rest.
    return [losses, rest].map((sentences) => sentences.filter(Boolean).join(' ')).join('\n\n');
  }

  /** The names of the exhibitors of which these accounts are admins. Undefined if that cannot be read. */
  private async managedBy(accounts: ReadonlySet<string>, event: OrganizationModel): Promise<readonly string[] | undefined> {
    // An exhibitor without admins could not match any account below, so such rows are not asked
    // for.
    const filters = [{ field: 'adminCount', operator: 'gt', value: 0 } as const];
    const state = { skip: 0, take: MOST_EXHIBITORS, sort: [], filter: { logic: 'and', filters } } as const;
    const page = await completeOrLatest(this.exhibitors.grid(event.orgId, state, event.primaryLocale), () => true);
    // With a total of 501, one row would be outside the page and the names might be incomplete, so
    // the result is undefined. A total of exactly 500 still fits.
    if (!page || page.total > MOST_EXHIBITORS) return undefined;
    // An exhibitor is listed once, even if several of the accounts are among its admins.
    return page.rows.filter(({ admins }) => admins.some((it) => accounts.has(it))).map(({ name }) => name);
  }
}
