import { inject, Injectable } from '@angular/core';
import { map, of, type OperatorFunction, switchMap } from 'rxjs';
import { type OrgTextModel, OrgTextService } from './org-text.service';

/** The line with links to an event's terms and privacy policy. */
export interface TermsAndConditionsViewModel {
  /** The event has neither, or is not known yet: there is no line. */
  readonly isEmpty: boolean;
  readonly label: string;
  readonly termsAndConditions?: string;
  readonly privacyPolicy?: string;
}

@Injectable({ providedIn: 'root' })
export class TermsAndConditionsViewModelService {
  private readonly orgTexts = inject(OrgTextService);

  /** For the id of the event that a screen is about: `orgId.pipe(terms.view)`. */
  readonly view: OperatorFunction<string | undefined, TermsAndConditionsViewModel> = (orgId) =>
    orgId.pipe(
      switchMap((id) => (id ? this.orgTexts.orgTextModel(id, true) : of(undefined))),
      map(makeView),
    );
}

function makeView(text: OrgTextModel | undefined): TermsAndConditionsViewModel {
  const { termsAndConditions, privacyPolicy } = text ?? {};
  if (!termsAndConditions && !privacyPolicy) return { isEmpty: true, label: '' };
  return {
    isEmpty: false,
    label: $localize`:@@org_text.terms_and_conditions:Please note for this event:`,
    termsAndConditions,
    privacyPolicy,
  };
}
