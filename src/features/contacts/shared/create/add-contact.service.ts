import { inject, Injectable } from '@angular/core';
import { linkErrorText } from '@core/hyperlinks/hyperlink-error';
import { LoginService } from '@core/session/login.service';
import { somethingWentWrong } from '@core/view-model/user-action';
import { SettingsLibRouteService } from '@navigation/screens/settings-lib-route.service';
import { BlockService } from '@repositories/block/block.service';
import type { AddressBookEntry } from '@repositories/contact/address-book-entry';
import { contactApi } from '@repositories/contact/contact.api';
import { ContactService } from '@repositories/contact/contact.service';
import { GenericDialogService } from '@ui-kit/dialogs/generic-dialog.service';
import type { Refusal } from '@ui-kit/error-notification/form-refusal';
import { combineLatest, first, map, type Observable, type ObservedValueOf, of, switchMap, tap } from 'rxjs';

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
    return this.isBlocked({ email: entry.email }).pipe(
      switchMap((isBlocked): Observable<Addition | string> => {
        if (isBlocked) return of(blockedText);
        return isBlocked === undefined ? of(somethingWentWrong) : this.contacts.manage([entry]);
      }),
    );
  }

  /** Whether the user has blocked somebody whom they choose. If so, tells them. Undefined if that cannot be known. */
  isBlocked(person: { readonly accountId: string } | { readonly email: string }): Observable<boolean | undefined> {
    if (!this.login.isLoggedIn()) return of(false); // with an edit link, nobody can be blocked
    const user = 'email' in person ? { email: person.email.toLowerCase() } : person;
    return combineLatest([this.blocks.listFirst, this.blocks.isAnyBlocked([user])]).pipe(
      first(([{ status }, isBlocked]) => isBlocked !== undefined || status === 'ERROR'),
      map(([, isBlocked]) => isBlocked),
      tap((isBlocked) => isBlocked && this.tell()),
    );
  }

  private tell(): void {
    this.dialogs
      .open({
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
    ? $localize`:@@directory_lib.create_contact.refused:This address cannot be added. Is it your own, or misspelt?`
    : linkErrorText(refusal);
}
