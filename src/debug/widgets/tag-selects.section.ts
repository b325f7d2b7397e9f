/*
 * Sample trees and short lists are built once in memory, and the section shows them in tag
 * selects, breadcrumbs, buttons and a vendor's select. What is chosen lives in signals, and views
 * are computed from those signals and the constants. The template writes the controls' events back
 * into the signals, which recomputes the views, so data goes round in one direction. The samples
 * don't share their choices, except that breadcrumbs and branch select work on the same mark.
 */
import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { OrgCatalogId, OrgSubMarkId } from '@core/ids/org-ids';
import { LoginService } from '@core/session/login.service';
import { FlagSet } from '@core/values/flag-set';
import { MarkBranchSelectComponent } from '@features/tags/shared/mark-branch-select.component';
import { MarkBreadcrumbsComponent, type MarkCrumb } from '@features/tags/shared/mark-breadcrumbs.component';
import type { MarkLimits } from '@features/tags/shared/mark-views';
import { tagButtonsView } from '@features/tags/shared/tag-buttons-view';
import { TagButtonsComponent } from '@features/tags/shared/tag-buttons.component';
import { VendorMarkSelectComponent } from '@features/tags/shared/vendor-mark-select.component';
import { CraftSelection } from '@repositories/organization/tag-select/craft-selection';
import { SubMarkSelection } from '@repositories/organization/tag-select/sub-mark-selection';
import { TagLabels } from '@repositories/organization/tag-select/tag-labels';
import { type TagNode, TagSelectLeaf, TagSelectMulti } from '@repositories/organization/tag-select/tag-select';
import { VendorRole } from '@repositories/organization/vendor-role';
import { TagSelectAccordionComponent } from '@ui-kit/tags/select/tag-select-accordion.component';
import { branchView, tagSelectViews } from '@ui-kit/tags/select/tag-select-view';
import { TagSelectComponent } from '@ui-kit/tags/select/tag-select.component';
import { SampleComponent } from './sample.component';

/**
 * Turns nested objects into nodes by recursion: a key becomes the tag, and its value the nodes
 * below. The parents run from the root down and leave out the tag itself, so "With two wheels"
 * gets ["Bicycles", "Cargo bikes"]. An empty object gives no nodes and ends the recursion.
 */
const nodes = (tree: object, parents: readonly string[] = []): readonly TagNode[] =>
  Object.entries(tree).map(([tag, below]) => ({ tag, code: '', parents, nodes: nodes(below, [...parents, tag]) }));
/**
 * Gives each tag an empty object, the form that nodes() reads as a tag with nothing below:
 * leaves('Trailers') is { Trailers: {} }. As the tags become keys, a repeated one would count
 * once.
 */
const leaves = (...tags: readonly string[]) => Object.fromEntries(tags.map((tag) => [tag, {}]));

const vehicles = new TagSelectLeaf(
  'Vehicles',
  nodes({
    Bicycles: { 'Cargo bikes': leaves('With two wheels', 'With three wheels'), ...leaves('Trailers') },
    Lorries: leaves('Electric lorries', 'Hydrogen lorries'),
    Boats: {},
  }),
);
const places = ['Depots', 'Lockers', 'Kerbs', 'Harbours', 'Airports', 'Stations'];
/**
 * Six places with five leaves each make 30 leaves, or 36 tags with the places. The place is part
 * of the leaf's name because labels are keyed by the tag alone: a plain "Doors" under six places
 * would leave one entry for all of them.
 */
const equipment = new TagSelectLeaf(
  'Equipment',
  nodes(
    Object.fromEntries(
      places.map((place) => [place, leaves(...['Doors', 'Lights', 'Cameras', 'Chargers', 'Signs'].map((it) => `${it} for ${place}`))]),
    ),
  ),
);
const power = new TagSelectMulti('Power', ['Battery', 'Hydrogen', 'Muscles']);
const size = new TagSelectMulti('Size', ['Fits into a lift', 'Fits through a door', 'Needs a yard']);

/** These tags are called what they are. */
const labels = TagLabels.fromJson(
  Object.fromEntries([vehicles, equipment, power, size].flatMap(({ tags }) => tags.map((tag) => [tag, tag]))),
);
/**
 * The id comes from the select's title, so a changed title also changes the id under which its
 * choice is kept. The order matters too: the first entry is Power, and the section preselects a
 * tag of it by index.
 */
const properties = [power, size].map((select) => ({ select, labels, getId: () => OrgSubMarkId.make('expo', 'innovations', select.title) }));

