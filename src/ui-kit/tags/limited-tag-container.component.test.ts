import { TestBed } from '@angular/core/testing';
import { fakeResizeObserver } from '../layout/content-size.testing';
import { LimitedTagContainerComponent } from './limited-tag-container.component';

describe('LimitedTagContainerComponent', () => {
  afterEach(() => {
    vi.restoreAllMocks();
    vi.unstubAllGlobals();
  });

  const tags = ['Ports', 'Rail', 'Cargo bikes', 'Cold chain', 'Charging', 'Depots'];

  async function create(limit: number) {
    const fixture = TestBed.createComponent(LimitedTagContainerComponent<string>);
    fixture.componentRef.setInput('tags', tags);
    fixture.componentRef.setInput('limit', limit);
    await fixture.whenStable();
    return fixture;
  }
  const texts = (element: HTMLElement) => [...element.querySelectorAll('mv-tag')].map((tag) => tag.textContent);

  it.each([
    [0, tags],
    [6, tags],
    [4, [...tags.slice(0, 4), '+2']],
  ])('shows with limit %i: %j', async (limit, shown) => {
    expect(texts((await create(limit)).nativeElement)).toEqual(shown);
  });

  it('shows all tags once the plus element was pressed, and keeps the focus', async () => {
    const fixture = await create(4);
    const element = fixture.nativeElement as HTMLElement;
    document.body.append(element);
    element.querySelector('button')!.click();
    await fixture.whenStable();
    expect(texts(element)).toEqual(tags);
    expect(document.activeElement).toBe(element);
  });

  it.each([
    [500, 0, tags],
    [238, 0, ['Ports', 'Rail', 'Cargo bikes', '+3']],
    [237, 0, ['Ports', 'Rail', '+4']],
    [500, 2, ['Ports', 'Rail', '+4']],
    [20, 0, ['Ports', '+5']],
  ])('fills one row of %i px, at limit %i, with %j', async (width, limit, shown) => {
    fakeResizeObserver();
    // Ten pixels for each letter.
    vi.spyOn(HTMLElement.prototype, 'offsetWidth', 'get').mockImplementation(function (this: HTMLElement) {
      return this.classList.contains('row') ? width : 10 * (this.textContent?.trim().length ?? 0);
    });
    const fixture = await create(limit);
    fixture.componentRef.setInput('wrap', false);
    await fixture.whenStable();
    const element = fixture.nativeElement as HTMLElement;
    element.querySelectorAll('.hidden').forEach((hidden) => hidden.remove());
    expect(texts(element)).toEqual(shown);
  });
});
