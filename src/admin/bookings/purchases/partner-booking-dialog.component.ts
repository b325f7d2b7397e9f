/*
 * Shows the booking of a company and lets organisers edit and decide on it while it is still
 * requested. The dialog starts from the booking it was opened with and then follows the current
 * one from the purchase service, which drives the form, the facts and the buttons. A decision
 * first stores pending edits and is sent only if that succeeded. Once the booking is decided, the
 * form's fields turn into plain facts, and an accepted one offers the way to its exhibitor.
 */
import { ChangeDetectionStrategy, Component, computed, effect, inject, viewChildren } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ReactiveFormsModule } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { MAT_DIALOG_DATA, MatDialogRef } from '@angular/material/dialog';
import { RecordForm } from '@core/forms/record-form';
import { socialAddress } from '@core/links/social-link';
import { LocaleService } from '@core/locale/locale.service';
import type { TranslatedText } from '@core/locale/translated-text.api';
import { ClockService } from '@core/time/clock.service';
import type { Outcome, Reactions } from '@core/view-model/user-action';
import { socials } from '@features/exhibitors/shared/contact-form/contact-fields.component';
import { socialNetworks } from '@features/exhibitors/shared/contact-form/profile-fields';
import { VendorLogoComponent } from '@features/exhibitors/shared/profile/vendor-logo.component';
import { questionsTo } from '@features/exhibitors/shared/questions/questions';
import type { ZygoteChanges } from '@repositories/purchase/purchase.api';
import { type PartnerBooking, PurchaseService } from '@repositories/purchase/purchase.service';
import { VendorState } from '@repositories/vendor/vendor-zygote';
import { OptionsMultiSelectComponent } from '@ui-kit/controls/paged-select/options-multi-select.component';
import { answersTo } from '@ui-kit/custom-fields/answers';
import { type Fact, FactsComponent } from '@ui-kit/layout/facts.component';
import { MediaGalleryComponent } from '@ui-kit/media/media-gallery.component';
import { PortfolioComponent } from '@ui-kit/media/portfolio.component';
import { concatMap, type Observable, of } from 'rxjs';
import { CardFieldDirective } from '../../card/card-field.directive';
import { refusedChange } from '../../card/refused-change';
import { VendorFormDialogService } from '../../exhibitors/dialog/vendor-form-dialog.service';
import type { EventSource } from '../../frame/console-page';
import { type Decision, DialogFormComponent } from '../../card/dialog-form.component';
import { BillingAddressCardComponent } from './billing-address-card.component';
import { vendorStates } from './purchases.table';
import { zygoteFields } from './zygote-fields';

/**
 * The purchase is only the starting point for the service; what the dialog shows and sends is read
 * from its purchase signal. The event and the email are used as they were when the dialog was
 * opened.
 */
export interface PartnerBookingDialogData {
  readonly event: EventSource;
  readonly purchase: PartnerBooking;
  /** The buyer's, if it is known. */
  readonly email?: string;
}

