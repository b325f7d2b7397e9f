/*
 * Edits an exhibitor's marks, crafts and subjects in one form. `fields` says for each control how
 * its value is read from the stored exhibitor and how it becomes part of an update, and
 * `sectionForm` builds the base class from that. The selections in the template replace control
 * values, and `value` brings the edits back to the template as a signal.
 */
import { ChangeDetectionStrategy, Component, computed } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ReactiveFormsModule } from '@angular/forms';
import { FlagSet } from '@core/values/flag-set';
import type { MarkLimits } from '@features/tags/shared/mark-views';
import { VendorMarkSelectComponent } from '@features/tags/shared/vendor-mark-select.component';
import { CraftSelection } from '@repositories/organization/tag-select/craft-selection';
import type { VendorUpdate } from '@repositories/vendor/vendor.api';
import type { VendorSource } from '@repositories/vendor/vendor.service';
import { SegmentedFormComponent } from '@ui-kit/segmented-form/segmented-form.component';
import { MultiSelectComponent } from '@ui-kit/tags/select/multi-select.component';
import { sectionForm } from '../section-dialog';

/**
 * The keys are also the names of the controls in `form.group`, so `choose`, the template and
 * `value()` depend on them.
 */
const fields = {
  marks: {
    read: ({ marks }: VendorSource) => FlagSet.fromArray(marks),
    send: (marks: FlagSet): VendorUpdate => ({ marks: marks.toArray() }),
  },
  crafts: {
    // Needs the event's id besides the stored crafts, which is why the whole exhibitor is passed
    // to `read` and not just the one property.
    read: ({ crafts, orgVendorId }: VendorSource) => CraftSelection.fromJson(crafts, orgVendorId.orgId),
    send: (crafts: CraftSelection): VendorUpdate => ({ crafts: crafts.toJson() }),
  },
  subjects: {
    read: ({ subjects }: VendorSource) => FlagSet.fromArray(subjects),
    // The update calls this property `businessAreas`, although the exhibitor is read with
    // `subjects`. Using the same name on both sides would break one of them.
    send: (subjects: FlagSet): VendorUpdate => ({ businessAreas: subjects.toArray() }),
  },
};

/** Where an exhibitor stands in the catalogues, what kind of company it is, and what it works on. */
@Component({
  selector: 'kiv-form-edit-vendor-lib-mark-form-dialog',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MultiSelectComponent, ReactiveFormsModule, SegmentedFormComponent, VendorMarkSelectComponent],
  template: `
    <kiv-segmented-form i18n-label="@@tag_lib.product.mark.select" label="Select product tags" [formGroup]="form.group" [save]="save">
      <div>
        @if (isOrganiser && data.organization.products.catalogs.length) {
          <p i18n="@@form_edit_vendor_lib.mark_limit.is_ignored">Editing as network admin, ignoring package limits.</p>
        }
        <form-vendor-mark-select
          #tags
          [orgId]="orgId"
          [roles]="vendor.roles"
          [limit]="limit"
          [marks]="value().marks.toArray()"
          [crafts]="value().crafts"
          (markSelect)="choose('marks', $event)"
          (craftSelect)="form.group.controls.crafts.setValue($event)"
        />
        @if (subjects.length) {
          <section>
            <h3 i18n="@@vendor_lib.filters.subjects">Fields of work</h3>
            <form-generic-multi-select [view]="subjectsView()" (tagsSelect)="choose('subjects', $event)" />
          </section>
        } @else if (tags.isEmpty()) {
          <p i18n="@@form_edit_vendor_lib.marks.none">The organisers have not added any tags yet.</p>
        }
      </div>
    </kiv-segmented-form>
  `,
  styles: `
    div {
      display: grid;
      grid-template-columns: minmax(0, 1fr);
      gap: var(--mv-5);
      padding: var(--mv-5) 28px;
    }

    :host-context(.mv-full-screen) div {
      padding: var(--mv-5) var(--mv-4);
    }

    h3 {
      margin-bottom: var(--mv-2);
      color: var(--mv-ink);
      font: var(--mv-title-s);
    }

    p {
      color: var(--mv-muted);
      font: var(--mv-body-s);
    }
  `,
})
export class MarkFormComponent extends sectionForm(fields) {
  /**
   * The initialisers below build on each other from top to bottom: `orgId` and `packageLimits`
   * need `vendor`, and `limit` needs `isOrganiser` as well. Moving this line below them would
   * leave them with undefined.
   */
  protected readonly vendor = this.data.vendorSource;
  protected readonly orgId = this.vendor.orgVendorId.orgId;
  /** The limits are not for organisers. */
  protected readonly isOrganiser = this.data.organization.iAmAdmin;
  /**
   * Undefined stands for no limits, be it for an organiser or for a quota without `markLimits`.
   */
  protected readonly limit = this.isOrganiser ? undefined : this.packageLimits();

  /**
   * `requireSync` makes Angular throw unless `edits` emits at once on subscription. In return the
   * signal is never undefined, and the template can read `value().marks` without a check.
   */
  protected readonly value = toSignal(this.form.edits, { requireSync: true });

  /**
   * Built once from the organisation's subjects. A subject without an entry in `subjectLabels` is
   * shown by its own tag.
   */
  protected readonly subjects = this.data.organization.subjects.map((tag) => ({
    tag,
    label: this.data.organization.subjectLabels.get(tag) ?? tag,
  }));
  /**
   * Computed again after an edit, so the options chosen follow the form. Only `selected` changes,
   * since the options are fixed.
   */
  protected readonly subjectsView = computed(() => ({
    title: $localize`:@@vendor_lib.filters.subjects:Fields of work`,
    options: this.subjects,
    selected: this.value().subjects.toArray(),
  }));

  /**
   * Takes the complete new selection, not a difference: with 'a' and 'b' chosen, passing only 'b'
   * removes 'a'. Crafts do not come through here, because their control holds a `CraftSelection`
   * and is set directly in the template.
   */
  protected choose(field: 'marks' | 'subjects', tags: readonly string[]): void {
    this.form.group.controls[field].setValue(FlagSet.fromArray(tags));
  }

  private packageLimits(): MarkLimits | undefined {
    const { markLimits } = this.vendor.quota;
    // Keyed by catalogue. If an id came twice, the later limit would win. An empty list still
    // gives a map, though one without entries.
    return markLimits && new Map(markLimits.map(({ orgCatalogId, limit }) => [orgCatalogId, limit]));
  }
}
