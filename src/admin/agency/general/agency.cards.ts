/*
 * Three cards of agency settings are described here as data: name and picture, administrators, and
 * languages. Each field pairs a read, which takes its value out of the loaded agency, with a send,
 * which turns an edited value into the part of the changes that belongs to it. The administrators
 * card also says what a change would cost before it is made.
 */
import { Validators } from '@angular/forms';
import type { AgencyChanges } from '@repositories/agency/agency.api';
import type { AgencySource } from '@repositories/agency/agency.service';
import type { UploadedFile } from '@ui-kit/file-upload/form-control.component';
import { ownField, translatedField } from '../../card/settings-card';
import { lossOf } from '../../card/loss-of';
import { languageCard, removedAdmins } from '../../general/general.cards';
import { agencyCard } from '../agency-card';

export const companyCard = agencyCard({
  title: $localize`:@@agency_lib.config.company.name_and_picture:Name and picture`,
  fields: {
    name: translatedField<AgencySource, AgencyChanges>({
      label: $localize`:@@agency_lib.config.company.name:Company name`,
      required: true,
      maxlength: 30,
      read: (agency) => agency.nameSource,
      send: (name) => ({ name }),
    }),
    photo: ownField<UploadedFile, AgencySource, AgencyChanges>({
      label: $localize`:@@agency_lib.config.company.picture:Picture`,
      heading: $localize`:@@agency_lib.config.company.picture:Picture`,
      // The stored picture has only a url here, and an id comes with an upload. So send takes a
      // value without an id as removal: an id of 'a1' gives { photo: 'a1' }, no id gives {
      // deletePhoto: true }.
      read: ({ photo }) => ({ url: photo }),
      send: ({ id }) => (id ? { photo: id } : { deletePhoto: true }),
    }),
  },
});

/** Who administers the agency: the ids of their accounts. */
export const administratorsCard = agencyCard({
  title: $localize`:@@agency_lib.config.company.permissions:Permissions`,
  fields: {
    admins: ownField<readonly string[], AgencySource, AgencyChanges>({
      label: $localize`:@@agency_lib.config.company.administrators:Administrators`,
      validators: [Validators.required],
      read: (agency) => agency.admins,
      send: (admins) => ({ admins }),
    }),
  },
  // The outer function prepares the counter once, and the inner one is then called with a change.
  losses: () => {
    const removed = removedAdmins();
    return (change) => [
      lossOf(
        removed(change),
        (count) =>
          $localize`:@@agency_lib.losses.administrators:Other administrators who can no longer open the agency's pages: ${count}:count:.`,
      ),
    ];
  },
});

export const agencyLanguageCard = agencyCard(languageCard);
