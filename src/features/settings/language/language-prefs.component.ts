/*
 * Offers the available languages and passes what the user does on to the view model. A choice
 * alone only marks the form as unsaved and brings up the button; the button submits the form, and
 * that sends CHANGE. If the user goes back to the language of the app, the mark and the button
 * vanish again.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormsModule } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { LocaleNameService } from '@core/locale/locale-name.service';
import type { Locale } from '@core/locale/locale.api';
import { type Choice, ChoicesComponent } from '../choices.component';
import { LanguagePrefsViewModel } from './language-prefs.view-model';

/** The language of the app, on all devices of the user. */
@Component({
  selector: 'kiv-settings-lib-language-prefs',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [ChoicesComponent, FormsModule, MatButton],
  providers: [LanguagePrefsViewModel],
  template: `
    <form [class.mv-unsaved]="view().isChanged" (ngSubmit)="viewModel.handle({ type: 'CHANGE' })">
      <section>
        <h2 id="language" i18n="@@settings_lib.language.title">App language</h2>
        <p class="hint" i18n="@@settings_lib.language.text">It changes on all your devices.</p>
        <kiv-settings-lib-choices
          labelledBy="language"
          [choices]="languages"
          [value]="view().locale"
          (choose)="viewModel.handle({ type: 'CHOOSE', locale: $event })"
        />
        @if (view().isChanged) {
          <button matButton="filled" [attr.aria-busy]="view().inProgress" i18n="@@settings_lib.language.change">Change language</button>
        }
        @if (view().error; as error) {
          <p class="mv-error-note" role="alert">{{ error }}</p>
        }
      </section>
    </form>
  `,
  styleUrl: '../settings-page.scss',
  styles: `
    button {
      justify-self: start;
    }
  `,
})
export class LanguagePrefsComponent {
  private readonly names = inject(LocaleNameService);
  protected readonly viewModel = inject(LanguagePrefsViewModel);
  /**
   * With requireSync, toSignal throws unless the view emits during the subscription, so every
   * source that the view combines needs a value from the start.
   */
  protected readonly view = toSignal(this.viewModel.view, { requireSync: true });
  /**
   * Read once when the component is created. The labels come from native, not from $localize, so
   * they need no translation here.
   */
  protected readonly languages: readonly Choice<Locale>[] = this.names
    .availableFrontend()
    .map((value) => ({ value, label: this.names.native(value) }));
}
