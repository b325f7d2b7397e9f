/*
 * Edits the tags of a session as one set of ids, split into fields by the event's groups of tags.
 * `groups` works out a view for each group, whose `kind` tells the template which field to show:
 * selects level by level, a tree, or a list. On a change, `withStep` or `withTags` builds a new
 * set from the whole current choice, which then replaces the value, so the tags of other groups
 * are carried along. The new value leads to new views, and these narrow the lower levels.
 */
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { MatSelectModule } from '@angular/material/select';
import { TagLabels } from '@repositories/organization/tag-select/tag-labels';
import { type TagSelect, TagSelectType } from '@repositories/organization/tag-select/tag-select';
import { CompositeControl, provideComposite } from '@ui-kit/controls/composite-control';
import { OptionsMultiSelectComponent } from '@ui-kit/controls/paged-select/options-multi-select.component';
import { FormFieldModule } from '@ui-kit/material/form-field';
import { TagSelectAccordionComponent } from '@ui-kit/tags/select/tag-select-accordion.component';
import { tagSelectViews } from '@ui-kit/tags/select/tag-select-view';
import { TagSelectComponent } from '@ui-kit/tags/select/tag-select.component';
import type { EventSource } from '../../../frame/console-page';
import { stepsOf, tagGroups, type TagStep, withStep, withTags } from './tag-groups';

/** The tags of a session: a field for each group of the event's tags, by the group's rule. */
@Component({
  selector: 'mv-lecture-tags',
  imports: [FormFieldModule, FormsModule, MatSelectModule, OptionsMultiSelectComponent, TagSelectAccordionComponent, TagSelectComponent],
  providers: provideComposite(() => LectureTagsComponent),
  template: `
    @for (group of groups(); track $index) {
      @switch (group.kind) {
        @case ('STEPS') {
          @for (step of group.steps; track $index) {
            <mat-form-field>
              <mat-label>{{ step.title || label() }}</mat-label>
              <mat-select
                [disabled]="!step.options.length"
                [placeholder]="placeholder(group.steps, $index)"
                [value]="step.chosen"
                (selectionChange)="replace(withStep(group.select, chosen(), $index, $event.value))"
              >
                @if (!step.isRequired) {
                  <mat-option i18n="@@org_admin.lecture_form.tags.none">None selected</mat-option>
                }
                @for (option of step.options; track option.id) {
                  <mat-option [value]="option.id">{{ option.label }}</mat-option>
                }
              </mat-select>
            </mat-form-field>
          }
        }
        @case ('TREE') {
          <form-tag-select-accordion [title]="group.select.title || label()" [view]="group.views">
            <form-generic-tag-select [view]="group.views" (tagSelect)="replace(withTags(group.select, chosen(), $event.long))" />
          </form-tag-select-accordion>
        }
        @case ('LIST') {
          <mv-options-multi-select
            [options]="group.options"
            [ngModel]="group.chosen"
            (ngModelChange)="replace(withTags(group.select, chosen(), $event))"
            >{{ group.select.title || label() }}</mv-options-multi-select
          >
        }
      }
    }
  `,
  styles: `
    :host {
      display: grid;
      grid-template-columns: minmax(0, 1fr);
      gap: var(--mv-4);
      max-width: 560px;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LectureTagsComponent extends CompositeControl<ReadonlySet<string>> {
  readonly event = input.required<Pick<EventSource, 'tagLabels' | 'tagSelect'>>();
  /** Of groups without a title. */
  readonly label = input.required<string>();

  /**
   * The template can call only members of the class, so the two imported functions are made
   * available here.
   */
  protected readonly withStep = withStep;
  protected readonly withTags = withTags;
  /**
   * Without a value this is an empty set, so the rest need not deal with null.
   */
  protected readonly chosen = computed((): ReadonlySet<string> => this.value() ?? new Set());
  protected readonly groups = computed(() => {
    const { tagLabels, tagSelect } = this.event();
    // The chosen tags are added to those with a label, so that one in no group still counts among
    // the others when its label is gone. Each change makes new group objects; the template tracks
    // them by position, which keeps their fields in place.
    return tagGroups(tagSelect, new Set([...tagLabels.keys(), ...this.chosen()])).map((select) => this.groupOf(select));
  });

  /**
   * Tells why a step is empty, if it is. The order of the checks matters: a step with tags invites
   * a choice, whatever is above it.
   */
  protected placeholder(steps: readonly TagStep[], index: number): string {
    // Undefined for the first step, which has nothing above it and so skips the second message.
    const above = steps[index - 1];
    if (steps[index]!.tags.length) return $localize`:@@org_admin.lecture_form.tags.one:Select one...`;
    if (above && !above.chosen) return $localize`:@@org_admin.lecture_form.tags.above:First choose “${above.title}:level:”`;
    return $localize`:@@paged_select_lib.nothing:Nothing to choose from`;
  }

  private groupOf(select: TagSelect) {
    const [chosen, { tagLabels }] = [this.chosen(), this.event()];
    // Tags without a label are not offered. The filter comes first, which is what makes the `!`
    // after `get` hold. The order of the group is kept.
    const optionsOf = (tags: readonly string[]) => tags.filter((id) => tagLabels.has(id)).map((id) => ({ id, label: tagLabels.get(id)! }));
    // Each case returns its `kind` as a literal type, by which the template's switch can tell the
    // three shapes apart.
    switch (select.selectType) {
      case TagSelectType.SINGLE:
      case TagSelectType.HIERARCHICAL: {
        // The steps come with their tags already narrowed to what lies below the choice above;
        // only the labels are added.
        const steps = stepsOf(select, chosen).map((step) => ({ ...step, options: optionsOf(step.tags) }));
        return { kind: 'STEPS', select, steps } as const;
      }
      case TagSelectType.LEAF: {
        // The tree wants its labels as `TagLabels`, so the map is turned into a plain object and
        // read from that.
        const labels = TagLabels.fromJson(Object.fromEntries(tagLabels));
        return { kind: 'TREE', select, views: tagSelectViews([select], labels, [...chosen]) } as const;
      }
      case TagSelectType.MULTI:
        // The field is given only the choices of its own group: with "easy" and "quiet" chosen, a
        // group of just "quiet" gets "quiet". `withTags` adds the others again.
        return {
          kind: 'LIST',
          select,
          options: optionsOf(select.tags),
          chosen: new Set(select.tags.filter((tag) => chosen.has(tag))),
        } as const;
    }
  }
}
