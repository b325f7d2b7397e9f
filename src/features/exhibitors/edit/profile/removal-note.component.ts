/*
 * Watches the edits of a section's form and names the contact fields that were emptied but will
 * keep their value, because the user has come by an edit link. For everybody else the list of
 * names is empty and nothing shows.
 */
import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { MAT_DIALOG_DATA } from '@angular/material/dialog';
import type { RecordForm } from '@core/forms/record-form';
import { TranslatedText } from '@core/locale/translated-text.api';
import { LoginService } from '@core/session/login.service';
import type { VendorUpdate } from '@repositories/vendor/vendor.api';
import type { VendorSource } from '@repositories/vendor/vendor.service';
import { map, switchMap } from 'rxjs';
import { contactFields } from '../../shared/contact-form/profile-fields';
import type { SectionData } from '../section-dialog';
import { nameOf } from '../../shared/approval/approval-note.component';
import { editsByLink } from '../../shared/profile/edits-by-link';

/** Says of what was emptied that it stays: an edit link can change it, but not remove it. */
@Component({
  selector: 'mv-removal-note',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (kept(); as names) {
      <p role="status" i18n="@@form_edit_vendor_lib.removal">Only the organiser can remove this. Please ask them: {{ names }}</p>
    }
  `,
  styles: `
    :host {
      display: contents;
    }

    p {
      flex: 1 1 100%;
      margin: 0;
      color: var(--mv-warning);
    }
  `,
})
export class RemovalNoteComponent {
  readonly form = input.required<Pick<RecordForm<VendorSource, VendorUpdate>, 'edits' | 'fields' | 'stored' | 'source'>>();

  private readonly data = inject<SectionData>(MAT_DIALOG_DATA);
  private readonly isByLink = editsByLink(inject(LoginService), this.data.vendorSource, this.data.organization);
  /**
   * No names give an empty string, which the condition in the template takes as nothing to show,
   * just like undefined before the first edits arrive.
   */
  protected readonly kept = toSignal(
    toObservable(this.form).pipe(
      switchMap(({ edits }) => edits),
      map((values) => (this.isByLink ? this.emptied(values) : []).map(nameOf).join(', ')),
    ),
  );

  /** What waits for the organiser can be taken back. */
  private emptied(values: Readonly<Record<string, unknown>>): readonly string[] {
    const { fields, stored, source } = this.form();
    const waiting = source?.form as VendorSource | undefined;
    // A field is named if this form has it, it is empty now and the stored value is not. An
    // address that is stored and then emptied is named; if the waiting form has an address too, it
    // is not. Without a waiting form the last check is always met.
    return Object.keys(contactFields).filter(
      (name) => name in fields && isEmpty(values[name]) && !isEmpty(stored[name]) && isEmpty(waiting && fields[name]!.read(waiting)),
    );
  }
}

/**
 * A TranslatedText is an object and so never falsy, which is why it has to be asked itself. For
 * other values null, undefined and an empty string count as empty.
 */
function isEmpty(value: unknown): boolean {
  return value instanceof TranslatedText ? value.isEmpty() : !value;
}
