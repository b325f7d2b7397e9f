/*
 * Fills and saves the dialog in which an organiser creates or edits an exhibitor. The parameters
 * select the event and, if it exists already, the exhibitor; view joins what is stored into one
 * record and, as a side effect, hands it to versions, which holds the form. The form is therefore
 * filled only while view has a subscriber. Saving goes back through versions, which supplies the
 * changes, and ends in a creation or an update whose last state is put into words. The order of
 * the fields matters: form needs versions, refused needs form, and view needs params.
 */
import { inject, Injectable, Injector, runInInjectionContext } from '@angular/core';
import { NewRecord } from '@core/forms/new-record';
import { OrgVendorId } from '@core/ids/org-ids';
import { LocaleNameService } from '@core/locale/locale-name.service';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { OnlineFacade } from '@core/requests/online.facade';
import { type Absence, absenceOf } from '@core/store/absence';
import type { Mutation } from '@core/store/mutation';
import { wholeList } from '@core/store/whole-list';
import { inWords, type Outcome } from '@core/view-model/user-action';
import { WidgetParams } from '@core/view-model/widget-params';
import { CatalogService } from '@repositories/catalog/catalog.service';
import { CraftConfigService } from '@repositories/craft-config/craft-config.service';
import { OrganizationService } from '@repositories/organization/organization.service';
import { ProductService } from '@repositories/product/product.service';
import { MeetingsAheadService } from '@repositories/spot/meetings-ahead.service';
import { spotApi } from '@repositories/spot/spot.api';
import { PerkService } from '@repositories/vendor/perk.service';
import type { VendorUpdate } from '@repositories/vendor/vendor.api';
import { type VendorProjection, VendorService, type VendorSource } from '@repositories/vendor/vendor.service';
import { DeletionService } from '@ui-kit/dialogs/deletion.service';
import { combineLatest, distinctUntilChanged, first, map, type Observable, of, scan, startWith, switchMap, takeLast, tap } from 'rxjs';
import { FormVersions } from '../../card/form-versions';
import { refusedForm } from '../../card/refused-change';
import { newVendor, vendorCreation, vendorFields, type VendorRecord, withVendorProposal } from './vendor-fields';

export interface VendorFormParams {
  readonly orgId: string;
  /** Absent for a new exhibitor. */
  readonly orgVendorId?: OrgVendorId;
}

export type VendorFormView =
  | { readonly absence: Absence }
  /** `stored` is absent for a new exhibitor. */
  | (VendorRecord & { readonly absence?: undefined; readonly stored?: VendorSource });

@Injectable()
export class VendorFormViewModel {
  private readonly http = inject(HttpApiCallService);
  private readonly connectedAt = inject(OnlineFacade).connectedAt;
  private readonly catalogs = inject(CatalogService);
  private readonly crafts = inject(CraftConfigService);
  private readonly organizations = inject(OrganizationService);
  private readonly perks = inject(PerkService);
  private readonly vendors = inject(VendorService);
  private readonly products = inject(ProductService);
  private readonly meetings = inject(MeetingsAheadService);
  private readonly deletion = inject(DeletionService);
  private readonly injector = inject(Injector);
  private readonly localeNames = inject(LocaleNameService);
  private readonly languages = this.localeNames.availableContent().map((value) => ({ value, label: this.localeNames.translated(value) }));

  /**
   * The callbacks read params when they run, not when this field is set up, which is why params
   * can be declared further down. Once there is a record, changes go to its own id, because the
   * parameters still hold none for a new exhibitor.
   */
  private readonly vendor = new NewRecord({
    create: (fields: VendorUpdate, progressId) =>
      this.vendors.create({ orgId: this.params.value.orgId, ...vendorCreation(fields) }, progressId),
    change: (made, changes) => this.vendors.updateAsOrganiser(made.getId(), changes),
  });

  readonly params = new WidgetParams<VendorFormParams>();
  readonly versions = new FormVersions<VendorRecord, VendorUpdate, typeof vendorFields>(vendorFields);
  readonly form = this.versions.official;
  private readonly refused = refusedForm(this.form);

  /**
   * Waits until each of the five sources has emitted once. The scan starts afresh with new
   * parameters, so what was shown for one exhibitor does not hide the absence of the next. An
   * absence that comes first gives way to the data that follows it.
   */
  readonly view: Observable<VendorFormView> = this.params.changes.pipe(
    switchMap(({ orgId, orgVendorId }) =>
      combineLatest([
        this.organizations.organizationSource(orgId, true),
        this.perks.list(orgId, true),
        orgVendorId ? this.vendors.vendorSource(orgVendorId, true) : of(undefined),
        orgVendorId ? this.tables(orgVendorId) : of([]),
        this.hasTags(orgId),
      ]).pipe(
        map(([event, perks, stored, tables, hasTags]): VendorFormView => {
          // The event is checked before the exhibitor, so if both are absent, the absence of the
          // event is reported.
          if (!event?.isNormal()) return { absence: absenceOf(event) };
          if (orgVendorId && !stored?.isNormal()) return { absence: absenceOf(stored) };
          // This callback runs when data arrives, outside any injection context, so newVendor gets
          // one explicitly.
          return {
            ...{ event, stored, tables, hasTags, languages: this.languages },
            vendor: stored ?? runInInjectionContext(this.injector, () => newVendor(event)),
            perks: perks.array.map((perk) => ({ value: perk.getId().perkId, label: perk.name })),
          };
        }),
        // When the exhibitor is deleted meanwhile, what was typed stays on the screen.
        scan((shown, next) => (next.absence && !shown.absence ? shown : next)),
      ),
    ),
    tap((view) => {
      // An absence does not reach versions, so the form keeps the record it last got.
      if (view.absence) return;
      // What was entered by the edit link, and no organiser has decided on.
      const { form, needsApproval } = view.stored ?? {};
      const record = { ...view, vendor: withVendorProposal(view.vendor) };
      // A proposal is passed along only if approval is needed and a form was sent. Otherwise
      // undefined says that there is just the official version.
      this.versions.follow(view, needsApproval && form ? { record, editor: form.editor, time: form.mtime } : undefined);
    }),
  );

