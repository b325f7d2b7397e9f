import type { OwnProfileSource } from '@repositories/org-profile/org-profile.service';
import type { JoinDetails } from '@repositories/org-profile/org-profile.api';
import type { ProfileConstraint } from '@repositories/organization/onboard-form';
import type { OrganizationModel } from '@repositories/organization/organization.service';
import type { Answers } from './onboard-step';

/** The answers to the event's own forms. */
export type FormAnswers = Pick<
  Answers,
  'category' | 'isLocal' | 'keywords' | 'writein' | 'text' | 'topics' | 'visitDays' | 'remoteDays' | 'enroll'
>;

/** What is known at the start of the event's forms: the profile, and for newcomers the keywords that the organisers preselect. */
export function initialFormAnswers(organization: OrganizationModel, profile: OwnProfileSource, constraint: ProfileConstraint): FormAnswers {
  throw new Error(`not written yet: ${organization.orgId} ${profile.profileId} ${constraint.category}`);
}

/**
 * What the join sends of `FormAnswers`, complete: answers to forms that the chosen category is not asked are left out, and what no
 * form asks stays as it is in the profile. `organization` must be the object that `initialFormAnswers` had, as forms have new ids
 * each time an event is read. The flow adds the vendors, the bio, the links and the photo.
 */
export function formDetails(
  answers: FormAnswers,
  organization: OrganizationModel,
  profile: OwnProfileSource,
  constraint: ProfileConstraint,
): JoinDetails {
  throw new Error(`not written yet: ${answers.category} ${organization.orgId} ${profile.profileId} ${constraint.category}`);
}