/** Reviews the request of a company to take part: organisers change it, accept it, and then it is an exhibitor, or reject it. */
@Component({
  selector: 'mv-partner-booking-dialog',
  imports: [
    BillingAddressCardComponent,
    CardFieldDirective,
    FactsComponent,
    MatButton,
    MediaGalleryComponent,
    OptionsMultiSelectComponent,
    PortfolioComponent,
    ReactiveFormsModule,
    DialogFormComponent,
    VendorLogoComponent,
  ],
  template: `
    @let request = purchase().zygote;
    <mv-dialog-form
      [label]="name()"
      [state]="states[request.state]"
      [decisions]="isOpen() ? decisions : []"
      [form]="form"
      [templates]="templates()"
      [save]="isOpen() ? save : undefined"
      [refused]="refused"
    >
      @if (request.photo || request.backgroundImage) {
        <div class="pictures">
          @if (request.photo; as logo) {
            <mv-vendor-logo [logo]="logo" />
          }
          @if (request.backgroundImage; as background) {
            <img alt="" [src]="background" />
          }
        </div>
      }
      <mv-facts [facts]="facts()" />
      @if (request.gallery.items.length) {
        <kiv-media-gallery [mediaGallery]="request.gallery" />
      }
      @if (request.portfolio.items.length) {
        <kiv-media-lib-portfolio [portfolio]="request.portfolio" />
      }
      <kiv-billing-address-card [address]="request.billingAddress" />
      @if (isAccepted()) {
        <button dialogAction matButton="filled" type="button" (click)="openExhibitor()">
          <ng-container i18n="@@org_admin.bookings.open_exhibitor">Open exhibitor</ng-container>
        </button>
      }
    </mv-dialog-form>
    <ng-template mvCardField="businessAreas" let-control>
      <mv-options-multi-select [formControl]="control" [options]="areas">
        <ng-container i18n="@@vendor_lib.filters.subjects">Fields of work</ng-container>
      </mv-options-multi-select>
    </ng-template>
  `,
  styles: `
    button {
      margin-inline-start: auto;
    }

    .pictures {
      display: flex;
      gap: var(--mv-3);
      height: 96px;

      img {
        min-width: 0;
        border-radius: var(--mv-r-l);
        background: var(--mv-field);
        object-fit: cover;
      }
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PartnerBookingDialogComponent {
  /**
   * Has to stay the first field: clock, purchase and areas read it in their own initialisers,
   * which run in the order written.
   */
  private readonly data = inject<PartnerBookingDialogData>(MAT_DIALOG_DATA);
  private readonly purchases = inject(PurchaseService);
  private readonly exhibitors = inject(VendorFormDialogService);
  private readonly dialog = inject<MatDialogRef<unknown>>(MatDialogRef);
  private readonly locale = inject(LocaleService).locale;
  private readonly clock = inject(ClockService).of(this.data.event);

  /**
   * requireSync makes the signal hold a booking from the start, so nothing below has to deal with
   * a missing one. It also means that the service has to emit at once, or the dialog fails to
   * open.
   */
  protected readonly purchase = toSignal(this.purchases.current(this.data.purchase), { requireSync: true });
  protected readonly name = computed(() => this.textOf(this.purchase().zygote.name));
  /**
   * While this is true, the template passes the decisions and the save function to the dialog
   * form. Afterwards it passes an empty list and undefined, so a decided booking can be neither
   * changed nor decided again from here.
   */
  protected readonly isOpen = computed(() => this.purchase().zygote.state === VendorState.REQUESTED);
  protected readonly isAccepted = computed(() => this.purchase().zygote.state === VendorState.ACCEPTED);
  protected readonly form = new RecordForm(zygoteFields);
  /**
   * Finds the template for businessAreas in this component's own view, which the dialog form then
   * uses in place of that field's usual control.
   */
  protected readonly templates = viewChildren(CardFieldDirective);
  protected readonly states = vendorStates;
  /**
   * The choices are the subjects of the event, in its order. A subject without a label is offered
   * by its id, so it can still be selected.
   */
  protected readonly areas = this.data.event.subjects.map((id) => ({ id, label: this.data.event.subjectLabels.get(id) || id }));

  /**
   * Both run through decide, so edits made in the form are stored before a rejection as well as
   * before an acceptance.
   */
  protected readonly decisions: readonly Decision<ZygoteChanges>[] = [
    { label: $localize`:@@org_admin.bookings.reject:Reject`, isApproval: false, run: (changes) => this.decide(false, changes) },
    { label: $localize`:@@org_admin.bookings.accept:Accept`, isApproval: true, run: (changes) => this.decide(true, changes) },
  ];
  /**
   * Computed from the current booking, so the statements join the list as soon as it is no longer
   * open. Until then the form shows the same values, and they would appear twice.
   */
  protected readonly facts = computed((): readonly Fact[] => {
    const { zygote, reference, invoice, ctime } = this.purchase();
    // Falls back to the id when the event has no label for it, for example after 'gold' was booked
    // and its label is missing: the fact then reads 'gold'.
    const labelIn = (labels: ReadonlyMap<string, string>, id = '') => labels.get(id) || id;
    const { email = '', event } = this.data;
    // Which questions apply depends on the booked exhibitor and sponsor categories, so the answers
    // in customData are read against those of this booking. Fields and files are joined into one
    // list, fields first.
    const questions = questionsTo({ vendor: zygote.exhibitor, sponsor: zygote.sponsor }, event);
    return [
      { label: $localize`:@@org_admin.bookings.order_id:Booking order ID`, text: reference.purchaseOrderId },
      { label: $localize`:@@org_admin.bookings.invoice:Invoice number`, text: invoice?.invoiceNumber.label ?? '' },
      { label: $localize`:@@org_admin.bookings.date:Booking date`, text: this.clock.dateTimeAndZone(ctime) },
      { label: $localize`:@@org_admin.bookings.contact:Contact`, text: email, url: `mailto:${email}` },
      { label: $localize`:@@org_admin.bookings.exhibitor:Exhibitor`, text: labelIn(event.vendorLabels, zygote.exhibitor) },
      { label: $localize`:@@org_admin.bookings.sponsor:Sponsor`, text: labelIn(event.sponsorLabels, zygote.sponsor) },
      ...(this.isOpen() ? [] : this.statements()),
      ...socialNetworks.map((network) => ({
        label: socials[network].name,
        text: zygote[network],
        url: socialAddress(network, zygote[network], true),
      })),
      ...answersTo([...questions.fields, ...questions.files], zygote.customData),
    ];
  });

  constructor() {
    // Runs again with each new value of the booking, so the form follows what is stored, including
    // changes that come in while the dialog is open.
    effect(() => this.form.follow(this.purchase().zygote));
  }

  /**
   * An arrow function, as the template hands it on as a value and it must keep its this. It is
   * also the first step of decide.
   */
  protected readonly save = (changes: ZygoteChanges) => this.purchases.updateZygote(this.purchase(), changes);

  /**
   * Not each refusal carries a reason, hence the check with in before it is read. A conflict gets
   * its own message, as trying again would not help; other refusals get the common text for
   * changes.
   */
  protected readonly refused: Reactions['refused'] = (refusal) =>
    'reason' in refusal && refusal.reason === 'DecidePurchaseReason.CONFLICT'
      ? $localize`:@@org_admin.bookings.decided:Somebody else has decided on this already.`
      : refusedChange(refusal);

  /**
   * Closes this dialog first, so that the exhibitor's does not open on top of it. The button for
   * it appears only for an accepted booking.
   */
  protected openExhibitor(): void {
    this.dialog.close();
    this.exhibitors.open(this.data.event.orgId, this.purchase().orgVendorId);
  }

  /**
   * Picks the text for the organiser's own language, given the languages of the event.
   */
  private textOf(text: TranslatedText): string {
    return text.forReader(this.locale, this.data.event.locales);
  }

  /** What was changed has to be stored before, as the exhibitor is made of it. */
  private decide(isAccepted: boolean, changes: ZygoteChanges): Observable<Outcome> {
    // A function and not a ready call, so that the booking is read when the decision is sent,
    // which may be after a save, and not when the button is pressed.
    const decision = () => this.purchases.decide(this.purchase(), isAccepted);
    // Without edits there is nothing to store, and the decision goes out directly.
    if (!Object.keys(changes).length) return decision();
    // If storing ends in anything but SUCCESS, that outcome is returned as the result of the
    // decision, and the booking remains undecided. Running both at the same time could make an
    // exhibitor without the latest edits.
    return this.save(changes).pipe(concatMap((end): Observable<Outcome> => (end.status === 'SUCCESS' ? decision() : of(end))));
  }

  /** What the form shows while somebody has to decide. */
  private statements(): readonly Fact[] {
    // The labels come from the fields of the form, so a statement reads the same before and after
    // the decision. A field renamed in zygoteFields has to be renamed here too, as the lookups
    // assert that it exists.
    const { longName, description, businessAreas, email, phone, website } = this.purchase().zygote;
    const { label: areas } = zygoteFields['businessAreas']!;
    // The booking may name a subject that the event does not list; it is then shown by its id.
    // With a labelled Energy and an unlisted x7, the line reads "Energy, x7".
    const labelOf = (id: string) => this.areas.find((it) => it.id === id)?.label ?? id;
    return [
      { label: zygoteFields['longName']!.label, text: this.textOf(longName) },
      { label: zygoteFields['description']!.label, text: this.textOf(description) },
      { label: areas, text: businessAreas.map(labelOf).join(', ') },
      { label: zygoteFields['email']!.label, text: email, url: `mailto:${email}` },
      { label: zygoteFields['phone']!.label, text: phone },
      { label: zygoteFields['website']!.label, text: website, url: website },
    ];
  }
}
