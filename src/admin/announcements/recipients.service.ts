/*
 * Builds the sentence that names the recipients of a group, first without and then with their
 * number. Each group has a name and, where its members can be found among the profiles of the
 * event, a condition to count them by. Organisers are counted from the organization instead, and a
 * whole agency is not counted.
 */
import { inject, Injectable } from '@angular/core';
import { numberText } from '@core/locale/number-text';
import { EmailTargetGroup } from '@repositories/email-template/email-template.api';
import type { GridCondition } from '@repositories/grid/grid-state.api';
import { isParticipant, OrgProfileGridService } from '@repositories/org-profile/org-profile-grid.service';
import { OrganizationService } from '@repositories/organization/organization.service';
import { EMPTY, filter, first, map, type Observable, startWith } from 'rxjs';

const nobody = $localize`:@@org_admin.recipients.nobody:There is nobody yet.`;

interface Group {
  readonly name: string;
  /** Who is in it. */
  readonly condition?: GridCondition;
}

/**
 * The Record type demands an entry for each target group, so a new group does not compile without
 * a name. A group without a condition needs its own way of counting in describe, or it stays
 * without a number.
 */
const groups: Readonly<Record<EmailTargetGroup, Group>> = {
  [EmailTargetGroup.AGENCY]: { name: $localize`:@@org_admin.recipients.everyone:everybody in the events of your agency` },
  [EmailTargetGroup.ORG]: {
    name: $localize`:@@org_admin.recipients.participants:all participants of the event`,
    condition: isParticipant,
  },
  [EmailTargetGroup.SPEAKER]: {
    name: $localize`:@@org_admin.recipients.speakers:all speakers of the event`,
    condition: { field: 'isSpeaker', operator: 'eq', value: true },
  },
  [EmailTargetGroup.VENDOR]: {
    name: $localize`:@@org_admin.recipients.staff:all who work for an exhibitor`,
    condition: { field: 'vendors', operator: 'isnotempty', value: null },
  },
  [EmailTargetGroup.ADMIN]: { name: $localize`:@@org_admin.recipients.organisers:all organisers of the event` },
};

export interface Recipients {
  /** As in "Recipients: all speakers of the event". */
  readonly text: string;
  /** There is nobody who could get anything. */
  readonly isNobody: boolean;
}

/** Says who gets what organisers send to a whole group, before they do. */
@Injectable({ providedIn: 'root' })
export class RecipientsService {
  private readonly people = inject(OrgProfileGridService);
  private readonly organizations = inject(OrganizationService);

  /** With their number as soon as that is known. Completes. */
  describe(orgId: string, group: EmailTargetGroup): Observable<Recipients> {
    const { name, condition } = groups[group];
    // EMPTY completes without a value, so for the agency only the starting text is emitted.
    const count = condition ? this.people.count(orgId, condition) : group === EmailTargetGroup.ADMIN ? this.organisers(orgId) : EMPTY;
    return count.pipe(
      filter((it) => it !== undefined),
      map((it) => {
        // Three speakers give "Recipients: all speakers of the event (3)."
        const text = $localize`:@@org_admin.recipients.counted:Recipients: ${name}:group: (${numberText(it)}:count:).`;
        // Only a count of 0 sets isNobody. In the starting text it is false as well, which there
        // means that the number is not known yet. An undefined count was filtered out before and
        // must not be mistaken for 0.
        return it ? { text, isNobody: false } : { text: `${text} ${nobody}`, isNobody: true };
      }),
      startWith({ text: $localize`:@@org_admin.recipients:Recipients: ${name}:group:.`, isNobody: false }),
    );
  }

  /**
   * Waits for the first loaded organization and then stops, so later changes of its admins do not
   * alter the number. If it is not in its normal form, the result is undefined, and the text stays
   * without a number.
   */
  private organisers(orgId: string): Observable<number | undefined> {
    return this.organizations.organizationModel(orgId, true).pipe(
      first((it) => !!it),
      map((it) => (it?.isNormal() ? it.admins.length : undefined)),
    );
  }
}
