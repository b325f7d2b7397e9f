import { booleanAttribute, ChangeDetectionStrategy, Component, computed, forwardRef, inject, input } from '@angular/core';
import { NG_VALUE_ACCESSOR } from '@angular/forms';
import { OrgProfileId } from '@core/ids/org-ids';
import { StatusArray } from '@core/store/status-array';
import { type OrgProfileProjection, OrgProfileService } from '@repositories/org-profile/org-profile.service';
import { OrgProfileSearchService } from '@repositories/search/org-profile-search.service';
import { matchingOptions, type OptionSource, searchedOptions, type SelectOption } from '@ui-kit/controls/paged-select/option-source';
import { PagedSelectComponent } from '@ui-kit/controls/paged-select/paged-select.component';
import { SetAccessor } from '@ui-kit/controls/paged-select/set-accessor';
import { map } from 'rxjs';

/** A form control to choose people of an event. Its value is the set of their profile ids, its content the label. */
@Component({
  selector: 'kiv-org-admin-profile-select-lib-multi-select',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [PagedSelectComponent],
  providers: [{ provide: NG_VALUE_ACCESSOR, useExisting: forwardRef(() => ProfileMultiSelectComponent), multi: true }],
  template: `
    <mv-paged-select
      [source]="source()"
      [chosen]="chosen()"
      [isDisabled]="isDisabled()"
      (add)="add($event)"
      (remove)="remove($event)"
      (left)="onTouched?.()"
    >
      <ng-content />
    </mv-paged-select>
  `,
})
export class ProfileMultiSelectComponent extends SetAccessor<string> {
  private readonly profiles = inject(OrgProfileService);
  private readonly searches = inject(OrgProfileSearchService);

  readonly orgId = input.required<string>();
  readonly onlySpeakers = input(false, { transform: booleanAttribute });
  /** If given, only these profiles are offered. */
  readonly onlyFrom = input<Iterable<string>>();

  protected readonly source = computed(() => this.options(this.orgId(), this.onlySpeakers(), this.onlyFrom()));

  private options(orgId: string, onlySpeakers: boolean, onlyFrom?: Iterable<string>): OptionSource<string> {
    const name = `org-admin-profile-multi-select${onlySpeakers ? '-speakers' : ''}`;
    const read = (ids: Iterable<string>) =>
      this.profiles
        .orgProfileProjectionArray(OrgProfileId.addCommonOrgId(orgId, [...ids]), true)
        .pipe(map((found) => found.map((it) => it && optionOf(it))));
    const searched = searchedOptions(this.searches.searchBuilder(orgId, name), { limit: 50, onlySpeakers }, optionOf);
    if (!onlyFrom) return { ...searched, read };
    const search = (text: string) =>
      read(onlyFrom).pipe(
        map((found) => {
          const known = found.filter((it) => !!it);
          return new StatusArray(matchingOptions(known, text), known.length < found.length ? 'INITIAL' : 'COMPLETE');
        }),
      );
    return { search, more: () => undefined, read };
  }
}

function optionOf({ profileId, fullName, photo }: OrgProfileProjection): SelectOption<string> {
  return { id: profileId, label: fullName, photo };
}