  /** Makes the version that shows the official one. A new exhibitor is created, and published if it should be. */
  save(isPublished: boolean): Observable<Outcome> {
    // There are three ways out: a new exhibitor is sent with all its fields, the official version
    // with its changes alone, and an approval with its changes plus discardForm, after the
    // organiser has been asked about what gets lost.
    return this.versions.save((changes, isApproval) => {
      const { orgVendorId } = this.params.value;
      // This is the one case in which isPublished counts. For an existing exhibitor the argument
      // is ignored.
      if (!orgVendorId) return this.follow(this.vendor.save({ ...this.form.all(), isPublished }));
      if (!isApproval) return this.update(changes);
      return this.deletion.saveIfAgreed(
        async () => this.versions.lossByApproval(),
        () => this.update({ ...changes, discardForm: true }),
        () => this.versions.isOvertaken,
      );
    });
  }

  /**
   * Needs an existing exhibitor. With no changes nothing is sent, and the outcome is undefined at
   * once. An approval without changes is still sent, because discardForm makes the object
   * non-empty.
   */
  update(changes: VendorUpdate): Observable<Outcome> {
    return Object.keys(changes).length
      ? this.follow(this.vendors.updateAsOrganiser(this.params.value.orgVendorId!, changes))
      : of(undefined);
  }

  /** Who and what belongs to the exhibitor. Undefined stands for a number that cannot be read. */
  async concerned(): Promise<{ readonly meetings?: number; readonly people: number; readonly products?: number }> {
    const id = this.params.value.orgVendorId!;
    // Both are read at the same time, as neither needs the other.
    const [meetings, products] = await Promise.all([this.meetings.ofExhibitor(id), wholeList(this.products.listVendor(id, true))]);
    // An empty product list counts as 0, while a list that is undefined leaves the number
    // undefined. The staff is counted from the form's source, with 0 if none is loaded yet.
    return { meetings, people: this.form.source?.vendor.staff.length ?? 0, products: products?.length };
  }

  remove(): Observable<Outcome> {
    return this.vendors.remove(this.params.value.orgVendorId!);
  }

  /**
   * Reloads the two sources whose absence the view can report. A new exhibitor has just the event.
   */
  retry(): void {
    const { orgId, orgVendorId } = this.params.value;
    this.organizations.reload([orgId]);
    if (orgVendorId) this.vendors.reload([orgVendorId]);
  }

  /**
   * Ignores the states on the way and judges the last one, so nothing is emitted before the change
   * completes.
   */
  private follow(change: Observable<Mutation<VendorProjection>>): Observable<Outcome> {
    return change.pipe(
      takeLast(1),
      switchMap((end) => {
        // A conflict that names another exhibitor gets a message of its own with that exhibitor's
        // name. Any other end, including a conflict without a vendorId, goes through inWords.
        const holder = end.status === 'ERROR' && end.reason?.endsWith('.CONFLICT') ? end.extra?.vendorId : undefined;
        return holder ? this.takenBy(`${holder}`) : of(inWords(end, this.refused));
      }),
    );
  }

  private takenBy(vendorId: string): Observable<string> {
    return this.vendors.vendorProjection(OrgVendorId.make(this.params.value.orgId, vendorId), true).pipe(
      first((vendor) => !!vendor),
      map((vendor) => $localize`:@@org_admin.vendor_form.ext_id_taken:${vendor!.name}:exhibitor: has this external ID already.`),
    );
  }

  /** True until it is known. */
  private hasTags(orgId: string): Observable<boolean> {
    // While either list is not COMPLETE the answer is true. After that it takes at least one
    // craft, or a catalog whose markSelect is not empty.
    return combineLatest([this.catalogs.list(orgId, true), this.crafts.list(orgId, true)]).pipe(
      map(
        ([catalogs, crafts]) =>
          [catalogs, crafts].some(({ status }) => status !== 'COMPLETE') ||
          crafts.array.length > 0 ||
          catalogs.array.some(({ markSelect }) => markSelect.length),
      ),
      distinctUntilChanged(),
    );
  }

  /**
   * Reads the tables at each connection; a new one drops a request still under way. A failed reply
   * gives null, which passes through the second map untouched, and a spot without a name becomes
   * an empty string. The leading undefined lets the view appear before the first reply.
   */
  private tables({ orgId, vendorId }: OrgVendorId): Observable<VendorRecord['tables']> {
    return this.connectedAt.pipe(
      switchMap(() => this.http.post(spotApi.owned, { orgId, vendorId, profileId: null })),
      map((reply) => (reply.success ? reply.models.filter(({ owners }) => owners?.some((it) => it.isVip)) : null)),
      map((spots) => spots && spots.map(({ name = '' }) => name)),
      startWith(undefined),
    );
  }
}
