/*
 * Declares the store of branded editions, which are keyed by agency id and read through
 * `whitelabelApi`. A record yields a model for display and, if it carries `nameSource`, the
 * translatable texts for editors.
 */
import { inject, Injectable } from '@angular/core';
import { DEPLOYMENT } from '@core/config/deployment';
import { TranslatedText } from '@core/locale/translated-text.api';
import { plainId } from '@core/store/declaration';
import { entityService } from '@core/store/entity-service';
import { whitelabelModel } from './whitelabel-model';
import { whitelabelApi } from './whitelabel.api';

/** The branded editions of agencies. */
@Injectable({ providedIn: 'root' })
export class WhitelabelRepoService extends entityService({
  name: 'whitelabel',
  id: plainId,
  api: whitelabelApi,
  empty: { agencyId: '', mtime: 0, nameSource: {} },
  // `inject` works only in an injection context, so the store has to call this function within
  // one.
  model: (json) => whitelabelModel(json, inject(DEPLOYMENT)),
  // Without `nameSource` there is no source at all, even if the other two texts are present.
  source: ({ nameSource, privacyPolicyUrlSource = {}, termsAndConditionsUrlSource = {} }) =>
    nameSource && {
      nameSource: TranslatedText.fromJson(nameSource),
      privacyPolicyUrlSource: TranslatedText.fromJson(privacyPolicyUrlSource),
      termsAndConditionsUrlSource: TranslatedText.fromJson(termsAndConditionsUrlSource),
    },
}) {}
