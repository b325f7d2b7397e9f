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
import { combineLatest, first, type Observable, type ObservedValueOf, of, switchMap } from 'rxjs';

type Addition = ObservedValueOf<ReturnType<ContactService['manage']>>;

/** Adds somebody to the address book by e-mail address, but nobody whom the user has blocked. */
@Injectable({ providedIn: 'root' })
export class AddContactService {
  private readonly contacts = inject(ContactService);
  private readonly blocks = inject(BlockService);
  private readonly login = inject(LoginService);
  private readonly settings = inject(SettingsLibRouteService);
  private readonly dialogs = inject(GenericDialogService);

  /** The outcome of a `UserAction`. */
  add(entry: AddressBookEntry): Observable<Addition | string> {
    if (!this.login.isLoggedIn()) return this.contacts.manage([entry]); // with an edit link, nobody can be blocked
    return combineLatest([this.blocks.listFirst, this.blocks.isAnyBlocked([{ email: entry.email.toLowerCase() }])]).pipe(
      first(([{ status }, isBlocked]) => isBlocked !== undefined || status === 'ERROR'),
      switchMap(([, isBlocked]): Observable<Addition | string> => {
        if (isBlocked) return of(this.refuse());
        return isBlocked === undefined ? of(somethingWentWrong) : this.contacts.manage([entry]);
      }),
    );
  }

  private refuse(): string {
    const text = $localize`:@@contact_lib.blocked:You cannot add this user because you have blocked them. Unblock to re-add.`;
    this.dialogs
      .open({
        text,
        cancelButton: { label: $localize`:@@cancel:Cancel` },
        submitButton: { label: $localize`:@@map_lib.gps.popup_submit_button_label.open_settings:Open Settings`, action: 'SETTINGS' },
      })
      .subscribe((answer) => answer === 'SETTINGS' && this.settings.gotoLogin());
    return text;
  }
}

/** Why somebody could not be added, in words. */
export function addRefusal(refusal: Refusal): string {
  return refusal.reason === contactApi.manage.reasonEnum.BAD_REQUEST
    ? $localize`:@@directory_lib.create_contact.refused:This address cannot be added. Is it your own, or misspelt?`
    : linkErrorText(refusal);
}
