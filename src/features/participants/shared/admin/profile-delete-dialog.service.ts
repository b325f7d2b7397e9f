import { inject, Injectable } from '@angular/core';
import { ConfigService } from '@core/config/config.service';
import type { OrgProfileId } from '@core/ids/org-ids';
import { numberText } from '@core/locale/number-text';
import { EventLectureService } from '@repositories/lecture/lecture.service';
import { OrgProfileService } from '@repositories/org-profile/org-profile.service';
import { DeletionService } from '@ui-kit/dialogs/deletion.service';
import { firstValueFrom, type Observable, Subject } from 'rxjs';

/** Asks whether a person is to be deleted from the event, and does it. */
@Injectable({ providedIn: 'root' })
export class ProfileDeleteDialogService {
  private readonly deletion = inject(DeletionService);
  private readonly lectures = inject(EventLectureService);
  private readonly profiles = inject(OrgProfileService);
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

  /** What is lost with people of one event, and what stays. Their sessions are counted if the app has them. */
  async lossOf(people: readonly OrgProfileId[]): Promise<string> {
    const { array, status } = await firstValueFrom(this.lectures.list(people[0]!.orgId, false));
    const leaving = new Set(people.map(({ profileId }) => profileId));
    const count = array.filter(({ speakerSet }) => [...speakerSet].some((it) => leaving.has(it))).length;
    const sessions =
      status === 'COMPLETE'
        ? $localize`:@@profile_admin_lib.delete.sessions:Sessions that lose a speaker: ${numberText(count)}:count:.`
        : $localize`:@@profile_admin_lib.delete.sessions_unknown:Sessions in which they speak go on without them.`;
    return [
      $localize`:@@profile_admin_lib.delete.text:They lose their place in the event and in its sessions. This cannot be undone.`,
      ...(status === 'COMPLETE' && !count ? [] : [sessions]),
      $localize`:@@profile_admin_lib.delete.ticket:If they have a ticket, it keeps their name, email address and company. To have these deleted, write to ${this.supportEmail}:email:.`,
    ].join(' ');
  }
}
