/*
 * Shows the report form as a page whose Send button sits in the mobile header. The header calls
 * `submit` on the form, an error appears below the form, and a successful report leaves the page
 * through the history.
 */
import { ChangeDetectionStrategy, Component, inject, viewChild } from '@angular/core';
import { HistoryRouteService } from '@navigation/history/history-route.service';
import { submitMobileHeaderButton } from '@navigation/mobile/mobile-header-button';
import { showMobileHeader } from '@navigation/mobile/show-mobile-header';
import { injectScreen } from '@navigation/screens/inject-screen';
import { ContentReportComponent } from './content-report.component';
import { reportedContent } from './reported-content';

/** A report on a phone. */
@Component({
  selector: 'kiv-content-report-lib-mobile-view',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [ContentReportComponent],
  template: `
    <kiv-content-report-lib #form [content]="content" (reported)="history.finish()" />
    @if (form.view().error; as error) {
      <p class="mv-error-note" role="alert">{{ error }}</p>
    }
  `,
  styleUrl: '../../navigation/mobile/form-page.scss',
})
export class ContentReportPageComponent {
  protected readonly history = inject(HistoryRouteService);
  protected readonly content = reportedContent(injectScreen().params);
  /**
   * Undefined until the template has been rendered, hence the `?.` where it is used.
   */
  private readonly form = viewChild(ContentReportComponent);

  constructor() {
    // Both arguments are functions because the form does not exist yet in the constructor. As long
    // as it is missing, `canSubmit` counts as false.
    showMobileHeader(
      () => ({
        title: $localize`:@@screens.report:Report`,
        svgIcon: { name: 'kiv-report' },
        showGoBackButton: true,
        rightButtons: [{ ...submitMobileHeaderButton($localize`:@@send:Send`, !this.form()?.canSubmit()), event: 'SEND' }],
      }),
      () => this.form()?.submit(),
    );
  }
}
