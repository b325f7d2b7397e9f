/*
 * Defines the card for two web addresses that belong to the event's texts. Each field picks its
 * value from the loaded texts and turns an edit into a partial update, and `source` and `save`
 * connect the card to the service that loads and stores them.
 */
import { inject } from '@angular/core';
import { isWebAddress } from '@core/links/web-address';
import type { ModelOf } from '@core/store/entity-service';
import type { OrgTextFields } from '@repositories/org-text/org-text.api';
import { OrgTextService } from '@repositories/org-text/org-text.service';
import { settingsCard, translatedField } from '../card/settings-card';

type Texts = ModelOf<OrgTextService, 'source'>;

/** What people are shown before they join the event or buy a ticket. */
export const termsCard = settingsCard<Texts, OrgTextFields>({
  title: $localize`:@@org_admin.config_lib.terms:Terms and privacy`,
  fields: {
    termsAndConditions: translatedField<Texts, OrgTextFields>({
      label: $localize`:@@org_admin.config_lib.terms.address:Terms and conditions address`,
      maxlength: 1024,
      validators: [isWebAddress],
      // The stored value has the suffix "Source", while the update below goes by the plain name.
      read: ({ termsAndConditionsSource }) => termsAndConditionsSource,
      send: (termsAndConditions) => ({ termsAndConditions }),
    }),
    privacyPolicy: translatedField<Texts, OrgTextFields>({
      label: $localize`:@@org_admin.config_lib.terms.privacy:Privacy policy address`,
      hint: $localize`:@@org_admin.config_lib.terms.hint:Links to both appear where people register for the event. People who buy a ticket in the app have to accept them.`,
      maxlength: 1024,
      validators: [isWebAddress],
      read: ({ privacyPolicySource }) => privacyPolicySource,
      send: (privacyPolicy) => ({ privacyPolicy }),
    }),
  },
  source: () => {
    const texts = inject(OrgTextService);
    // Runs later, once the event is known. `inject` works only in an injection context, so the
    // service is fetched in the outer function and kept; `save` is built the same way.
    return (orgId) => ({
      stored: texts.orgTextSource(orgId, true),
      retry: () => texts.reload([orgId]),
      readAnew: () => texts.readAnew(orgId),
    });
  },
  save: () => {
    const texts = inject(OrgTextService);
    // The fields already produce the shape that the service takes, so the changes pass through as
    // they are.
    return (orgId, changes) => texts.update(orgId, changes);
  },
});
