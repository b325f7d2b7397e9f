import { inject, Injectable } from '@angular/core';
import { isSame } from '@core/forms/merge';
import type { OrgVendorId } from '@core/ids/org-ids';
import { TranslatedText, type TranslatedTextJson } from '@core/locale/translated-text.api';
import { AccountStorageService } from '@core/session/account-storage.service';
import type { VendorSource } from '@repositories/vendor/vendor.service';
import { map, type Observable, startWith, Subject } from 'rxjs';
import { contactFields, profileFields, type VendorTexts } from '../contact-form/profile-fields';

const fields = { name: profileFields.name, description: profileFields.description, ...contactFields };

export type SubmittedField = keyof typeof fields;
type Values = { readonly [F in SubmittedField]?: string | TranslatedTextJson };

/** What was entered by an edit link. */
export interface SubmittedEdits {
  /** An organiser has to decide on it. */
  readonly waiting: Values;
  /** The organisers have decided otherwise. */
  readonly rejected: Values;
}

const none: SubmittedEdits = { waiting: {}, rejected: {} };
const keyOf = (id: OrgVendorId) => `Mivora-submitted-${id}` as const;

/**
 * Knows which entries wait for an organiser, and which were rejected. The backend forgets an entry with the decision on it, so the device
 * keeps it until the user has read of it.
 */
@Injectable({ providedIn: 'root' })
export class SubmittedEditsService {
  private readonly storage = inject(AccountStorageService);
  private readonly readings = new Subject<void>();

  edits(vendor: VendorSource): Observable<SubmittedEdits> {
    return this.readings.pipe(
      startWith(undefined),
      map(() => {
        const edits = after(this.stored(vendor.orgVendorId), vendor);
        this.store(vendor.orgVendorId, edits);
        return edits;
      }),
    );
  }

  /** The user has read what was rejected. */
  markAsRead(id: OrgVendorId): void {
    this.store(id, { ...this.stored(id), rejected: {} });
    this.readings.next();
  }

  private stored(id: OrgVendorId): SubmittedEdits {
    return this.storage.get<SubmittedEdits>(keyOf(id)) ?? none;
  }

  private store(id: OrgVendorId, edits: SubmittedEdits): void {
    if (isSame(edits, none)) this.storage.del(keyOf(id));
    else this.storage.set(keyOf(id), edits);
  }
}

function after(before: SubmittedEdits, vendor: VendorSource): SubmittedEdits {
  const official = valuesOf(vendor);
  const waiting = vendor.needsApproval && vendor.form ? valuesOf(vendor.form) : {};
  // Until an organiser decides, it has an editor, and what is gone was taken back.
  const decided = vendor.needsApproval || vendor.form?.editor ? {} : before.waiting;
  const isOpen = ([name, value]: [string, unknown]) => !(name in waiting) && !isSame(value, Reflect.get(official, name));
  return { waiting, rejected: Object.fromEntries(Object.entries({ ...before.rejected, ...decided }).filter(isOpen)) };
}

/** Without those that are empty. */
function valuesOf(record: VendorTexts): Values {
  const values = Object.entries(fields).map(([name, { read }]) => {
    const value = read(record);
    return [name, value instanceof TranslatedText ? value.toJson() : value] as const;
  });
  return Object.fromEntries(values.filter(([, value]) => Object.keys(value).length));
}
