/*
 * Wraps the paged selection for a single person and translates between its plain profile ids and
 * the full ids that the parent uses. The choice is not kept here: it comes in as an input and
 * changes go out as an output, so the parent has to feed the new value back.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input, output, viewChild } from '@angular/core';
import { OrgProfileId } from '@core/ids/org-ids';
import { PagedSelectComponent } from '@ui-kit/controls/paged-select/paged-select.component';
import { ProfileOptionsService } from './profile-options.service';

/** Chooses one person of an event. Its content is the label. */
@Component({
  selector: 'kiv-org-admin-profile-select-lib-single-select',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [PagedSelectComponent],
  template: `
    <mv-paged-select
      isSingle
      [source]="source()"
      [chosen]="chosen()"
      [emptyLabel]="emptyLabel()"
      (add)="choose($event)"
      (remove)="selectionChange.emit(undefined)"
    >
      <ng-content />
    </mv-paged-select>
  `,
})
export class ProfileSingleSelectComponent {
  private readonly options = inject(ProfileOptionsService);

  readonly orgId = input.required<string>();
  readonly profile = input<OrgProfileId>();
  /** What it means that nobody is chosen. */
  readonly emptyLabel = input('');
  /**
   * Emits undefined when the person is removed.
   */
  readonly selectionChange = output<OrgProfileId | undefined>();

  /**
   * Being required, it can be read only once the view exists, which holds for isSettled() too.
   */
  private readonly select = viewChild.required(PagedSelectComponent);
  protected readonly source = computed(() => this.options.options(this.orgId()));
  /**
   * Nobody gives [[]], which flattens to an empty list; the id 'ada' gives ['ada'].
   */
  protected readonly chosen = computed(() => [this.profile()?.profileId ?? []].flat());

  /** Whether nothing is typed and not chosen. Otherwise the field says so. */
  isSettled(): boolean {
    return this.select().isSettled();
  }

  protected choose(profileId: string): void {
    this.selectionChange.emit(OrgProfileId.make(this.orgId(), profileId));
  }
}
