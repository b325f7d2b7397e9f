import { ChangeDetectionStrategy, Component, computed, inject, input, linkedSignal, output } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { OrgVendorId } from '@core/ids/org-ids';
import { VendorService } from '@repositories/vendor/vendor.service';
import { map, of, switchMap } from 'rxjs';
import type { StepEvent, StepView } from '../../flow/onboard-step';
import { StepFrameComponent } from '../../frame/step-frame.component';
import { type Choice, ChoicesComponent } from './choices.component';

/** Asks for which exhibitors the user works. */
@Component({
  selector: 'kiv-onboard-lib-step-vendor-staff',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [ChoicesComponent, StepFrameComponent],
  template: `
    <kiv-onboard-lib-step-frame
      [view]="view()"
      (action)="action.emit($event)"
      (next)="action.emit({ type: 'SUBMIT', answers: { vendors: chosen() } })"
    >
      <h1 i18n="@@onboard_lib.step_vendor_staff.title">Do you work for an exhibitor?</h1>
      <p i18n="@@onboard_lib.step_vendor_staff.desc">You will be on their page. If none applies, just go on.</p>
      <kiv-onboard-lib-choices
        [isMultiple]="true"
        label="Exhibitors"
        i18n-label="@@onboard_lib.step_vendor_staff.label"
        [choices]="choices()"
        [chosen]="chosen()"
        (choose)="toggle($event)"
      />
    </kiv-onboard-lib-step-frame>
  `,
})
export class OnboardStepVendorStaffComponent {
  private readonly vendors = inject(VendorService);

  readonly view = input.required<StepView<'VENDOR_STAFF'>>();
  readonly action = output<StepEvent>();

  private readonly known = computed(() => this.view().answers.vendors);
  protected readonly chosen = linkedSignal(this.known);
  private readonly ids = computed(() => {
    const { organization, step } = this.view();
    return organization ? [...new Set(step.vendorIds)].map((id) => OrgVendorId.make(organization.orgId, id)) : [];
  });
  protected readonly choices = toSignal(
    toObservable(this.ids).pipe(
      switchMap((ids) => (ids.length ? this.vendors.vendorProjectionArray(ids, true) : of([]))),
      map((vendors) =>
        vendors.flatMap((it): Choice[] => (it?.isNormal() ? [{ key: it.orgVendorId.vendorId, label: it.name, logo: it.photo }] : [])),
      ),
    ),
    { initialValue: [] },
  );

  protected toggle(vendorId: string): void {
    const others = this.chosen().filter((it) => it !== vendorId);
    this.chosen.set(others.length < this.chosen().length ? others : [...others, vendorId]);
  }
}
