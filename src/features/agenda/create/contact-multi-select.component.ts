import { ChangeDetectionStrategy, Component, computed, forwardRef, inject, input } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { NG_VALUE_ACCESSOR } from '@angular/forms';
import { StatusArray } from '@core/store/status-array';
import { searchWords } from '@core/values/search-text';
import { type ContactModel, ContactService } from '@repositories/contact/contact.service';
import type { OptionSource, SelectOption } from '@ui-kit/controls/paged-select/option-source';
import { PagedSelectComponent } from '@ui-kit/controls/paged-select/paged-select.component';
import { SetAccessor } from '@ui-kit/controls/paged-select/set-accessor';
import { PortraitComponent } from '@ui-kit/images/portrait.component';
import { ChipsModule } from '@ui-kit/material/chips';
import { map, switchMap } from 'rxjs';

/** The people of a new meeting: `members` always take part, others can be chosen from the user's contacts. Its value are their account ids. */
@Component({
  selector: 'kiv-create-event-lib-contact-multi-select',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [ChipsModule, PagedSelectComponent, PortraitComponent],
  providers: [{ provide: NG_VALUE_ACCESSOR, useExisting: forwardRef(() => ContactMultiSelectComponent), multi: true }],
  template: `
    @if (people().length) {
      <div>
        <span class="label" id="kiv-members" i18n="@@create_event_lib.participants">Participants</span>
        <mat-chip-set role="list" class="members" aria-labelledby="kiv-members">
          @for (person of people(); track person.accountId) {
            <mat-chip role="listitem"
              ><mv-portrait matChipAvatar aria-hidden="true" size="24" [photo]="person.photo" />{{ person.nameOrEmail }}
              @if (!person.nameOrEmail) {
                <span class="mv-bone"></span>
              }
            </mat-chip>
          }
        </mat-chip-set>
      </div>
    }
    <mv-paged-select [source]="source()" [chosen]="chosen()" (add)="add($event)" (remove)="remove($event)" (left)="onTouched?.()">
      <ng-container i18n="@@create_event_lib.further_participants">Further participants</ng-container>
    </mv-paged-select>
  `,
  styleUrl: './contact-multi-select.component.scss',
})
export class ContactMultiSelectComponent extends SetAccessor<string> {
  private readonly contacts = inject(ContactService);

  /** Account ids. */
  readonly members = input<readonly string[]>([]);

  protected readonly people = toSignal(
    toObservable(this.members).pipe(
      switchMap((ids) =>
        this.contacts.contactModelArray(ids, true).pipe(
          // They are invited although their names are not known yet.
          map((found) =>
            found.flatMap((it, i) =>
              !it || it.isSpecialNetwork() ? { accountId: ids[i]!, nameOrEmail: '', photo: '' } : it.isNormal() ? it : [],
            ),
          ),
        ),
      ),
    ),
    { initialValue: [] },
  );

  protected readonly source = computed((): OptionSource<string> => {
    const members = this.members();
    return {
      search: (text) => {
        const words = searchWords(text);
        const isOffered = ({ accountId, isMyself, searchStr }: ContactModel) =>
          !isMyself && !members.includes(accountId) && words.every((word) => searchStr.includes(word));
        return this.contacts
          .ownContacts(true)
          .pipe(map(({ array, status }) => new StatusArray(array.filter(isOffered).map(optionOf), status)));
      },
      more: () => this.contacts.retryList(''),
      read: (ids) => this.contacts.contactModelArray(ids, true).pipe(map((found) => found.map((it) => it && optionOf(it)))),
    };
  });
}

function optionOf({ accountId, nameOrEmail, photo }: ContactModel): SelectOption<string> {
  return { id: accountId, label: nameOrEmail, photo };
}
