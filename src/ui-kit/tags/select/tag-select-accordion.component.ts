import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { MatExpansionModule } from '@angular/material/expansion';
import { chosenLabels, type TagSelectView } from './tag-select-view';

/** A panel that tells what is chosen while it is closed. Its content is the select. */
@Component({
  selector: 'form-tag-select-accordion', // eslint-disable-line @angular-eslint/component-selector
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatExpansionModule],
  template: `
    <mat-expansion-panel class="mat-elevation-z0">
      <mat-expansion-panel-header>
        <mat-panel-title>{{ title() }}</mat-panel-title>
        <mat-panel-description>
          <span>{{ chosen() }}</span>
        </mat-panel-description>
      </mat-expansion-panel-header>
      <ng-template matExpansionPanelContent><ng-content /></ng-template>
    </mat-expansion-panel>
  `,
  styles: `
    mat-expansion-panel {
      border: 1px solid var(--mv-line);
      border-radius: 12px;
    }

    mat-expansion-panel-header {
      height: auto;
      min-height: 56px;
      padding-block: var(--mv-2);
    }

    mat-panel-description span {
      display: -webkit-box;
      overflow: hidden;
      -webkit-box-orient: vertical;
      -webkit-line-clamp: 2;
      overflow-wrap: anywhere;
    }
  `,
})
export class TagSelectAccordionComponent {
  readonly title = input.required<string>();
  readonly view = input.required<readonly TagSelectView[]>();

  protected readonly chosen = computed(() => chosenLabels(this.view()).join(', '));
}
