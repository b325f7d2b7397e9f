import type { OrganizationFields } from '@repositories/organization/organization.api';
import { TempFileType } from '@repositories/file/temp-file.api';
import { OrgAdminActionTarget } from '@ui-kit/help/org-admin-action-target.api';

/** One of the pictures that an event shows of itself. */
export interface EventPicture {
  /** Its field of the event. */
  readonly field: keyof OrganizationFields & ('photo' | 'teaser' | 'background' | 'logo' | 'splashscreen' | 'banner');
  readonly title: string;
  readonly text: string;
  /** Which size it should have. */
  readonly size: string;
  readonly shape: 'ROUND' | 'SQUARE' | 'WIDE' | 'TALL';
  /** Cut to fill its frame; the others are shown whole. */
  readonly isCut?: boolean;
  readonly tempFileType?: TempFileType;
  /** For links that lead to it. */
  readonly target: OrgAdminActionTarget;
}

export const eventPictures: readonly EventPicture[] = [
  {
    field: 'photo',
    title: $localize`:@@org_admin.graphics.photo:Event picture`,
    text: $localize`:@@org_admin.graphics.photo.text:Stands for the event in lists, in the switcher of events and in chats.`,
    size: $localize`:@@org_admin.graphics.photo.size:Square, at least 400 × 400 pixels`,
    shape: 'ROUND',
    isCut: true,
    tempFileType: TempFileType.ORG_PHOTO,
    target: OrgAdminActionTarget.NETWORK_PHOTO,
  },
  {
    field: 'teaser',
    title: $localize`:@@org_admin.graphics.teaser:Teaser`,
    text: $localize`:@@org_admin.graphics.teaser.text:Announces the event where people choose among several events.`,
    size: $localize`:@@org_admin.graphics.wide.size:Wide (16:9), at least 1280 × 720 pixels`,
    shape: 'WIDE',
    target: OrgAdminActionTarget.NETWORK_TEASER_IMAGE,
  },
  {
    field: 'background',
    title: $localize`:@@org_admin.graphics.background:Background`,
    text: $localize`:@@org_admin.graphics.background.text:Lies behind the pages on which people log in and join the event.`,
    size: $localize`:@@org_admin.graphics.background.size:Wide (16:9), at least 1920 × 1080 pixels`,
    shape: 'WIDE',
    isCut: true,
    target: OrgAdminActionTarget.NETWORK_BACKGROUND_IMAGE,
  },
  {
    field: 'logo',
    title: $localize`:@@org_admin.graphics.logo:Logo`,
    text: $localize`:@@org_admin.graphics.logo.text:Stands at the top of the app. Choose a version that can be read on light and on dark ground.`,
    size: $localize`:@@org_admin.graphics.logo.size:At least 200 pixels high, with a transparent background`,
    shape: 'SQUARE',
    target: OrgAdminActionTarget.NETWORK_LOGO,
  },
  {
    field: 'splashscreen',
    title: $localize`:@@org_admin.graphics.splashscreen:Start picture`,
    text: $localize`:@@org_admin.graphics.splashscreen.text:Fills the screen of a phone while the event opens.`,
    size: $localize`:@@org_admin.graphics.splashscreen.size:Upright (6:13), at least 1080 × 2340 pixels`,
    shape: 'TALL',
    isCut: true,
    target: OrgAdminActionTarget.NETWORK_SPLASHSCREEN,
  },
  {
    field: 'banner',
    title: $localize`:@@org_admin.graphics.banner:Banner`,
    text: $localize`:@@org_admin.graphics.banner.text:Opens the home page of the event and the e-mails to its participants.`,
    size: $localize`:@@org_admin.graphics.wide.size:Wide (16:9), at least 1280 × 720 pixels`,
    shape: 'WIDE',
    target: OrgAdminActionTarget.NETWORK_EMAIL_BANNER,
  },
];
