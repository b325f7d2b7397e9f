/*
 * Turns the submitted edits of one exhibitor into a note above or beside its data. The id goes
 * through `read`, which joins the exhibitor, its edits and the languages of the event into `view`;
 * `waiting` and `rejected` are derived from that signal for the template. Waiting entries are
 * listed by name only, while rejected ones also show the value that was entered, and only to users
 * of the edit link. The OK button calls `markAsRead`, which makes the edits emit again, so the
 * rejected section disappears without further work here.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { MatButton } from '@angular/material/button';
import type { OrgVendorId } from '@core/ids/org-ids';
import { LocaleService } from '@core/locale/locale.service';
import { TranslatedText } from '@core/locale/translated-text.api';
import { Country, countryName } from '@core/values/country';
import { OrganizationService } from '@repositories/organization/organization.service';
import { VendorService, type VendorSource } from '@repositories/vendor/vendor.service';
import { FactsComponent } from '@ui-kit/layout/facts.component';
import { combineLatest, filter, map, switchMap } from 'rxjs';
import { socials } from '../contact-form/contact-fields.component';
import { socialNetworks } from '../contact-form/profile-fields';
import { type SubmittedEdits, SubmittedEditsService, type SubmittedField } from './submitted-edits.service';

/**
 * The type demands a label for each submitted field. The networks come first from `socials`, so
 * they are called the same here as in the contact form; the cast is needed because
 * `Object.fromEntries` loses the exact keys.
 */
const labels: Readonly<Record<SubmittedField, string>> = {
  ...(Object.fromEntries(socialNetworks.map((it) => [it, socials[it].name])) as Record<(typeof socialNetworks)[number], string>),
  name: $localize`:@@form_edit_vendor_lib.header.name:Name`,
  description: $localize`:@@form_edit_vendor_lib.description.title:Description`,
  address: $localize`:@@edit_vendor_lib.info_form.address_form.address:Address`,
  zipCode: $localize`:@@edit_vendor_lib.info_form.address_form.zip_code:ZIP code`,
  city: $localize`:@@edit_vendor_lib.info_form.address_form.city:City`,
  country: $localize`:@@edit_vendor_lib.info_form.address_form.country:Country`,
  email: $localize`:@@edit_vendor_lib.info_form.contact_form.general_contact_email:General contact email`,
  phone: $localize`:@@edit_vendor_lib.info_form.contact_form.general_phone_number:General phone number`,
  website: $localize`:@@edit_vendor_lib.info_form.contact_form.website:Website`,
};
/** What a field is called. */
export const nameOf = (name: string) => labels[name as SubmittedField];

/** Says which entries of an exhibitor visitors do not see yet, and which they will not. */
@Component({
  selector: 'mv-approval-note',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [FactsComponent, MatButton],
  template: `
    @if (waiting(); as names) {
      <section>
        @if (!isByLink()) {
          <p i18n="@@form_edit_vendor_lib.entered_by_link">Entered by the edit link, and not approved by the organiser yet: {{ names }}</p>
        } @else if (view()?.isUnpublished) {
          <p i18n="@@form_edit_vendor_lib.to_approve">The organiser still has to approve this: {{ names }}</p>
        } @else {
          <p i18n="@@form_edit_vendor_lib.waiting">Visitors see this once the organiser has approved it: {{ names }}</p>
        }
      </section>
    }
    @if (isByLink() && rejected().length) {
      <section class="rejected">
        <p i18n="@@form_edit_vendor_lib.rejected">The organiser did not accept this as you entered it:</p>
        <mv-facts [facts]="rejected()" />
        <button matButton type="button" (click)="submitted.markAsRead(of())" i18n="@@common_lib.dialog_actions.ok">OK</button>
      </section>
    }
  `,
  styles: `
    section {
      display: grid;
      gap: var(--mv-2);
      justify-items: start;
      padding: var(--mv-3) var(--beside, var(--mv-4)) var(--mv-3) var(--mv-4);
      background: var(--mv-warning-tint);
      color: var(--mv-ink);
    }

    .rejected {
      background: var(--mv-error-tint);
    }
  `,
})
export class ApprovalNoteComponent {
  readonly of = input.required<OrgVendorId>();
  /** Whether the user has only the edit link. Then the page shows what waits, else what visitors see. */
  readonly isByLink = input.required<boolean>();

  protected readonly submitted = inject(SubmittedEditsService);
  private readonly vendors = inject(VendorService);
  private readonly organizations = inject(OrganizationService);
  private readonly reader = inject(LocaleService);

  /**
   * `toObservable` reads the id in an effect, after the required input is set; reading it directly
   * while the class is constructed would throw. Until the first result arrives the signal is
   * undefined, which is why the computed values below fall back to empty objects.
   */
  protected readonly view = toSignal(toObservable(this.of).pipe(switchMap((id) => this.read(id))));
  /**
   * An empty string when nothing waits, which is falsy and so hides the section. With a name and a
   * phone number waiting it reads "Name, General phone number".
   */
  protected readonly waiting = computed(() =>
    Object.keys(this.view()?.edits.waiting ?? {})
      .map(nameOf)
      .join(', '),
  );
  protected readonly rejected = computed(() =>
    Object.entries(this.view()?.edits.rejected ?? {}).map(([name, value]) => ({ label: nameOf(name), text: this.textOf(name, value) })),
  );

  private read(id: OrgVendorId) {
    // Holds back an exhibitor that is absent or not in its normal state, so no edits are computed
    // or stored for it.
    const vendor = this.vendors.vendorSource(id, true).pipe(filter((it): it is VendorSource => !!it?.isNormal()));
    // Emits once both sides have delivered. Each newer version of the exhibitor switches to a
    // fresh `edits` stream, so the entries are compared with the latest record. An event that is
    // not there gives an empty list of languages.
    return combineLatest([
      vendor.pipe(switchMap((it) => this.submitted.edits(it).pipe(map((edits) => ({ edits, isUnpublished: !it.isPublished }))))),
      this.organizations.organizationModel(id.orgId, true),
    ]).pipe(map(([view, event]) => ({ ...view, locales: event?.locales ?? [] })));
  }

  private textOf(name: string, value: SubmittedEdits['rejected'][SubmittedField]): string {
    // Translated texts are kept as JSON objects, plain fields and the country as strings, so the
    // type of the value tells them apart. `view()` is certainly set here, since a rejected entry
    // can only come from it.
    if (typeof value !== 'string') return TranslatedText.fromJson(value ?? {}).forReader(this.reader.locale, this.view()!.locales);
    // A country is stored as its code and has to be turned into a name in the reader's language;
    // other strings are shown as entered.
    return name === 'country' ? countryName(Country.fromJson(value), this.reader.acceptLanguage()) : value;
  }
}
