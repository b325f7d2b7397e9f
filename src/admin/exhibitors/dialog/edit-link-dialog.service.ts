/*
 * Opens a small dialog that asks for e-mail addresses and then has the backend send an edit link
 * or a speaker form to them. Both public methods go through ask and differ in the texts and in the
 * request they pass to it. The typed text is split by the same function for validation and for
 * sending, so what was checked is what gets sent.
 */
import { inject, Injectable } from '@angular/core';
import type { ValidatorFn } from '@angular/forms';
import { isEmailAddress } from '@core/forms/email-address';
import type { Mutation } from '@core/store/mutation';
import { type VendorSource, VendorService } from '@repositories/vendor/vendor.service';
import { ToastService } from '@ui-kit/toasts/toast.service';
import type { Observable } from 'rxjs';
import { FormDialogService } from '../../card/form-dialog.component';
import { unsureEmail } from '../../card/refused-change';
import { textField } from '../../card/settings-card';
import { toldWhenSent } from './told-when-sent';

interface Recipients {
  readonly recipients: readonly string[];
}

type Vendor = Pick<VendorSource, 'orgVendorId' | 'email'>;

/** Sends the links by which an exhibitor fills in its forms without an account. */
@Injectable({ providedIn: 'root' })
export class EditLinkDialogService {
  private readonly forms = inject(FormDialogService);
  private readonly toasts = inject(ToastService);
  private readonly vendors = inject(VendorService);

  open(vendor: Vendor): void {
    this.ask(
      vendor,
      $localize`:@@org_admin.edit_link.title:Send edit link`,
      $localize`:@@org_admin.edit_link.hint:Anybody who has the link can edit this exhibitor's page without an account. Put commas between several addresses.`,
      (recipients) => this.vendors.sendEditFormEmail(vendor.orgVendorId, recipients),
    );
  }

  openForSpeakers(vendor: Vendor): void {
    this.ask(
      vendor,
      $localize`:@@org_admin.speaker_link.title:Send speaker form`,
      $localize`:@@org_admin.speaker_link.hint:The email asks who will speak for this exhibitor, with a link to the form for it. Put commas between several addresses.`,
      (recipients) => this.vendors.sendSpeakerFormEmail(vendor.orgVendorId, recipients),
    );
  }

  /**
   * The send callback is called with the parsed list when the dialog saves, so ask needs to know
   * nothing about the kind of e-mail.
   */
  private ask({ email }: Vendor, title: string, hint: string, send: (recipients: readonly string[]) => Observable<Mutation>): void {
    this.forms.open<Recipients, Recipients>({
      title,
      submitLabel: $localize`:@@org_admin.send:Send`,
      fields: {
        recipients: textField<Recipients, Recipients>({
          label: $localize`:@@org_admin.edit_link.recipients:Email addresses`,
          hint,
          required: true,
          validators: [areAddresses],
          // The list is joined with commas for editing, and addresses splits it again; the
          // exhibitor's own address, if it has one, is the suggestion.
          read: ({ recipients }) => recipients.join(', '),
          send: (text) => ({ recipients: addresses(text) }),
        }),
      },
      from: { recipients: email ? [email] : [] },
      isNew: true,
      // The toast names the recipients from the form, as the callback ignores the model of the
      // finished mutation.
      save: ({ recipients }) => send(recipients).pipe(toldWhenSent(this.toasts, () => recipients.join(', '))),
      unsure: unsureEmail,
    });
  }
}

const areAddresses: ValidatorFn = ({ value }) => {
  const recipients = addresses(value ?? '');
  // The length is tested first because every is true for an empty list: a text of nothing but
  // commas would otherwise pass.
  return recipients.length && recipients.every(isEmailAddress) ? null : { email: true };
};

/**
 * Splits at any run of spaces, line breaks, commas or semicolons, so "a, b;c" gives a, b and c.
 * The filter drops the empty pieces that a leading or trailing separator, or an empty text, leaves
 * behind.
 */
function addresses(text: string): readonly string[] {
  return text.split(/[\s,;]+/).filter(Boolean);
}
