import { CdkScrollable } from '@angular/cdk/scrolling';
import { NgTemplateOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, contentChild, inject, input, TemplateRef } from '@angular/core';
import { DeviceDetectService } from '@core/config/device-detect.service';
import { CenterContainerComponent } from '@ui-kit/layout/center-container.component';
import { ContentContainerComponent } from '@ui-kit/layout/content-container.component';

/**
 * The frame of a page with sessions of participants. The template in it is given the element that scrolls:
 *
 *     <kiv-unconference-lib-wall-page [title]="…">
 *       <ng-template let-scroller>…</ng-template>
 *     </kiv-unconference-lib-wall-page>
 */
@Component({
  selector: 'kiv-unconference-lib-wall-page',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [CdkScrollable, CenterContainerComponent, ContentContainerComponent, NgTemplateOutlet],
  template: `
    @if (isPhone) {
      <div #page class="page" cdkScrollable>
        <ng-container *ngTemplateOutlet="content(); context: { $implicit: page }" />
      </div>
    } @else {
      <h1 class="cdk-visually-hidden">{{ title() }}</h1>
      <layout-lib-content-container #page>
        <layout-lib-center-container>
          <ng-container *ngTemplateOutlet="content(); context: { $implicit: page.element }" />
        </layout-lib-center-container>
      </layout-lib-content-container>
    }
  `,
  styles: `
    :host {
      display: block;
      height: 100%;
    }

    .page {
      box-sizing: border-box;
      height: 100%;
      padding-bottom: 60px; // for the button that floats over the page
      overflow: hidden auto;
    }
  `,
})
export class WallPageComponent {
  /** Undefined until it is loaded. */
  readonly title = input.required<string | undefined>();
  protected readonly content = contentChild.required(TemplateRef);
  protected readonly isPhone = inject(DeviceDetectService).isPhone;
}
