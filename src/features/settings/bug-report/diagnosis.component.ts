/*
 * Lays out three lists of facts: the login, the settings of the account, and what the backend
 * stores. Only the last has to be loaded, so it alone can show an error with a retry or a
 * placeholder. An error is tested for first, then the facts; the placeholder stands while there is
 * neither.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FactsComponent } from '@ui-kit/layout/facts.component';
import { LoadErrorComponent } from '@ui-kit/list-states/load-error.component';
import { DiagnosisViewModel } from './diagnosis.view-model';

/** What the app and the backend hold about the login, for those who help a user. */
@Component({
  selector: 'kiv-settings-lib-diagnosis',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [FactsComponent, LoadErrorComponent],
  providers: [DiagnosisViewModel],
  template: `
    <section>
      <h2 i18n="@@settings_lib.menu.account">Account</h2>
      <h3 i18n="@@settings_lib.diagnosis.login_data">Login Data</h3>
      <mv-facts [facts]="view().login" />
      <h3 i18n="@@settings_lib.diagnosis.settings">Settings</h3>
      <mv-facts [facts]="view().settings" />
      <h3 i18n="@@settings_lib.diagnosis.database">Database</h3>
      @if (view().error; as error) {
        <mv-load-error (retry)="viewModel.handle({ type: 'RETRY' })">
          <ng-container i18n="@@settings_lib.diagnosis.error">Error: {{ error }}</ng-container>
        </mv-load-error>
      } @else if (view().database; as facts) {
        <mv-facts [facts]="facts" />
      } @else {
        <div class="row mv-bone"></div>
      }
    </section>
  `,
  styleUrl: '../settings-page.scss',
  styles: `
    h3 {
      color: var(--mv-ink);
      font: var(--mv-title-s);
    }

    h3:not(h2 + h3) {
      padding-top: var(--mv-4);
      border-top: 1px solid var(--mv-line);
    }
  `,
})
export class DiagnosisComponent {
  /**
   * Provided by this component, so opening the page asks the backend anew. The template sends it
   * `RETRY`.
   */
  protected readonly viewModel = inject(DiagnosisViewModel);
  /**
   * Can be read at once because the request starts with an empty result; the account must have a
   * value on subscription as well.
   */
  protected readonly view = toSignal(this.viewModel.view, { requireSync: true });
}
