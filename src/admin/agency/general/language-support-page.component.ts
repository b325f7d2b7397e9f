/*
 * Hands the language card of the agency to the shared language component, which does the rest, so
 * that this page holds no state of its own.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { LanguageCardComponent } from '../../general/language-card.component';
import { agencyLanguageCard } from './agency.cards';

/** The languages and the time zone of an agency. */
@Component({
  selector: 'kiv-agency-lib-agency-language-support',
  imports: [LanguageCardComponent],
  template: `<mv-language-card [card]="card" />`,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LanguageSupportPageComponent {
  protected readonly card = agencyLanguageCard;
}
