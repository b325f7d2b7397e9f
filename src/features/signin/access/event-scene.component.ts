/*
 * Puts the blurred picture of an event behind its header. The id goes straight to the header, and
 * through `OrganizationService` to the picture. At widths up to 1013px the styles hide the host,
 * but the component still exists and loads its data.
 */
import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { PhonyMainMenuViewComponent } from '@navigation/header/phony-main-menu.component';
import { OrganizationService } from '@repositories/organization/organization.service';
import { BackgroundPictureDirective } from '@ui-kit/layout/background-picture.directive';
import { switchMap } from 'rxjs';

/** What newcomers see of an event beside its sign-in: the header with its tabs, before its picture. */
@Component({
  selector: 'kiv-event-scene',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [BackgroundPictureDirective, PhonyMainMenuViewComponent],
  template: `
    <div [kivBackgroundPicture]="event()?.background"></div>
    <kiv-menu-lib-phony-main-menu-view [orgId]="orgId()" />
  `,
  styles: `
    div {
      position: absolute;
      z-index: 1;
      inset: -6px; // keeps the soft edge out of sight
      filter: blur(3px);
    }

    kiv-menu-lib-phony-main-menu-view {
      position: relative;
      z-index: 1;
    }

    // There is only the sign-in.
    @media (width <= 1013px) {
      :host {
        display: none;
      }
    }
  `,
})
export class EventSceneComponent {
  readonly orgId = input.required<string>();

  private readonly organizations = inject(OrganizationService);
  /**
   * A new id makes `switchMap` drop the previous organisation, so a late answer cannot bring back
   * the old picture. The signal is undefined until the first one arrives, hence the `?.` in the
   * template.
   */
  protected readonly event = toSignal(
    toObservable(this.orgId).pipe(switchMap((orgId) => this.organizations.organizationModel(orgId, true))),
  );
}
