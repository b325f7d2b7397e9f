import { inject, Injectable } from '@angular/core';
import { ConfigService } from '@core/config/config.service';
import type { OrgProfileId } from '@core/ids/org-ids';
import { numberText } from '@core/locale/number-text';
import { completeOrLatest } from '@core/requests/complete-or-latest';
import { EventLectureService } from '@repositories/lecture/lecture.service';
import { OrgProfileService } from '@repositories/org-profile/org-profile.service';
import { OrganizationService } from '@repositories/organization/organization.service';
import { MeetingsAheadService } from '@repositories/spot/meetings-ahead.service';
import { DeletionService } from '@ui-kit/dialogs/deletion.service';
import { firstValueFrom, type Observable, Subject } from 'rxjs';

/** Asks whether a person is to be deleted from the event, and does it. */
@Injectable({ providedIn: 'root' })
export class ProfileDeleteDialogService {
  private readonly deletion = inject(DeletionService);
  private readonly lectures = inject(EventLectureService);
  private readonly profiles = inject(OrgProfileService);
  private readonly events = inject(OrganizationService);
  private readonly meetings = inject(MeetingsAheadService);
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
    const isDeleted = await this.deletion.ask({
      title,
      text: `${await this.lossOf([orgProfileId])} ${note}`,
      run: () => this.profiles.adminRemove(orgProfileId),
    });
    if (isDeleted) this.deletions.next(orgProfileId);
    return isDeleted;
  }

  /** What is lost with people of one event, what stays, and how they could come back. What the app cannot count is said without a number. */
  async lossOf(people: readonly OrgProfileId[]): Promise<string> {
    const { orgId } = people[0]!;
    const [sessions, meetings, event] = await Promise.all([
      firstValueFrom(this.lectures.list(orgId, false)),
      people.length === 1 ? this.meetings.ofPerson(people[0]!) : undefined,
      completeOrLatest(this.events.organizationSource(orgId, true), (it) => !!it?.isNormal()),
    ]);
    const leaving = new Set(people.map(({ profileId }) => profileId));
    const count = sessions.array.filter(({ speakerSet }) => [...speakerSet].some((it) => leaving.has(it))).length;
    const losses = [
      $localize`:@@profile_admin_lib.delete.places:They lose their place in the event, in its sessions and in its groups. This cannot be undone.`,
      sessions.status !== 'COMPLETE'
        ? $localize`:@@profile_admin_lib.delete.sessions_unknown:Sessions in which they speak go on without them.`
        : count && $localize`:@@profile_admin_lib.delete.sessions:Sessions that lose a speaker: ${numberText(count)}:count:.`,
    ];
    const rest = [
      meetings
        ? $localize`:@@profile_admin_lib.delete.meetings:Personal chats stay, and so do meetings that lie ahead: ${numberText(meetings)}:count:.`
        : $localize`:@@profile_admin_lib.delete.chats:Personal chats and meetings stay.`,
      event?.isNormal() &&
        event.conferenceCode &&
        $localize`:@@profile_admin_lib.delete.join_code:With the event’s join code, they can come back. To prevent that, change it in the console, under “Access”.`,
      $localize`:@@profile_admin_lib.delete.tickets:If they have a ticket, it still lets them in, and keeps their name, email address and company. To have it deleted, write to ${this.supportEmail}:email:.`,
    ];
    return [losses, rest].map((sentences) => sentences.filter(Boolean).join(' ')).join('\n\n');
  }
}
