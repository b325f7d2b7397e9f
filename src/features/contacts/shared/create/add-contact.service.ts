import { inject, Injectable } from '@angular/core';
import { type Refusal, refusalWords } from '@core/requests/refusal';
import { LoginService } from '@core/session/login.service';
import { somethingWentWrong } from '@core/view-model/user-action';
import { SettingsLibRouteService } from '@navigation/screens/settings-lib-route.service';
import { BlockService } from '@repositories/block/block.service';
import type { AddressBookEntry } from '@repositories/contact/address-book-entry';
import { contactApi } from '@repositories/contact/contact.api';
import { ContactService } from '@repositories/contact/contact.service';
import { GenericDialogService } from '@ui-kit/dialogs/generic-dialog.service';
import { first, from, map, mergeMap, type Observable, type ObservedValueOf, of, switchMap, tap } from 'rxjs';

const blockedText = $localize`:@@contact_lib.blocked:You cannot add this user because you have blocked them. Unblock to re-add.`;

type Addition = ObservedValueOf<ReturnType<ContactService['manage']>>;

/** Adds somebody to the address book by e-mail address. Knows whom the user has blocked, as they are not to be added anywhere by accident. */
@Injectable({ providedIn: 'root' })
export class AddContactService {
  private readonly contacts = inject(ContactService);
  private readonly blocks = inject(BlockService);
  private readonly login = inject(LoginService);
  private readonly settings = inject(SettingsLibRouteService);
  private readonly dialogs = inject(GenericDialogService);

  /** The outcome of a `UserAction`. */
  add(entry: AddressBookEntry): Observable<Addition | string> {
    return this.unlessBlocked([entry], () => this.contacts.manage([entry]));
  }

  /**
   * Sends something to people whom the user has chosen. Only now the backend is asked about those who are known by e-mail address alone:
   * until then, the addresses in a phone stay there.
   */
  unlessBlocked<T>(people: readonly AddressBookEntry[], send: () => Observable<T>): Observable<T | string> {
    return from(people.filter(({ accountId }) => !accountId)).pipe(
      mergeMap(({ email, nameOrEmail }) => this.isBlocked({ email }, nameOrEmail)),
      first((isBlocked) => isBlocked !== false, false),
      switchMap((isBlocked): Observable<T | string> => {
        if (isBlocked) return of(blockedText);
        return isBlocked === undefined ? of(somethingWentWrong) : send();
      }),
    );
  }

  /** Whether the user has blocked somebody whom they choose. If so, tells them. Undefined if that cannot be known. */
  isBlocked(person: { readonly accountId: string } | { readonly email: string }, name?: string): Observable<boolean | undefined> {
    if (!this.login.isLoggedIn()) return of(false); // with an edit link, nobody can be blocked
    const user = 'email' in person ? { email: person.email.toLowerCase() } : person;
    return this.blocks.isAnyBlocked([user]).pipe(
      first((isBlocked) => isBlocked !== 'LOADING'),
      map((isBlocked) => (isBlocked === 'FAILED' ? undefined : isBlocked)),
      tap((isBlocked) => isBlocked && this.tell(name)),
    );
  }

  private tell(title?: string): void {
    this.dialogs
      .open({
        title,
        text: blockedText,
        cancelButton: { label: $localize`:@@cancel:Cancel` },
        submitButton: { label: $localize`:@@map_lib.gps.popup_submit_button_label.open_settings:Open Settings`, action: 'SETTINGS' },
      })
      .subscribe((answer) => answer === 'SETTINGS' && this.settings.gotoLogin());
  }
}

/** Why somebody could not be added, in words. */
export function addRefusal(refusal: Refusal): string {
  return refusal.reason === contactApi.manage.reasonEnum.BAD_REQUEST
    ? $localize`:@@directory_lib.create_contact.refused:This address cannot be added. Check the spelling, and do not use your own address.`
    : refusalWords(refusal);
}
