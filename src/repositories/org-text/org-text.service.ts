/*
 * Describes to entityService how the JSON of an event's texts becomes a model: one function for
 * what everybody sees, one for the organisers' translations, one for what goes along with a
 * request. Screens subscribe to the model by the event's id, or to the help alone through
 * registerHelp.
 */
import { inject, Injectable } from '@angular/core';
import { map, type Observable } from 'rxjs';
import { DEPLOYMENT } from '@core/config/deployment';
import { Locale } from '@core/locale/locale.api';
import { LocaleService } from '@core/locale/locale.service';
import { TranslatedText } from '@core/locale/translated-text.api';
import { plainId } from '@core/store/declaration';
import { entityService, type ModelOf } from '@core/store/entity-service';
import { FormattedText } from '@core/values/formatted-text';
import { LoginOrgSubscription } from '../anon-config/anon-config.api';
import { orgTextApi } from './org-text.api';

/**
 * Blank text counts as no address, but other text keeps its spaces: '   ' gives undefined, '
 * /terms ' stays as it is.
 */
const address = (json?: string | null) => (json?.trim() ? json : undefined);

/** An event's terms and its help for those who register; anybody may read them. */
@Injectable({ providedIn: 'root' })
export class OrgTextService extends entityService({
  name: 'orgText',
  id: plainId,
  api: orgTextApi,
  empty: { orgId: '', mtime: 0, registerHelpSource: {} },
  // Calls inject, so it has to run in an injection context.
  model: (json) => ({
    registerHelp: FormattedText.fromHtml(json.registerHelp ?? ''),
    registerShowMivoraLogo: !inject(DEPLOYMENT).logoHiddenOrgIds.includes(json.orgId),
    termsAndConditions: address(json.termsAndConditions),
    privacyPolicy: address(json.privacyPolicy),
    loginOrgSubscription: LoginOrgSubscription.getValueOr(json.loginOrgSubscription, LoginOrgSubscription.TICKET),
  }),
  // Without registerHelpSource there is no source at all, even if the JSON has the other two.
  source: (json) =>
    json.registerHelpSource && {
      registerHelpSource: TranslatedText.fromJson(json.registerHelpSource),
      termsAndConditionsSource: TranslatedText.fromJson(json.termsAndConditionsSource ?? {}),
      privacyPolicySource: TranslatedText.fromJson(json.privacyPolicySource ?? {}),
    },
  // The outer function needs an injection context and reads the locale once; the function it
  // returns needs none and repeats that value.
  request: () => {
    const locale = Locale.toJson(inject(LocaleService).locale);
    return () => ({ locale });
  },
  isLess: () => false,
  isCached: true,
}) {
  registerHelp(orgId: string): Observable<FormattedText> {
    // While the model is undefined this emits empty text, so subscribers have no gap to handle.
    return this.orgTextModel(orgId, true).pipe(map((text) => text?.registerHelp ?? FormattedText.makeEmpty()));
  }
}

export type OrgTextModel = ModelOf<OrgTextService>;
