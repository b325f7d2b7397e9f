import { ChangeDetectionStrategy, Component, computed, signal } from '@angular/core';
import { type ComponentFixture, TestBed } from '@angular/core/testing';
import { FlagSet } from '@core/values/flag-set';
import { TagLabels } from '@repositories/organization/tag-select/tag-labels';
import { type TagSelectLeaf, tagSelects } from '@repositories/organization/tag-select/tag-select';
import type { TagNodeJson } from '@repositories/organization/tag-select/tag-select.api';
import { provideIcons } from '../../icons/icon-registry.service';
import { fakeResizeObserver } from '../../layout/content-size.testing';
import { LeafSelectComponent } from './leaf-select.component';
import { tagRows, TagSearch, visibleRows } from './tag-rows';
import { chosenLabels, combinedSelection, tagSelectViews } from './tag-select-view';

const tree = (title: string, ...nodes: TagNodeJson[]) => tagSelects([{ type: 'LEAF', title, nodes }])[0] as TagSelectLeaf;
const node = (tag: string, ...nodes: TagNodeJson[]): TagNodeJson => ({ tag, code: '', nodes });

const vehicles = tree('Vehicles', node('bikes', node('cargo', node('two'), node('three')), node('trailers')), node('boats'));
const software = tree('Software', node('routing'), node('boats'));
const labels = TagLabels.fromJson({
  bikes: 'Bicycles',
  cargo: 'Cargo bikes',
  two: 'Two wheels',
  three: 'Drei Räder',
  trailers: 'Trailers',
  boats: 'Boats',
});
const tagsOf = (rows: readonly { readonly tag: string }[]) => rows.map(({ tag }) => tag);

describe('the choice in several trees', () => {
  const views = (...chosen: string[]) => tagSelectViews([vehicles, software], labels, chosen);

  it('gives each tree its own tags, and combines them after a change', () => {
    const [first, second] = views('two', 'cargo', 'bikes', 'routing', 'unknown');
    expect([first!.selected.short, second!.selected.short]).toEqual([['two'], ['routing']]);
    expect(combinedSelection([first!, second!], first!, ['two', 'trailers'])).toEqual({
      short: ['two', 'trailers', 'routing'],
      long: ['two', 'bikes', 'cargo', 'trailers', 'routing'],
    });
  });

  it('can drop a tag that two trees offer', () => {
    const both = views('boats', 'routing');
    expect(combinedSelection(both, both[0]!, [])).toEqual({ short: ['routing'], long: ['routing'] });
  });

  it('is told by the labels of its leaves', () => {
    expect(chosenLabels(views('two', 'cargo', 'bikes', 'boats'))).toEqual(['Boats', 'Boats', 'Two wheels']);
    expect(chosenLabels(views('bikes', 'routing'))).toEqual(['<missing>']);
  });
});

describe('the rows of a tree', () => {
  const rows = tagRows(vehicles, labels);

  it('show below expanded tags only', () => {
    expect(tagsOf(visibleRows(rows, FlagSet.fromArray(['cargo'])))).toEqual(['bikes', 'boats']);
    expect(tagsOf(visibleRows(rows, FlagSet.fromArray(['cargo', 'bikes'])))).toEqual([
      'bikes',
      'cargo',
      'two',
      'three',
      'trailers',
      'boats',
    ]);
  });

  it.each([
    ['RADER', ['bikes', 'cargo', 'three'], ['bikes', 'cargo']],
    ['bikes cargo', ['bikes', 'cargo', 'two', 'three'], ['bikes']],
    ['bicycles', ['bikes', 'cargo', 'two', 'three', 'trailers'], []],
    ['b', ['bikes', 'cargo', 'two', 'three', 'boats'], ['bikes']],
    ['lorries', [], []],
  ])('are found by "%s", with those above them, and those below the last', (query, found, expanded) => {
    const result = new TagSearch(rows).find(query);
    expect([tagsOf(result.rows), result.expanded.toArray()]).toEqual([found, expanded]);
  });
});

@Component({
  selector: 'kiv-test-host',
  imports: [LeafSelectComponent],
  template: '<form-generic-leaf-select [view]="view()" (tagSelect)="chosen.set($event)" />',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class HostComponent {
  readonly chosen = signal<readonly string[]>([]);
  readonly view = computed(() => tagSelectViews([vehicles], labels, this.chosen(), { limit: 2 })[0]!);
}

describe('form-generic-leaf-select', () => {
  let fixture: ComponentFixture<HostComponent>;

  beforeEach(async () => {
    fakeResizeObserver();
    Element.prototype.scrollIntoView = () => undefined; // missing in jsdom
    TestBed.configureTestingModule({ providers: [provideIcons()] });
    fixture = TestBed.createComponent(HostComponent);
    await fixture.whenStable();
  });

  /** Presses these keys on the tree, and returns what is chosen then. */
  async function press(...keys: readonly string[]): Promise<readonly string[]> {
    for (const key of keys) {
      fixture.nativeElement.querySelector('[role=tree]').dispatchEvent(new KeyboardEvent('keydown', { key, cancelable: true }));
      await fixture.whenStable();
    }
    return fixture.componentInstance.chosen();
  }

  it('is used by the keyboard as a tree', async () => {
    expect(await press('ArrowRight', 'ArrowRight', 'ArrowRight', 'ArrowDown', ' ')).toEqual(['two']);
    expect(await press('ArrowLeft', 'ArrowLeft', 'ArrowDown', 'Enter')).toEqual(['two', 'trailers']);
    expect(await press('ArrowUp', 'Enter', 'ArrowDown', ' ')).toEqual(['trailers']);
  });

  it('offers no more at the limit, except in place of a tag above', async () => {
    fixture.componentInstance.chosen.set(['boats', 'bikes']);
    expect(await press('End', 'Home', 'ArrowRight', 'ArrowDown', 'ArrowDown', 'Enter')).toEqual(['boats', 'bikes', 'trailers']);
    expect(await press('ArrowUp', 'ArrowRight', 'ArrowDown', 'Enter')).toEqual(['boats', 'bikes', 'trailers']);
    expect(await press('End', 'Enter')).toEqual(['trailers']);
  });
});
