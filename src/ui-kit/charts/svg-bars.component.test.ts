/*
 * Renders the bar chart for a few sets of values and compares the geometry and titles of its bars.
 */
import { TestBed } from '@angular/core/testing';
import { SvgBarsComponent } from './svg-bars.component';

// Two values leave 50% of room each, and the gap of 0.2 makes a bar 40% wide: centred on 25%, it
// starts at 5%. A maximum of 10 moves that to 20%. Zeros give no height instead of dividing by
// zero.
it.each([
  {
    values: [50, 100],
    labels: ['Mon', 'Tue'],
    maxWidth: 100,
    bars: ['5% 50% 40% 50%', '55% 0% 40% 100%'],
    titles: ['Mon: 50', 'Tue: 100'],
  },
  { values: [0, 0], labels: ['Mon'], maxWidth: 10, bars: ['20% 100% 10% 0%', '70% 100% 10% 0%'], titles: ['Mon: 0', ': 0'] },
  { values: [], labels: [], maxWidth: 10, bars: [], titles: [] },
])('draws $values', async ({ values, labels, maxWidth, bars, titles }) => {
  const fixture = TestBed.createComponent(SvgBarsComponent);
  fixture.componentRef.setInput('xAxis', values);
  fixture.componentRef.setInput('xAxisLabels', labels);
  fixture.componentRef.setInput('xAxisGap', 0.2);
  fixture.componentRef.setInput('barMaxWidth', maxWidth);
  await fixture.whenStable();

  const element = fixture.nativeElement as HTMLElement;
  const box = (bar: Element) => ['x', 'y', 'width', 'height'].map((name) => bar.getAttribute(name)).join(' ');
  expect([...element.querySelectorAll('.bar')].map(box)).toEqual(bars);
  expect([...element.querySelectorAll('title')].map((title) => title.textContent)).toEqual(titles);
});
