import { Injectable } from '@angular/core';
import { ContactSelection } from '@features/contacts/shared/picker/contact-selection';

/** Whom the user is about to add to a meeting. */
@Injectable({ providedIn: 'root' })
export class InviteSelection extends ContactSelection {}
