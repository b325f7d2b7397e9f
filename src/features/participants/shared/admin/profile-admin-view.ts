/*
 * Works out what an organiser sees and can change of a person, without reading or sending anything
 * itself. Unanswered changes are laid over the stored profile first; the event then decides which
 * choices, links and attendance value go with them. Event and contact may both be undefined, which
 * leads to a view with less in it, not to a failure.
 */
import type { ContactModel } from '@repositories/contact/contact.service';
import type { FormLinkType } from '@repositories/org-profile/form-link.api';
import type { AdminChanges } from '@repositories/org-profile/org-profile.api';
import type { OrgProfileModel } from '@repositories/org-profile/org-profile.service';
import { categoryLabel } from '@repositories/organization/category-label';
import { Course } from '@repositories/organization/course';
import type { OrganizationModel } from '@repositories/organization/organization.service';

/** What organisers change of a person, and the choices that the event gives them. */
export interface ProfileAdminView {
  /** Missing for people without an account. */
  readonly emailAddress?: string;
  readonly isVip: boolean;
  readonly isParticipant: boolean;
  readonly isMyself: boolean;
  /** Missing where all participants attend in the same way. */
  readonly isLocal?: boolean;
  readonly links: readonly FormLinkType[];
  readonly tickets: Selection;
  readonly categories: Selection;
}

/**
 * `selected` is not checked against `options`, so it may hold a key that is not among the choices.
 */
interface Selection {
  readonly selected: readonly string[];
  readonly options: readonly { readonly key: string; readonly label: string }[];
}

export interface ProfileAdminInput {
  readonly profile: OrgProfileModel;
  /** The organiser's changes that the backend has not answered yet. */
  readonly changes: AdminChanges;
  readonly organization: OrganizationModel | undefined;
  readonly contact: Pick<ContactModel, 'email' | 'isNormal'> | undefined;
  readonly isPlatformAdmin: boolean;
}

export function makeProfileAdminView({ profile, changes, organization, contact, isPlatformAdmin }: ProfileAdminInput): ProfileAdminView {
  const { isMyself, isPhony, accountId } = profile;
  // Later spreads win, so a stored `isVip: false` with the change `{ isVip: true }` gives true.
  // The profile's `isLocal` is a method, so it is called here to give a value that a change can
  // replace.
  const { isVip, isParticipant, isLocal, tickets, categories } = { ...profile, isLocal: profile.isLocal(Course.HYBRID), ...changes };
  // An event that has not been read yet counts as one without exhibitors, so the links to edit
  // them wait for it.
  const hasExhibitors = !!organization && (organization.isVendorEnabled || organization.isSponsorEnabled);
  // The link lets whoever has it edit exhibitors, without a login.
  const canPassOnExhibitors = isPlatformAdmin && hasExhibitors && !!accountId && !isPhony;
  // Outside a hybrid event `isLocal` stays undefined, even if a change sets it. Without an event
  // both option lists are empty, while the selections remain.
  return {
    emailAddress: (contact?.isNormal() && contact.email) || undefined,
    isVip: !!isVip,
    isParticipant: !!isParticipant,
    isMyself,
    isLocal: organization?.course === Course.HYBRID ? isLocal : undefined,
    links: canPassOnExhibitors ? ['SPEAKER', 'EDIT_VENDOR', 'EDIT_VENDOR_WYSIWYG'] : ['SPEAKER'],
    tickets: {
      selected: tickets ?? [],
      options: organization?.tickets.toArray().map((key) => ({ key, label: organization.ticketLabels.get(key) || key })) ?? [],
    },
    categories: {
      selected: categories ?? [],
      options: organization?.categories.toArray().map((key) => ({ key, label: categoryLabel(organization, key) ?? key })) ?? [],
    },
  };
}
