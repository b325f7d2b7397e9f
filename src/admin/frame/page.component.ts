/*
 * Holds the router's view for the open page and covers for it with a notice when the data behind
 * it is absent. It serves both an event's console and an agency's back office: the agency's id, if
 * there is one, decides what is watched and what a retry reloads. The view is hidden rather than
 * removed, so the page in it survives while the notice shows.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { absenceBefore } from '@core/store/absence';
import { AgencyService } from '@repositories/agency/agency.service';
import { OrganizationService } from '@repositories/organization/organization.service';
import { UIView } from '@uirouter/angular';
import { AbsenceComponent } from '../card/absence.component';
import { adminAgencyId } from './admin-agency';
import { adminOrgId } from './admin-org-id';

/** The open page. It says why there is nothing on it if the event or the agency could not be read. */
@Component({
  selector: 'mv-admin-page',
  imports: [AbsenceComponent, UIView],
  template: `
    @let absence = this.absence() ?? 'LOADING';
    @if (absence !== 'LOADING') {
      <mv-absence [absence]="absence" (retry)="retry()" />
    }
    <ui-view name="content" [hidden]="absence !== 'LOADING'" />
  `,
  styles: `
    :host {
      display: contents;
    }

    // An inline element around a table sometimes takes the clicks on its rows.
    ::ng-deep :where(mv-admin-page > ui-view > *) {
      display: block;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PageComponent {
  private readonly events = inject(OrganizationService);
  private readonly agencies = inject(AgencyService);
  private readonly orgId = adminOrgId();
  private readonly agencyId = adminAgencyId();

  /**
   * Undefined until the stream emits. The template takes that for LOADING, which keeps the page
   * visible and shows no notice.
   */
  protected readonly absence = toSignal(
    absenceBefore(this.agencyId ? this.agencies.agencySource(this.agencyId, true) : this.events.organizationSource(this.orgId, true)),
  );

  protected retry(): void {
    // Has to choose by the same test as the absence above, so that a retry reloads the source
    // whose absence is shown.
    if (this.agencyId) this.agencies.reload([this.agencyId]);
    else this.events.reload([this.orgId]);
  }
}
