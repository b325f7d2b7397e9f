/*
 * Offers a button that sends the links to the forms of a session, first to its speakers and then
 * to the exhibitor that hosts it. The session's speaker ids are loaded as profiles, and
 * `reachable` keeps those that can get an email. From these and the host follows `obstacle`, an
 * empty string if there is somebody to write to, else the reason shown on the button. The disabled
 * button stays interactive to show that reason, which is why its click checks the obstacle again.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { MatIconButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { OrgProfileId } from '@core/ids/org-ids';
import type { LectureSource } from '@repositories/lecture/lecture.service';
import { speakerFormInvitation } from '@repositories/org-profile/org-profile.api';
import { OrgProfileService } from '@repositories/org-profile/org-profile.service';
import { switchMap } from 'rxjs';
import { LectureFormEmailDialogService } from '../../exhibitors/dialog/lecture-form-email-dialog.service';
import { SpeakerEmailService } from '../../people/emails/speaker-email.service';

const speakersPurpose = $localize`:@@org_admin.lecture_form_email.purpose:It has a link to their form. There they can propose changes to the session, and upload what you ask for, such as slides.`;

/** Sends those who hold a session the links to their forms: its speakers and moderators, and then the exhibitor that hosts it. */
@Component({
  selector: 'mv-form-email-button',
  imports: [MatIcon, MatIconButton],
  template: `
    <button
      matIconButton
      type="button"
      disabledInteractive
      [attr.aria-label]="label"
      [disabled]="!!obstacle()"
      [title]="obstacle() || label"
      (click)="obstacle() || send()"
    >
      <mat-icon svgIcon="kiv-email" />
    </button>
  `,
  styles: `
    :host {
      display: contents;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class FormEmailButtonComponent {
  private readonly people = inject(OrgProfileService);
  private readonly speakerEmails = inject(SpeakerEmailService);
  private readonly hostEmails = inject(LectureFormEmailDialogService);

  readonly session = input.required<LectureSource>();

  protected readonly label = $localize`:@@org_admin.lecture_form_email.title:Send form email`;

  private readonly speakers = toSignal(
    toObservable(this.session).pipe(
      switchMap(({ orgEventId: { orgId }, speakers }) =>
        this.people.orgProfileSourceArray(
          speakers.map((id) => OrgProfileId.make(orgId, id)),
          true,
        ),
      ),
    ),
    { initialValue: [] },
  );
  /** Without an account, somebody may have no address. */
  private readonly reachable = computed(() =>
    this.speakers().flatMap((it) => (it?.isNormal() && (!it.isPhony || it.email) ? it.getId() : [])),
  );
  /**
   * One reachable speaker or a host is enough. A host counts even when none of the speakers can be
   * reached.
   */
  protected readonly obstacle = computed(() =>
    this.reachable().length || this.session().orgVendorId
      ? ''
      : $localize`:@@org_admin.lecture_form_email.nobody:This session has no speakers with an email address.`,
  );

  /**
   * Without reachable speakers the first step is skipped, and the host is written to at once.
   */
  protected async send(): Promise<void> {
    const speakers = this.reachable();
    // Waits for the speakers' email to be dealt with. If that does not report success, everything
    // ends here and the host gets nothing either.
    if (speakers.length && !(await this.speakerEmails.send(speakers, speakerFormInvitation, speakersPurpose))) return;
    const { orgVendorId } = this.session();
    if (orgVendorId) this.hostEmails.send(orgVendorId);
  }
}
