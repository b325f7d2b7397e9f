import type { OrgProfileId, OrgVendorId } from '@core/ids/org-ids';
import type { OrgProfileModel } from '@repositories/org-profile/org-profile.service';
import type { ProfileModel } from '@repositories/org-profile/profile.service';
import type { OrganizationModel } from '@repositories/organization/organization.service';
import type { VendorModel } from '@repositories/vendor/vendor.service';
import type { PersonView } from '@ui-kit/people/person.component';
import { buttonsToOthers, type ContactAction, type ContactButton, type OwnProfile, type Viewer } from './contact-buttons';

export type StaffAction =
  | ContactAction
  /** Opens the person's profile. */
  | { readonly type: 'OPEN'; readonly orgProfileId: OrgProfileId }
  /** Asks for a meeting at the exhibitor's networking table. */
  | { readonly type: 'VIP_SPOT_APPLY'; readonly orgProfileId: OrgProfileId; readonly orgVendorId: OrgVendorId }
  /** Downloads those to whom the person has written for the exhibitor. */
  | { readonly type: 'LEAD_LIST'; readonly orgProfileId: OrgProfileId; readonly orgVendorId: OrgVendorId };

/** A person on the page of an exhibitor or of the organisers, with ways to contact them. */
export interface StaffItemView {
  readonly profileId: string;
  /** Missing for people outside of the event, who have no page in it. */
  readonly orgProfileId?: OrgProfileId;
  readonly person: PersonView;
  readonly buttons: readonly ContactButton<StaffAction>[];
}

type Vendor = Pick<VendorModel, 'orgVendorId' | 'staffCanChat' | 'staffCanMeet' | 'hasVipSpot' | 'vipCategories' | 'isNormal'>;
type StaffViewer = Viewer & { readonly organization: OrganizationModel | undefined };

/** A member of an exhibitor's staff, who can be contacted in the ways that the exhibitor allows, also by those who are no VIPs. */
export function makeStaffItemView(member: OrgProfileModel, vendor: Vendor, viewer: StaffViewer): StaffItemView {
  const { profileId, orgProfileId } = member;
  const buttons = buttonsToOthers(member, viewer, { chat: vendor.staffCanChat, meet: vendor.staffCanMeet });
  return {
    profileId,
    orgProfileId,
    person: member,
    buttons: [...buttons, ...vipSpotApplyButton(member, vendor, viewer)],
  };
}

/** Somebody whom users can turn to, in the ways that are `allowed`. */
export function makePersonItemView(
  person: OrgProfileModel | ProfileModel,
  viewer: Viewer,
  allowed = { chat: true, meet: true },
): StaffItemView {
  const { profileId } = person;
  if (!('orgProfileId' in person)) return { profileId, person, buttons: [] };
  return { profileId, orgProfileId: person.orgProfileId, person, buttons: buttonsToOthers(person, viewer, allowed) };
}

/** Visitors without an account cannot ask for a meeting. */
function vipSpotApplyButton(
  { orgProfileId, isRegistered, isPhony, isMyself }: OrgProfileModel,
  vendor: Vendor,
  { own, organization, anon }: StaffViewer,
): readonly ContactButton<StaffAction>[] {
  if (!vendor.hasVipSpot || !vendor.isNormal() || !isRegistered || isPhony || isMyself || anon !== false) return [];
  if (!organization?.isVipSpotEnabled || !isInvited(own || undefined, vendor)) return [];
  const name = organization.vipSpotTab;
  const label = name
    ? $localize`:@@vendor_lib.request_vip_spot_named:Book ${name}:NAME:`
    : $localize`:@@vendor_lib.request_vip_spot:Book Networking Table`;
  return [{ label, icon: 'kiv-networking-table', action: { type: 'VIP_SPOT_APPLY', orgProfileId, orgVendorId: vendor.orgVendorId } }];
}

/** Some exhibitors take only certain categories of participants at their networking tables. */
function isInvited(own: Exclude<OwnProfile, false>, { vipCategories }: Vendor): boolean {
  return !vipCategories.length || vipCategories.some((it) => it === own?.category || own?.categories.includes(it));
}
