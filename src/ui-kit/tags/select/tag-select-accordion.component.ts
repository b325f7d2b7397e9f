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
        <mat-panel-title>
          {{ title() }}
          @if (chosen(); as labels) {
            <span>{{ labels }}</span>
          }
        </mat-panel-title>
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
      --mat-expansion-header-collapsed-state-height: auto;
      --mat-expansion-header-expanded-state-height: auto;
      min-height: 56px;
      padding-block: var(--mv-2);
    }

    mat-panel-title {
      flex-direction: column;
      align-items: start;
    }

    span {
      display: -webkit-box;
      overflow: hidden;
      -webkit-box-orient: vertical;
      -webkit-line-clamp: 2;
      overflow-wrap: anywhere;
      color: var(--mv-muted);
      font: var(--mv-body-s);
    }
  `,
})
export class TagSelectAccordionComponent {
  readonly title = input.required<string>();
  readonly view = input.required<readonly TagSelectView[]>();

  protected readonly chosen = computed(() => chosenLabels(this.view()).join(', '));
}
