import { inject, Injectable } from '@angular/core';
import type { ValidatorFn } from '@angular/forms';
import { isEmailAddress } from '@core/forms/email-address';
import { type VendorSource, VendorService } from '@repositories/vendor/vendor.service';
import { ToastService } from '@ui-kit/toasts/toast.service';
import { FormDialogService } from '../../card/form-dialog.component';
import { unsureEmail } from '../../card/refused-change';
import { textField } from '../../card/settings-card';
import { toldWhenSent } from './told-when-sent';

interface Recipients {
  readonly recipients: readonly string[];
}

/** Sends the link by which an exhibitor edits its page without an account. */
@Injectable({ providedIn: 'root' })
export class EditLinkDialogService {
  private readonly forms = inject(FormDialogService);
  private readonly toasts = inject(ToastService);
  private readonly vendors = inject(VendorService);

  open({ orgVendorId, email }: Pick<VendorSource, 'orgVendorId' | 'email'>): void {
    this.forms.open<Recipients, Recipients>({
      title: $localize`:@@org_admin.edit_link.title:Send edit link`,
      submitLabel: $localize`:@@org_admin.send:Send`,
      fields: {
        recipients: textField<Recipients, Recipients>({
          label: $localize`:@@org_admin.edit_link.recipients:Email addresses`,
          hint: $localize`:@@org_admin.edit_link.hint:Anybody who has the link can edit this exhibitor's page without an account. Put commas between several addresses.`,
          required: true,
          validators: [areAddresses],
          read: ({ recipients }) => recipients.join(', '),
          send: (text) => ({ recipients: addresses(text) }),
        }),
      },
      from: { recipients: email ? [email] : [] },
      isNew: true,
      save: ({ recipients }) =>
        this.vendors.sendEditFormEmail(orgVendorId, recipients).pipe(toldWhenSent(this.toasts, () => recipients.join(', '))),
      unsure: unsureEmail,
    });
  }
}

const areAddresses: ValidatorFn = ({ value }) => {
  const recipients = addresses(value ?? '');
  return recipients.length && recipients.every(isEmailAddress) ? null : { email: true };
};

function addresses(text: string): readonly string[] {
  return text.split(/[\s,;]+/).filter(Boolean);
}
