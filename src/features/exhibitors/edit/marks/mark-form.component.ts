import { ChangeDetectionStrategy, Component, computed } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, ReactiveFormsModule } from '@angular/forms';
import type { MarkLimits } from '@features/tags/shared/mark-views';
import { VendorMarkSelectComponent } from '@features/tags/shared/vendor-mark-select.component';
import { CraftSelection } from '@repositories/organization/tag-select/craft-selection';
import type { VendorUpdate } from '@repositories/vendor/vendor.api';
import { SegmentedFormComponent } from '@ui-kit/segmented-form/segmented-form.component';
import { MultiSelectComponent } from '@ui-kit/tags/select/multi-select.component';
import { map } from 'rxjs';
import { changedIds } from '../changed-ids';
import { SectionForm } from '../section-dialog';

const control = <T>(value: readonly T[]) => new FormControl(value, { nonNullable: true });

/** Where an exhibitor stands in the catalogues, what kind of company it is, and what it works on. */
@Component({
  selector: 'kiv-form-edit-vendor-lib-mark-form-dialog',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MultiSelectComponent, ReactiveFormsModule, SegmentedFormComponent, VendorMarkSelectComponent],
  template: `
    <kiv-segmented-form i18n-label="@@tag_lib.product.mark.select" label="Select product tags" [formGroup]="form" [save]="save">
      <div>
        @if (isOrganiser && data.organization.products.catalogs.length) {
          <p i18n="@@form_edit_vendor_lib.mark_limit.is_ignored">Editing as network admin, ignoring package limits.</p>
        }
        <form-vendor-mark-select
          [orgId]="orgId"
          [roles]="vendor.roles"
          [limit]="limit"
          [marks]="value().marks"
          [crafts]="crafts()"
          (markSelect)="change('marks', $event)"
          (craftSelect)="change('crafts', $event.toJson())"
        />
        @if (subjects.length) {
          <section>
            <h3 i18n="@@vendor_lib.filters.subjects">Fields of work</h3>
            <form-generic-multi-select [view]="subjectsView()" (tagsSelect)="change('subjects', $event)" />
          </section>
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
export class MarkFormComponent extends SectionForm {
  protected readonly vendor = this.data.vendorSource;
  protected readonly orgId = this.vendor.orgVendorId.orgId;
  /** The limits are not for organisers. */
  protected readonly isOrganiser = this.data.organization.iAmAdmin;
  protected readonly limit = this.isOrganiser ? undefined : this.packageLimits();

  protected readonly form = new FormGroup({
    marks: control(this.vendor.marks),
    crafts: control(this.vendor.crafts),
    subjects: control(this.vendor.subjects),
  });
  protected readonly value = toSignal(this.form.valueChanges.pipe(map(() => this.form.getRawValue())), {
    initialValue: this.form.getRawValue(),
  });
  protected readonly crafts = computed(() => CraftSelection.fromJson(this.value().crafts, this.orgId));

  protected readonly subjects = this.data.organization.subjects.map((tag) => ({
    tag,
    label: this.data.organization.subjectLabels.get(tag) ?? tag,
  }));
  protected readonly subjectsView = computed(() => ({
    title: $localize`:@@vendor_lib.filters.subjects:Fields of work`,
    options: this.subjects,
    selected: this.value().subjects,
  }));

  protected change<K extends keyof typeof this.form.controls>(field: K, value: (typeof this.form.controls)[K]['value']): void {
    const changed: FormControl = this.form.controls[field];
    changed.setValue(value);
    changed.markAsDirty();
  }

  protected changes(): VendorUpdate {
    const { marks, crafts, subjects } = this.form.getRawValue();
    const before = CraftSelection.fromJson(this.vendor.crafts, this.orgId);
    return {
      ...changedIds('marks', this.vendor.marks, marks),
      ...(before.equals(this.crafts()) ? {} : { crafts }),
      ...changedIds('businessAreas', this.vendor.subjects, subjects),
    };
  }

  private packageLimits(): MarkLimits | undefined {
    const { markLimits } = this.vendor.quota;
    return markLimits && new Map(markLimits.map(({ orgCatalogId, limit }) => [orgCatalogId, limit]));
  }
}
