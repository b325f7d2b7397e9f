/*
 * Hands the ready-made language card to the component that renders it, and keeps no state of its
 * own.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { languageCard } from './general.cards';
import { LanguageCardComponent } from './language-card.component';

/** The languages and the time zone of an event. */
@Component({
  selector: 'kiv-org-admin-config-lib-language-editor-view',
  imports: [LanguageCardComponent],
  template: `<mv-language-card [card]="card" />`,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LanguageEditorComponent {
  /**
   * The template can read the imported card only through a member of the class.
   */
  protected readonly card = languageCard;
}
