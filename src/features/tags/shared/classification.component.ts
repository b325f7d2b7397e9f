import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import type { ConfigSelection } from '@repositories/organization/tag-select/config-selection';
import type { TagSelection } from '@repositories/organization/tag-select/tag-select';
import { LoadErrorComponent } from '@ui-kit/list-states/load-error.component';
import { TagSelectAccordionComponent } from '@ui-kit/tags/select/tag-select-accordion.component';
import { TagSelectComponent } from '@ui-kit/tags/select/tag-select.component';
import { allMarks, type MarksView } from './mark-views';
import type { TagButtonsView } from './tag-buttons-view';
import { TagButtonsComponent } from './tag-buttons.component';

export interface ClassificationView<Id, J> {
  readonly marks: MarksView;
  readonly buttons: TagButtonsView<Id, ConfigSelection<Id, J>>;
  readonly hasFailed: boolean;
  /** Tells of limits, below the marks. */
  readonly note?: string;
}

export type ClassificationEvent<Id, J> =
  | { readonly type: 'MARKS'; readonly marks: readonly string[] }
  | { readonly type: 'PROPERTIES'; readonly selection: ConfigSelection<Id, J> }
  | { readonly type: 'RETRY' };

/** The marks and the properties of a product or an exhibitor. The headings of both are its content, with the classes "marks" and "properties". */
@Component({
  selector: 'kiv-tag-lib-classification',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [LoadErrorComponent, TagButtonsComponent, TagSelectAccordionComponent, TagSelectComponent],
  template: `
    @if (view(); as it) {
      @if (it.hasFailed) {
        <mv-load-error (retry)="action.emit({ type: 'RETRY' })">
          <ng-container i18n="@@tag_lib.mark_select.failed">The classification could not be loaded completely.</ng-container>
        </mv-load-error>
      }
      @if (it.marks.trees.length || it.note) {
        <section>
          <ng-content select=".marks" />
          @if (it.marks.trees.length) {
            <form-tag-select-accordion title="Select product tags" i18n-title="@@tag_lib.product.mark.select" [view]="it.marks.trees">
              <form-generic-tag-select [view]="it.marks.trees" (tagSelect)="pick(it.marks, $event)" />
            </form-tag-select-accordion>
          }
          @if (it.note) {
            <p role="status">{{ it.note }}</p>
          }
        </section>
      }
      @if (it.buttons.buttons.length) {
        <section>
          <ng-content select=".properties" />
          <kiv-tag-lib-sub-mark-buttons [view]="it.buttons" (selectionChange)="action.emit({ type: 'PROPERTIES', selection: $event })" />
        </section>
      }
    } @else {
      <div class="mv-bone"></div>
    }
  `,
  styles: `
    :host,
    section {
      display: grid;
      grid-template-columns: minmax(0, 1fr);
      gap: var(--mv-3);
    }

    :host {
      gap: var(--mv-5);
    }

    p {
      color: var(--mv-muted);
      font: var(--mv-body-s);
    }

    .mv-bone {
      height: 56px;
    }
  `,
})
export class ClassificationComponent<Id, J> {
  readonly view = input.required<ClassificationView<Id, J> | undefined>();
  readonly action = output<ClassificationEvent<Id, J>>();

  protected pick(marks: MarksView, selection: TagSelection): void {
    this.action.emit({ type: 'MARKS', marks: allMarks(marks, selection) });
  }
}
