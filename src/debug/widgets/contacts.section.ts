import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { OrgProfileId } from '@core/ids/org-ids';
import { socialAddressValidator } from '@core/links/social-link';
import { SocialLinkDirective } from '@core/links/social-link.directive';
import type { ContactAction, ContactButton } from '@features/participants/shared/contact/contact-buttons';
import { ContactButtonsComponent } from '@features/participants/shared/contact/contact-buttons.component';
import type { StaffItemView } from '@features/participants/shared/contact/staff-item';
import { StaffItemComponent } from '@features/participants/shared/contact/staff-item.component';
import { VendorAdminItemComponent } from '@features/participants/shared/contact/vendor-admin-item.component';
import type { KeywordTag } from '@features/participants/shared/matching/keyword-tag';
import { KeywordTagsComponent } from '@features/participants/shared/matching/keyword-tags.component';
import { FormFieldModule } from '@ui-kit/material/form-field';
import { ToastService } from '@ui-kit/toasts/toast.service';
import { SampleComponent } from './sample.component';

const orgProfileId = OrgProfileId.make('expo', 'ingrid');
const photo = 'people/anybody.svg';

@Component({
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    ContactButtonsComponent,
    FormFieldModule,
    KeywordTagsComponent,
    ReactiveFormsModule,
    SampleComponent,
    SocialLinkDirective,
    StaffItemComponent,
    VendorAdminItemComponent,
  ],
  template: `
    <mv-sample caption="Contact buttons, on a profile and on a card">
      <kiv-participant-lib-contact-buttons [buttons]="buttons" (action)="show($event)" />
      <kiv-participant-lib-contact-buttons [buttons]="buttons" [isCompact]="true" (action)="show($event)" />
    </mv-sample>
    <mv-sample caption="Keywords: those that fit the user come first; the plus opens the others">
      <kiv-participant-lib-keyword-tags [keywords]="keywords" [limit]="3" />
    </mv-sample>
    <mv-sample caption="Staff: somebody in the event, somebody outside of it, and two invitations">
      <kiv-profile-lib-staff-item [staff]="staff" (staffClick)="show($event)" />
      <kiv-profile-lib-staff-item [staff]="stranger" />
      <kiv-profile-lib-vendor-admin-item [view]="{ photo, email: 'tessa@sample.test', isNotJoined: true }" />
      <kiv-profile-lib-vendor-admin-item [view]="{ photo, email: 'paul@sample.test', isNotJoined: false }" />
    </mv-sample>
    <mv-sample caption="A link to a network: a name becomes an address">
      <mat-form-field>
        <mat-label>LinkedIn</mat-label>
        <input matInput kivProfileLibCanonicalSocialUrl="linkedin" [formControl]="linkedin" />
        <mat-error>This is no profile on LinkedIn.</mat-error>
      </mat-form-field>
    </mv-sample>
  `,
})
export class ContactsSection {
  private readonly toasts = inject(ToastService);

  protected readonly photo = photo;
  protected readonly buttons: readonly ContactButton[] = [
    { label: 'Chat', icon: 'kiv-chat-cloud', action: { type: 'CHAT', orgProfileId } },
    { label: 'Meet on site', icon: 'kiv-meeting', action: { type: 'MEET_ON_PREMISE', orgProfileId } },
    { label: 'Meet online', icon: 'kiv-videocam-circle', action: { type: 'MEET_ONLINE', orgProfileId } },
  ];
  protected readonly staff: StaffItemView = {
    profileId: 'ingrid',
    orgProfileId,
    person: { photo, fullName: 'Ingrid Solheim', secondLine: 'Head of Procurement, City of Elmsund' },
    buttons: this.buttons,
  };
  protected readonly stranger: StaffItemView = { profileId: 'paul', person: { photo, fullName: 'Paul Okonjo' }, buttons: [] };
  protected readonly keywords: readonly KeywordTag[] = ['Cargo bikes', 'Open data', 'Charging', 'Cold chain', 'Funding'].map(
    (label, i) => ({ keyword: label, label, isMatch: i < 2, color: i === 3 ? '#2f5aa8' : undefined }),
  );
  protected readonly linkedin = new FormControl('', socialAddressValidator('linkedin'));

  protected show({ type }: ContactAction | { readonly type: string }): void {
    void this.toasts.simple(type);
  }
}
