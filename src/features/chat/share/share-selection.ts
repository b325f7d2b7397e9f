import { Injectable } from '@angular/core';
import { ContactSelection } from '@features/contacts/shared/picker/contact-selection';

/** With whom the user is about to share a message. */
@Injectable({ providedIn: 'root' })
export class ShareSelection extends ContactSelection {}
