/*
 * Builds the translated texts for a switched-off page and shows them in an empty state. On a phone
 * the note stands alone on the sheet colour; elsewhere it is centred in the content containers
 * below a heading for screen readers. Both layouts render the same template, so the note is
 * written once.
 */
import { NgTemplateOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { DeviceDetectService } from '@core/config/device-detect.service';
import { CenterContainerComponent } from '../layout/center-container.component';
import { ContentContainerComponent } from '../layout/content-container.component';
import { EmptyStateComponent } from './empty-state.component';

/** What stands in place of something that an event does not offer. `page` is the name of its tab. */
export function switchedOffText(page: string) {
  // Translated at each call, as the heading contains the page's name. The ":page:" behind the
  // expression names the placeholder for translators and does not show.
  return {
    heading: $localize`:@@switched_off.title:“${page}:page:” is switched off`,
    text: $localize`:@@switched_off.text:The organisers of this event do not offer it at the moment.`,
  };
}

/** A whole page that says so. Organisers can switch off what others have open. */
@Component({
  selector: 'mv-switched-off',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [CenterContainerComponent, ContentContainerComponent, EmptyStateComponent, NgTemplateOutlet],
  host: { '[class.phone]': 'isPhone' },
  template: `
    @if (isPhone) {
      <ng-container [ngTemplateOutlet]="note" />
    } @else {
      <h1 class="cdk-visually-hidden">{{ page() }}</h1>
      <layout-lib-content-container>
        <layout-lib-center-container><ng-container [ngTemplateOutlet]="note" /></layout-lib-center-container>
      </layout-lib-content-container>
    }
    <ng-template #note><mv-empty-state [heading]="texts().heading" [text]="texts().text" /></ng-template>
  `,
  styles: `
    :host {
      display: block;
      height: 100%;
    }

    :host(.phone) {
      background: var(--mv-sheet);
    }
  `,
})
export class SwitchedOffComponent {
  readonly page = input.required<string>();
  /**
   * A plain value taken once at creation, so the layout does not change while the page is open.
   */
  protected readonly isPhone = inject(DeviceDetectService).isPhone;
  /**
   * The template reads it twice, but the texts are made again only when the page's name changes.
   */
  protected readonly texts = computed(() => switchedOffText(this.page()));
}
