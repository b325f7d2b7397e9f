/*
 * Runs a two-field state through two updates while recording the stream of one field, whose first
 * entry is the value at subscription.
 */
import { ViewState } from './view-state';

it('keeps the fields that a change does not name, and tells of a field only when it changes', () => {
  const state = new ViewState({ text: '', page: 0 });
  const pages: number[] = [];
  state.select('page').subscribe((page) => pages.push(page));
  state.update({ text: 'cargo' });
  state.update({ page: 1 });
  expect(state.value).toEqual({ text: 'cargo', page: 1 });
  expect(pages).toEqual([0, 1]);
});
