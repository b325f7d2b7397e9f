/*
 * Runs the adding of one contact for the form and reports it in two streams: `view` has the
 * progress and any refusal, `added` the success. The request goes through `AddContactService`,
 * which checks first whether the person is blocked.
 */
import { inject, Injectable } from '@angular/core';
import { type ActionState, UserAction } from '@core/view-model/user-action';
import { emailEntry } from '@repositories/contact/address-book-entry';
import { formRefusal } from '@ui-kit/error-notification/form-refusal';
import { ToastService } from '@ui-kit/toasts/toast.service';
import { type Observable, Subject } from 'rxjs';
import { AddContactService, addRefusal } from './add-contact.service';

export interface CreateContactEvent {
  readonly type: 'SUBMIT';
  readonly firstName: string;
  readonly lastName: string;
  readonly email: string;
}

@Injectable()
export class CreateContactViewModel {
  private readonly contacts = inject(AddContactService);
  private readonly toasts = inject(ToastService);

  private readonly adding = new UserAction();
  private readonly refused = formRefusal(addRefusal);
  /**
   * A plain subject replays nothing, so a listener must subscribe before the contact is added, as
   * the form does when it is created.
   */
  private readonly successes = new Subject<string | undefined>();

  readonly view: Observable<ActionState> = this.adding.state;
  /** Emits the id of the contact's account when the backend has added it. */
  readonly added: Observable<string | undefined> = this.successes;

  handle(event: CreateContactEvent): void {
    // Takes the type off, so that `emailEntry` gets the names and the address only.
    const { type, ...person } = event;
    switch (type) {
      case 'SUBMIT':
        return this.adding.run(() => this.contacts.add(emailEntry(person)), {
          done: ({ model }) => {
            void this.toasts.simple($localize`:@@contact_lib.manage.add_success_msg:Added to contacts`);
            // One entry was sent, so the first id is the one wanted. This comes after the toast,
            // as listeners close the dialog or leave the page.
            this.successes.next(model.add[0]);
          },
          refused: this.refused,
        });
    }
  }
}
