/*
 * Opens a dialog with three permission switches and, on saving, sends the exhibitor the e-mail
 * with its session form. Each switch is built by permission and bound to one key of
 * LectureFormPermissions. The choice is completed with the values that were not sent along, passed
 * to the vendor service, and followed by a toast.
 */
import { inject, Injectable } from '@angular/core';
import type { OrgVendorId } from '@core/ids/org-ids';
import type { LectureFormPermissions } from '@repositories/vendor/vendor.api';
import { VendorService } from '@repositories/vendor/vendor.service';
import { ToastService } from '@ui-kit/toasts/toast.service';
import type { Observable } from 'rxjs';
import { FormDialogService } from '../../card/form-dialog.component';
import { unsureEmail } from '../../card/refused-change';
import { toggle } from '../../card/settings-card';
import { toldWhenSent } from './told-when-sent';

/**
 * The key is used for reading and for sending, so the name given here has to match the field under
 * which the switch is listed in the dialog.
 */
const permission = (name: keyof LectureFormPermissions, label: string, heading?: string) =>
  toggle<LectureFormPermissions, Partial<LectureFormPermissions>>({
    label,
    heading,
    read: (permissions) => permissions[name],
    // Returns just its own key, so the parts of several switches can be merged without overwriting
    // each other.
    send: (isAllowed) => ({ [name]: isAllowed }),
  });

/** Asks what an exhibitor may change in the sessions that it hosts, and sends it the link to their form. */
@Injectable({ providedIn: 'root' })
export class LectureFormEmailDialogService {
  private readonly forms = inject(FormDialogService);
  private readonly toasts = inject(ToastService);
  private readonly vendors = inject(VendorService);

  /** The dialog's result is whether the e-mail was sent. */
  send(orgVendorId: OrgVendorId): { afterClosed(): Observable<boolean | undefined> } {
    // All permissions start switched off at every opening; what was granted in an earlier e-mail
    // is not shown.
    const none: LectureFormPermissions = { editRoom: false, editAddSpeaker: false, editRemoveSpeaker: false };
    return this.forms.open<LectureFormPermissions, Partial<LectureFormPermissions>>({
      title: $localize`:@@org_admin.lecture_form_email.title:Send form email`,
      submitLabel: $localize`:@@org_admin.send:Send`,
      fields: {
        editRoom: permission(
          'editRoom',
          $localize`:@@org_admin.lecture_form_email.edit_room:Allow session host to change location`,
          $localize`:@@org_admin.lecture_form_email.permissions:Permissions`,
        ),
        editAddSpeaker: permission(
          'editAddSpeaker',
          $localize`:@@org_admin.lecture_form_email.add_speaker:Allow session host to add speakers`,
        ),
        editRemoveSpeaker: permission(
          'editRemoveSpeaker',
          $localize`:@@org_admin.lecture_form_email.remove_speaker:Allow session host to delete/modify existing speakers`,
        ),
      },
      from: none,
      isNew: true,
      // The chosen values may be partial, so they are laid over the full set of denials. With just
      // editRoom switched on, the request has editRoom true and the other two false. The toast
      // names the address from the answer, or the name if the address is empty.
      save: (chosen) =>
        this.vendors
          .sendLectureFormEmail(orgVendorId, { ...none, ...chosen })
          .pipe(toldWhenSent(this.toasts, ({ name, email }) => email || name)),
      unsure: unsureEmail,
    });
  }
}
