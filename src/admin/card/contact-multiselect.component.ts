import { ChangeDetectionStrategy, Component, forwardRef, inject, input, signal } from '@angular/core';
import { toObservable } from '@angular/core/rxjs-interop';
import { NG_VALUE_ACCESSOR } from '@angular/forms';
import { OrgAccountId } from '@core/ids/org-ids';
import { StatusArray } from '@core/store/status-array';
import { searchWords } from '@core/values/search-text';
import { type ContactModel, ContactService } from '@repositories/contact/contact.service';
import { OrgContactService } from '@repositories/contact/org-contact.service';
import type { OptionSource, SelectOption } from '@ui-kit/controls/paged-select/option-source';
import { PagedSelectComponent } from '@ui-kit/controls/paged-select/paged-select.component';
import { ValueAccessor } from '@ui-kit/controls/value-accessor';
import { combineLatest, map, of } from 'rxjs';
import { adminOrgId } from '../frame/admin-org-id';

/** Nobody looks through a long list of names; typing some letters is quicker. */
const longestList = 15;

/** People chosen from the user's contacts: a form control of account ids. */
@Component({
  selector: 'form-contact-multiselect', // eslint-disable-line @angular-eslint/component-selector
  imports: [PagedSelectComponent],
  template: `
    <mv-paged-select
      [source]="source"
      [chosen]="accountIds()"
      [isDisabled]="isDisabled()"
      (add)="change([...accountIds(), $event])"
      (remove)="remove($event)"
      (left)="onTouched?.()"
      >{{ label() }}</mv-paged-select
    >
  `,
  providers: [{ provide: NG_VALUE_ACCESSOR, useExisting: forwardRef(() => ContactMultiselectComponent), multi: true }],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ContactMultiselectComponent extends ValueAccessor<readonly string[]> {
  readonly label = input.required<string>();

  private readonly orgId = adminOrgId();
  private readonly contacts = inject(ContactService);
  private readonly orgContacts = inject(OrgContactService);

  protected readonly accountIds = signal<readonly string[]>([]);
  private readonly chosen = toObservable(this.accountIds);

  protected readonly source: OptionSource<string> = {
    search: (text) => {
      const words = searchWords(text);
      return combineLatest([this.contacts.allContacts(true), this.chosen]).pipe(
        map(([{ array, status }, chosen]) => {
          const found = array.filter(
            ({ accountId, searchStr }) => !chosen.includes(accountId) && words.every((it) => searchStr.includes(it)),
          );
          const options = found
            .slice(0, longestList)
            .map(({ accountId, nameOrEmail, photo }) => ({ id: accountId, label: nameOrEmail, photo }));
          return new StatusArray(options, options.length === longestList ? 'COMPLETE' : status);
        }),
      );
    },
    more: () => this.contacts.retryList(''),
    read: (ids) =>
      combineLatest([
        this.contacts.contactModelArray(ids, true),
        this.orgId ? this.orgContacts.orgContactModelArray(OrgAccountId.addCommonOrgId(this.orgId, ids), true) : of([]),
      ]).pipe(map(([own, ofEvent]) => ids.map((id, i) => optionOf(id, this.orgId ? [own[i], ofEvent[i]] : [own[i]])))),
  };

  writeValue(accountIds: readonly string[] | null): void {
    this.accountIds.set(accountIds ?? []);
  }

  protected change(accountIds: readonly string[]): void {
    this.accountIds.set(accountIds);
    this.onChange?.(accountIds);
  }

  protected remove(accountId: string): void {
    this.change(this.accountIds().filter((it) => it !== accountId));
  }
}

/** Organisers also see people who are not their contacts. */
function optionOf(
  id: string,
  models: readonly (Pick<ContactModel, 'isNormal' | 'nameOrEmail' | 'photo'> | undefined)[],
): SelectOption<string> | undefined {
  const known = models.find((it) => it?.isNormal());
  if (known) return { id, label: known.nameOrEmail, photo: known.photo };
  return models.every((it) => it) ? { id, label: '' } : undefined;
}
