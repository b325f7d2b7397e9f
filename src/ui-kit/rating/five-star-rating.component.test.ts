/*
 * Drives the star rating through its rendered elements and reads back how far each star is filled.
 * `create` sets up a component outside a form; tests that need the behaviour inside one register
 * an `onChange` themselves.
 */
import { TestBed } from '@angular/core/testing';
import { MatIconTestingModule } from '@angular/material/icon/testing';
import { FiveStarRatingComponent } from './five-star-rating.component';

describe('five stars', () => {
  function create() {
    TestBed.configureTestingModule({ imports: [MatIconTestingModule] });
    const fixture = TestBed.createComponent(FiveStarRatingComponent);
    const element: HTMLElement = fixture.nativeElement;
    // Renders before each query, so that clicks, pointer events and `fills` find the current
    // state.
    const stars = () => (fixture.detectChanges(), [...element.querySelectorAll<HTMLElement>('.star')]);
    return {
      fixture,
      control: fixture.componentInstance,
      // Rounds to two digits, because 3.4 - 3 gives slightly less than 0.4 in floating point.
      fills: () => stars().map((it) => +(+it.style.getPropertyValue('--fill')).toFixed(2)),
      click: (star: number) => stars()[star - 1]!.querySelector('input')?.click(),
      // A plain event with just the fields that the preview reads. By default `clientX` is 1,
      // unlike the 0 of a click made by `click()`, so the mouse counts as moved.
      point: (star: number, pointerType: string, clientX = 1) =>
        stars()[star - 1]!.dispatchEvent(Object.assign(new Event('pointerenter'), { pointerType, clientX, clientY: 0 })),
      leave: () => element.dispatchEvent(new Event('pointerleave')),
    };
  }

  it.each([
    [3.4, [1, 1, 1, 0.4, 0]],
    [5, [1, 1, 1, 1, 1]],
    [7, [0, 0, 0, 0, 0]],
    [NaN, [0, 0, 0, 0, 0]],
    [null, [0, 0, 0, 0, 0]],
    ['four', [1, 0, 0, 0, 0]],
  ])('that were one show %s as %j', (value, expected) => {
    const { control, fills } = create();
    // Starting from one star tells the cases apart: 7 and NaN are taken and shown as no stars,
    // whereas the text 'four' is ignored and leaves the one star.
    control.writeValue(1);
    control.writeValue(value as number);
    expect(fills()).toEqual(expected);
  });

  it('preview under a mouse, but not under a finger', () => {
    const { fills, point, leave } = create();
    point(2, 'touch');
    expect(fills()).toEqual([0, 0, 0, 0, 0]);
    point(2, 'mouse');
    expect(fills()).toEqual([1, 1, 0, 0, 0]);
    leave();
    expect(fills()).toEqual([0, 0, 0, 0, 0]);
  });

  it('keep a choice in a form, and alone only tell of it', () => {
    const { control, fills, click } = create();
    const [told, changed] = [vi.fn(), vi.fn()];
    control.ratingChange.subscribe(told);
    click(2);
    // With no `onChange` registered, the choice is emitted but the stars go on showing the `value`
    // input, which is 0.
    expect([told.mock.calls, fills()]).toEqual([[[2]], [0, 0, 0, 0, 0]]);
    control.registerOnChange(changed);
    click(3);
    expect([changed.mock.calls, fills()]).toEqual([[[3]], [1, 1, 1, 0, 0]]);
  });

  it('show the choice until the mouse moves, also when they have moved under it', () => {
    const { control, fills, click, point } = create();
    control.registerOnChange(vi.fn());
    click(3);
    // The same position as the click: another star has come under a mouse at rest, so there is no
    // preview. The next event, at 1, shows four stars.
    point(4, 'mouse', 0);
    expect(fills()).toEqual([1, 1, 1, 0, 0]);
    point(4, 'mouse');
    expect(fills()).toEqual([1, 1, 1, 1, 0]);
  });

  it.each(['disabled', 'readonly'])('take no choice when %s', (state) => {
    const { fixture, control, fills, click, point } = create();
    control.registerOnChange(vi.fn());
    if (state === 'disabled') control.setDisabledState(true);
    else fixture.componentRef.setInput('readonly', true);
    click(3);
    point(4, 'mouse');
    // Covers both attempts at once: a choice would fill three stars, a preview four.
    expect(fills()).toEqual([0, 0, 0, 0, 0]);
  });
});
