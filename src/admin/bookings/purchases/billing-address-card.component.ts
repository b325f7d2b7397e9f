/*
 * Turns the address of a booking into a list of labelled facts under a heading. The type of the
 * address decides everything: PAID gives a billing address with invoice details, NONE gives no
 * facts and so hides the card, and what remains is shown as a company address.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { LocaleService } from '@core/locale/locale.service';
import { countryName } from '@core/values/country';
import { type BillingAddress, BillingAddressType } from '@repositories/organization/billing-address';
import { type Fact, FactsComponent } from '@ui-kit/layout/facts.component';

/** Where an invoice is sent, or else where the company is. Nothing for a booking without an address. */
@Component({
  selector: 'kiv-billing-address-card',
  imports: [FactsComponent],
  template: `
    @if (facts().length) {
      <h3>{{ title() }}</h3>
      <mv-facts [facts]="facts()" />
    }
  `,
  styles: `
    h3 {
      margin-bottom: var(--mv-3);
      color: var(--mv-ink);
      font: var(--mv-label);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class BillingAddressCardComponent {
  readonly address = input.required<BillingAddress>();

  private readonly language = inject(LocaleService).acceptLanguage();
  /**
   * Decides on the title, on the label of the company name and on whether the invoice lines
   * appear, so these three cannot disagree.
   */
  private readonly isPaid = computed(() => this.address().billingAddressType === BillingAddressType.PAID);

  protected readonly title = computed(() =>
    this.isPaid()
      ? $localize`:@@org_admin.bookings.billing_address:Billing address`
      : $localize`:@@org_admin.bookings.company_address:Company address`,
  );
  /**
   * The order of the list is the order handed to the facts component. The language is read once
   * when the card is created, the address anew whenever the input changes.
   */
  protected readonly facts = computed((): readonly Fact[] => {
    const address = this.address();
    // The empty list is what makes the template leave out the heading too.
    if (address.billingAddressType === BillingAddressType.NONE) return [];
    const company = this.isPaid()
      ? $localize`:@@org_admin.bookings.company_legal:Company name & legal form`
      : $localize`:@@org_admin.bookings.company_name:Company name`;
    // Built for each address but added at the end only for PAID. The line about paper has a text
    // in either case, Yes or No, so it would otherwise turn up for a company address as well.
    const invoice = [
      { label: $localize`:@@org_admin.bookings.cost_centre:Cost centre`, text: address.costCenter },
      {
        label: $localize`:@@org_admin.bookings.paper_copy:Invoice on paper`,
        text: address.wantHardcopy ? $localize`:@@common_lib.dialog_actions.yes:Yes` : $localize`:@@common_lib.dialog_actions.no:No`,
      },
    ];
    // ZIP code and city share one line, and trim removes the blank that is left when one of them
    // is empty: '' and 'Town' give 'Town'.
    return [
      { label: company, text: address.companyName },
      { label: $localize`:@@org_admin.bookings.street:Street`, text: address.street },
      { label: $localize`:@@org_admin.bookings.town:ZIP code and city`, text: `${address.zipCode} ${address.city}`.trim() },
      { label: $localize`:@@org_admin.bookings.country:Country`, text: countryName(address.country, this.language) },
      { label: $localize`:@@org_admin.bookings.phone:Phone`, text: address.phone },
      ...(this.isPaid() ? invoice : []),
    ];
  });
}
