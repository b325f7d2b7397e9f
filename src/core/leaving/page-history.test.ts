/*
 * Checks that `PageHistory` keeps its positions right when an address is opened before a hidden
 * move has ended. The fake history only notes a move until `arrive` carries it out, so the test
 * decides what happens in between.
 */
import { PlatformLocation } from '@angular/common';
import { TestBed } from '@angular/core/testing';
import { PageHistory } from './page-history';

/** As in browsers, moves take a while, and one that is under way ends when an address is opened. */
class BrowserHistory {
  readonly href = '';
  private entries: unknown[] = [null];
  private index = 0;
  private move = 0;
  private tell = (_: { readonly type: string }) => {};

  getState = () => this.entries[this.index];
  replaceState = (state: unknown) => void (this.entries[this.index] = state);
  /**
   * Drops the entries above the current one: at index 0 of two, the slice keeps one and the new
   * entry becomes index 1.
   */
  pushState = (state: unknown) => void (this.entries = [...this.entries.slice(0, ++this.index), state]);
  historyGo = (steps: number) => void (this.move = steps);
  onPopState(listener: typeof this.tell) {
    this.tell = listener;
    return () => {};
  }

  arrive(): void {
    this.index += this.move;
    this.move = 0;
    this.tell({ type: 'popstate' });
  }

  open(): void {
    this.move = 0;
    this.pushState(null);
    this.tell({ type: 'popstate' });
  }
}

it('goes on to an address that is opened while Back closes something', () => {
  const browser = new BrowserHistory();
  TestBed.configureTestingModule({ providers: [{ provide: PlatformLocation, useValue: browser }] });
  const page = TestBed.inject(PageHistory);
  const shown: number[] = [];
  page.onArrival(() => shown.push(page.position));
  page.add({});
  page.holdsBack = () => true;
  browser.historyGo(-1);
  browser.arrive();
  expect(shown).toEqual([]);

  page.holdsBack = () => false;
  // Cancels the pending move from 0 back to 1. The service counts on from 0, so the new address
  // gets position 1, and Back then arrives at 0.
  browser.open();
  browser.historyGo(-1);
  browser.arrive();
  expect(shown).toEqual([1, 0]);
});
