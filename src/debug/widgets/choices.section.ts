import { ChangeDetectionStrategy, Component, signal } from '@angular/core';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { IncrementalSearch } from '@core/store/incremental-search';
import { VendorRoleMultiSelectComponent } from '@features/exhibitors/shared/select/vendor-role-multi-select.component';
import { vendorRoleOptions, type VendorRoleWhitelist } from '@features/exhibitors/shared/select/vendor-role-options';
import {
  fixedOptions,
  matchingOptions,
  type OptionSource,
  searchedOptions,
  type SelectOption,
} from '@ui-kit/controls/paged-select/option-source';
import { PagedSelectComponent } from '@ui-kit/controls/paged-select/paged-select.component';
import { delay, map, NEVER, of, timer } from 'rxjs';
import { SampleComponent } from './sample.component';

const firstNames = ['Ingrid', 'Paul', 'Tessa', 'Mateo', 'Yuki', 'Amara', 'Jonas', 'Leila', 'Noor', 'Oskar', 'Priya', 'Rafael'];
const lastNames = ['Solheim', 'Okonjo', 'Brandt', 'Wintermoor', 'Adeyami', 'Castellan', 'Lindqvist', 'Marchetti', 'Novak', 'Tanaka'];
const people = lastNames.flatMap((lastName) =>
  firstNames.map((firstName) => ({ id: `${firstName} ${lastName}`, label: `${firstName} ${lastName}`, photo: 'people/anybody.svg' })),
);
const pageSize = 20;

/** Answers as slowly as a backend. */
const search = new IncrementalSearch(({ text }: { readonly text?: string }, cursor) => {
  const [found, start] = [matchingOptions(people, text ?? ''), Number(cursor)];
  const end = start + pageSize;
  return of({ results: found.slice(start, end), cursor: String(end), more: end < found.length }).pipe(delay(600));
}, NEVER);

const failing = new IncrementalSearch<{ readonly text?: string }, SelectOption<string>>(() => timer(600).pipe(map(() => undefined)), NEVER);

const read = fixedOptions(people).read;
const personOf = (person: SelectOption<string>) => person;

@Component({
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [PagedSelectComponent, ReactiveFormsModule, SampleComponent, VendorRoleMultiSelectComponent],
  template: `
    <mv-sample caption="Some of many: type, or scroll to the end of the list for more">
      <div class="fields">
        <mv-paged-select [source]="people" [chosen]="chosen()" (add)="add($event)" (remove)="remove($event)">Speakers</mv-paged-select>
        <mv-paged-select isSingle [source]="people" [chosen]="one()" (add)="one.set([$event])" (remove)="one.set([])">
          Moderator
        </mv-paged-select>
        <mv-paged-select isDisabled [source]="people" [chosen]="['Paul Okonjo']">Disabled</mv-paged-select>
        <mv-paged-select [source]="failing" [chosen]="[]">Without a connection</mv-paged-select>
      </div>
    </mv-sample>
    <mv-sample caption="Categories of exhibitors">
      <div class="fields">
        <kiv-org-admin-vendor-select-lib-vendor-role-multi-select [options]="roleOptions" [formControl]="roles" />
      </div>
    </mv-sample>
  `,
  styles: `
    .fields {
      display: grid;
      grid-template-columns: repeat(auto-fill, minmax(min(100%, 320px), 1fr));
      gap: var(--mv-4) var(--mv-5);
      align-items: start;
    }
  `,
})
export class ChoicesSection {
  protected readonly people: OptionSource<string> = { ...searchedOptions(search, {}, personOf), read };
  protected readonly failing: OptionSource<string> = { ...searchedOptions(failing, {}, personOf), read };
  protected readonly chosen = signal<readonly string[]>(['Ingrid Solheim', 'Tessa Brandt']);
  protected readonly one = signal<readonly string[]>(['Yuki Tanaka']);
  protected readonly roles = new FormControl<VendorRoleWhitelist>({ sponsors: [], exhibitors: [] });
  protected readonly roleOptions = vendorRoleOptions({
    sponsorOrder: ['gold', 'silver'],
    sponsorLabels: new Map([
      ['gold', 'Gold'],
      ['silver', 'Silver'],
    ]),
    vendorOrder: ['start-up', 'city'],
    vendorLabels: new Map([
      ['start-up', 'Start-ups'],
      ['city', 'Cities'],
    ]),
  });

  protected add(id: string): void {
    this.chosen.update((ids) => [...ids, id]);
  }

  protected remove(id: string): void {
    this.chosen.update((ids) => ids.filter((it) => it !== id));
  }
}
