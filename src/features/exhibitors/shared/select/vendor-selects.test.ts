import { ChangeDetectionStrategy, Component, type Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { MatIconTestingModule } from '@angular/material/icon/testing';
import { OrgVendorId } from '@core/ids/org-ids';
import { provideStoreWith } from '@core/store/entity-store.testing';
import { searchApi } from '@repositories/search/search.api';
import { VendorMultiSelectComponent } from './vendor-multi-select.component';
import { VendorRoleMultiSelectComponent } from './vendor-role-multi-select.component';
import { vendorRoleOptions, type VendorRoleWhitelist } from './vendor-role-options';

const options = vendorRoleOptions({
  sponsorOrder: ['gold', 'unnamed'],
  sponsorLabels: new Map([['gold', 'Gold']]),
  vendorOrder: ['city'],
  vendorLabels: new Map([['city', 'Cities']]),
});

@Component({
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [ReactiveFormsModule, VendorMultiSelectComponent],
  template: `<kiv-org-admin-vendor-select-lib-multi-select orgId="org" [excluded]="own" [formControl]="control" />`,
})
class VendorsComponent {
  readonly own = OrgVendorId.make('org', 'own');
  readonly control = new FormControl<ReadonlySet<OrgVendorId>>(new Set([OrgVendorId.make('org', 'quayline')]));
}

@Component({
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [ReactiveFormsModule, VendorRoleMultiSelectComponent],
  template: `<kiv-org-admin-vendor-select-lib-vendor-role-multi-select [options]="options" [formControl]="control" />`,
})
class RolesComponent {
  readonly options = options;
  readonly control = new FormControl<VendorRoleWhitelist>({ sponsors: [], exhibitors: ['removed'] });
}

async function create<T>(component: Type<T>) {
  const sent: unknown[] = [];
  const vendors = ['quayline', 'own', 'pinegrid'].map((vendorId) => ({ vendorId, mtime: 1, name: `The ${vendorId}`, score: 1 }));
  TestBed.configureTestingModule({
    imports: [MatIconTestingModule],
    providers: [
      provideStoreWith((call, request) => {
        if (call.url !== searchApi.vendors.url) return { success: false };
        sent.push(request);
        return { success: true, results: vendors };
      }),
    ],
  });
  const fixture = TestBed.createComponent(component);
  document.body.append(fixture.nativeElement);
  await fixture.whenStable();
  const texts = (selector: string) => [...document.querySelectorAll(selector)].map((it) => it.textContent.trim());
  const act = async (element: Element | null | undefined, event: string) => {
    element!.dispatchEvent(new Event(event, { bubbles: true }));
    await fixture.whenStable();
  };
  const host = fixture.nativeElement as HTMLElement;
  const open = () => act(host.querySelector('input'), 'focusin');
  const pick = (label: string) =>
    act(
      [...document.querySelectorAll('mat-option')].find((it) => it.textContent.includes(label)),
      'click',
    );
  const drop = () => act(host.querySelector('[matChipRemove]'), 'click');
  const chips = () => texts('mat-chip-row');
  const placeholder = () => host.querySelector('input')!.placeholder;
  return { ...fixture.componentInstance, sent, open, pick, drop, chips, placeholder, offered: () => texts('mat-option') };
}

it('chooses exhibitors of an event', async () => {
  const { control, sent, open, pick, drop, chips, offered } = await create(VendorsComponent);
  expect(sent).toEqual([]);
  await open();
  expect(sent).toEqual([expect.objectContaining({ orgId: 'org', text: '', limit: 50, cursor: null })]);
  expect([chips(), offered()]).toEqual([['The quayline'], ['The pinegrid']]);

  await pick('pinegrid');
  expect(control.value).toEqual(new Set([OrgVendorId.make('org', 'quayline'), OrgVendorId.make('org', 'pinegrid')]));
  await drop();
  expect(control.value).toEqual(new Set([OrgVendorId.make('org', 'pinegrid')]));
  expect(chips()).toEqual(['The pinegrid']);
});

it('chooses categories, and keeps those that the event no longer has until they are removed', async () => {
  const { control, open, pick, drop, chips, placeholder, offered } = await create(RolesComponent);
  await open();
  expect([chips(), offered()]).toEqual([['Not available'], ['Sponsor:Gold', 'Exhibitor:Cities']]);
  await pick('Cities');
  await open();
  await pick('Gold');
  expect(control.value).toEqual({ sponsors: ['gold'], exhibitors: ['removed', 'city'] });

  control.setValue({ sponsors: [], exhibitors: ['removed'] });
  await open();
  await drop();
  expect([control.value, chips(), placeholder()]).toEqual([{ sponsors: [], exhibitors: [] }, [], 'All sponsors and exhibitors']);
});