@Component({
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    MarkBranchSelectComponent,
    MarkBreadcrumbsComponent,
    SampleComponent,
    TagButtonsComponent,
    TagSelectAccordionComponent,
    TagSelectComponent,
    VendorMarkSelectComponent,
  ],
  template: `
    <mv-sample caption="Leaves of trees, at most three of each. A long tree has a search field">
      <form-tag-select-accordion title="Select product tags" [view]="trees()">
        <form-generic-tag-select [view]="trees()" (tagSelect)="chosen.set($event.long)" />
      </form-tag-select-accordion>
    </mv-sample>
    <mv-sample caption="One tag of a tree">
      <div class="narrow">
        <kiv-tag-lib-mark-breadcrumbs [view]="crumbs()" (markSelect)="mark.set($event.mark)" />
        <kiv-tag-lib-mark-branch-select [view]="branches()" [limit]="4" [pageSize]="2" (markSelect)="mark.set($event)" />
      </div>
    </mv-sample>
    <mv-sample caption="Several tags of short lists">
      <kiv-tag-lib-sub-mark-buttons [view]="buttons()" (selectionChange)="subMarks.set($event)" />
    </mv-sample>
    @if (isLoggedIn) {
      <mv-sample
        caption="The marks and crafts of an exhibitor of the sample event, whose package includes two marks of products and none of services"
      >
        <form-vendor-mark-select
          orgId="expo"
          [roles]="roles"
          [limit]="limit"
          [marks]="marks()"
          [crafts]="crafts()"
          (markSelect)="marks.set($event)"
          (craftSelect)="crafts.set($event)"
        />
      </mv-sample>
    }
  `,
  styles: `
    .narrow {
      max-width: 300px;
    }
  `,
})
export class TagSelectsSection {
  /**
   * Holds the leaf "Trailers" along with its parent "Bicycles". The template likewise stores the
   * long form of what the select emits.
   */
  protected readonly chosen = signal<readonly string[]>(['Bicycles', 'Trailers']);
  /**
   * Runs again whenever the chosen tags change. The limit of 3 is handed to the views here, while
   * setting the signal checks nothing.
   */
  protected readonly trees = computed(() =>
    tagSelectViews([vehicles, equipment], labels, this.chosen(), { title: 'Innovations', limit: 3 }),
  );

  /**
   * Shared by the breadcrumbs and the branch select: a choice in either moves both. The
   * breadcrumbs emit a crumb, of which the template takes the mark, whereas the branch select
   * emits the mark itself.
   */
  protected readonly mark = signal('Cargo bikes');
  protected readonly branches = computed(() => [vehicles, equipment].map((tree) => branchView(tree, labels, this.mark())));
  protected readonly crumbs = computed((): readonly MarkCrumb[] => {
    const mark = this.mark();
    // Both trees are asked, since the mark doesn't say which one it belongs to. The joined list is
    // one path only as long as a tag occurs in a single tree.
    const path = [vehicles, equipment].flatMap((tree) => tree.parents(mark));
    // The mark itself ends the path, as parents don't include it. "Cargo bikes" gives the crumbs
    // "Bicycles" and "Cargo bikes", of which the second is current.
    return [...path, mark].map((it) => ({ mark: it, label: it, isCurrent: it === mark }));
  });

  /**
   * Starts with "Battery" chosen under the id of Power. The assertion holds because the constant
   * list above has two entries.
   */
  protected readonly subMarks = signal(SubMarkSelection.makeEmpty().withUpdated(properties[0]!.getId(), ['Battery']));
  protected readonly buttons = computed(() => tagButtonsView(properties, this.subMarks()));

  /**
   * Read once, when the section is created. A login after that shows the last sample only when the
   * section is created again.
   */
  protected readonly isLoggedIn = inject(LoginService).isLoggedIn();
  protected readonly roles = FlagSet.fromArray([VendorRole.EXHIBITOR]);
  /**
   * The zero is an entry of its own, so that a catalog that allows no marks differs from one
   * without an entry.
   */
  protected readonly limit: MarkLimits = new Map([
    [OrgCatalogId.make('expo', 'innovations'), 2],
    [OrgCatalogId.make('expo', 'services'), 0],
  ]);
  protected readonly marks = signal<readonly string[]>(['vehicles', 'bikes', 'cargo-bikes', 'transport', 'couriers', 'bike-couriers']);
  protected readonly crafts = signal(CraftSelection.makeEmpty());
}
