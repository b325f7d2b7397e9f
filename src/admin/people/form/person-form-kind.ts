/** In what the form of the people's table and that of the speakers' table differ. */
export interface PersonFormKind {
  readonly newTitle: string;
  readonly editTitle: string;
  /** Whoever is created or edited here is a speaker. */
  readonly isForSpeakers: boolean;
  /** Speakers can be entered before their address is known. */
  readonly isEmailRequired: boolean;
  /** Offers also the category, the tickets, and who is a VIP. */
  readonly hasDetails: boolean;
}

export const personForm: PersonFormKind = {
  newTitle: $localize`:@@org_admin.person_form.new:New person`,
  editTitle: $localize`:@@org_admin.person_form.edit:Edit person`,
  isForSpeakers: false,
  isEmailRequired: true,
  hasDetails: true,
};

export const speakerForm: PersonFormKind = {
  newTitle: $localize`:@@org_admin.person_form.new_speaker:New speaker`,
  editTitle: $localize`:@@org_admin.person_form.edit_speaker:Edit speaker`,
  isForSpeakers: true,
  isEmailRequired: false,
  hasDetails: false,
};
