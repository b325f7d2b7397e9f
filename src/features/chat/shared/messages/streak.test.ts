/*
 * Renders StreakComponent with its child components and checks what reaches the page and what
 * leaves as an action. item() builds a streak with one text message, and show() renders it and
 * returns what a test needs to update, click and read. The last table checks pictureSize by
 * itself, without rendering.
 */
import { TestBed } from '@angular/core/testing';
import { ChatId } from '@core/ids/chat-id';
import type { SendProgress } from '@repositories/chat/blurb-model';
import { BlurbService } from '@repositories/chat/blurb.service';
import { BlurbType } from '@repositories/chat/blurb-type';
import { provideStoreWith } from '@core/store/entity-store.testing';
import type { BlurbAction, StreakItem } from '../chat-view';
import { pictureSize } from './image-streak.component';
import { StreakComponent } from './streak.component';

const chatId = ChatId.fromPairId('anna', 'ben');

/**
 * Each call makes new objects, so two items with the same html are not identical. The fields are
 * spread last and can therefore override isComplete.
 */
function item(html: string, fields: { readonly progress?: SendProgress; readonly isComplete?: boolean } = {}): StreakItem {
  const common = { chatId, blurbId: 'b', trackBy: 'b', accountId: 'anna', isMyself: true, time: new Date(), isComplete: true };
  return {
    modelType: 'STREAK',
    trackBy: 'b',
    displayStyle: 'WIDE',
    sender: { display: 'MYSELF', accountId: 'anna', name: 'Anna', photo: '' },
    date: new Date(),
    delivery: 'NONE',
    direction: 'BOTTOM_UP',
    blurbs: [{ ...common, blurbType: BlurbType.TEXT, preview: '', fulltext: '', html, fontSize: 1, ...fields }],
  };
}

/**
 * Configures the TestBed, so it is called once per test; further items go through update.
 */
function show(first: StreakItem) {
  const completed: string[] = [];
  TestBed.configureTestingModule({
    providers: [
      ...provideStoreWith(() => ({ success: false })),
      { provide: BlurbService, useValue: { complete: ({ blurbId }: { readonly blurbId: string }) => completed.push(blurbId) } },
    ],
  });
  const fixture = TestBed.createComponent(StreakComponent);
  const element: HTMLElement = fixture.nativeElement;
  const actions: BlurbAction[] = [];
  fixture.componentInstance.action.subscribe((action) => actions.push(action));
  // detectChanges() also runs the effect that completes messages, so completed is filled by the
  // time show() returns.
  const update = (item: StreakItem) => {
    fixture.componentRef.setInput('item', item);
    fixture.detectChanges();
  };
  update(first);
  // Looks for the exact trimmed text. If nothing matches, click() throws on undefined, so a press
  // also proves that the element is there.
  const press = (text: string) =>
    [...element.querySelectorAll<HTMLElement>('a, button')].find((it) => it.textContent?.trim() === text)!.click();
  return { element, actions, completed, update, press };
}

it('asks to open the addresses in a text', () => {
  const { actions, press } = show(
    item('<kiv-chat-link link="https://example.test/">Web</kiv-chat-link><kiv-chat-email email="a@example.test">Mail</kiv-chat-email>'),
  );
  press('Web');
  press('Mail');
  expect(actions).toEqual([
    { type: 'URL_CLICK', chatId, url: 'https://example.test/' },
    { type: 'EMAIL_CLICK', chatId, email: 'a@example.test' },
  ]);
});

it('leaves a text as it is when something else of the message changes', () => {
  const { element, update } = show(item('<p>One</p>'));
  const paragraph = element.querySelector('kiv-chat-lib-blurb-markdown p');
  update({ ...item('<p>One</p>'), date: new Date(0) });
  // toBe compares the node itself: a paragraph rendered anew would have the same text but be
  // another node. The message object is new here, so the unchanged html alone has to be enough to
  // keep it.
  expect(element.querySelector('kiv-chat-lib-blurb-markdown p')).toBe(paragraph);
  update(item('<p>Two</p>'));
  expect(element.querySelector('kiv-chat-lib-blurb-markdown')?.textContent).toBe('Two');
});

it('says why a message was not sent, and offers to send or remove it', () => {
  const { element, actions, press } = show(item('Hello', { progress: { progressId: 'p', status: 'FAILED', error: 'You were blocked.' } }));
  expect(element.querySelector('[role=alert]')?.textContent).toMatch(/This message was not sent\.\s+You were blocked\./);
  press('Try again');
  press('Remove');
  // Both actions name the send by its progressId, not the message by its blurbId.
  expect(actions).toEqual(['RETRY_SEND', 'REMOVE_SEND'].map((type) => ({ type, progressId: 'p' })));
});

it.each([
  ['BOTTOM_UP', 'First Second'],
  ['TOP_DOWN', 'Second First'],
] as const)('shows several messages in the order of their list: %s', (direction, expected) => {
  // item() gives every message the trackBy 'b', so these two get keys of their own to be told
  // apart.
  const [first, second] = ['First', 'Second'].map((html) => ({ ...item(html).blurbs[0]!, trackBy: html }));
  const { element } = show({ ...item(''), direction, blurbs: [first!, second!] });
  const texts = [...element.querySelectorAll('kiv-chat-lib-blurb-markdown')].map((it) => it.textContent);
  expect(texts.join(' ')).toBe(expected);
});

it('names the sender to screen readers where the place of the message does so for others', () => {
  // In both cases hasPerson of StreakContainerComponent is false: first for a WIDE message of the
  // user, then for a CONDENSED one of the other person in a chat of two.
  const { element, update } = show(item('Hello'));
  const sender = () => element.querySelector('.head.cdk-visually-hidden')?.textContent?.trim();
  expect(sender()).toBe('Anna');
  const ben = { display: 'REMOTE', accountId: 'ben', name: 'Ben', photo: '' } as const;
  update({ ...item('Hello'), displayStyle: 'CONDENSED', sender: ben });
  expect(sender()).toBe('Ben');
});

it('reads the rest of messages of which the list brought only the start', () => {
  expect(show(item('Hello', { isComplete: false })).completed).toEqual(['b']);
});

// The ratio is width to height, kept within limits: 1000 by 100 would be 10 but gives 4, and 100
// by 1000 would be 0.1 but gives 0.4. For 0 by 0 the division would give NaN, so a fixed size is
// expected.
it.each([
  ['a wide picture', [1000, 100], { width: 400, ratio: 4 }],
  ['a high picture', [100, 1000], { width: 100, ratio: 0.4 }],
  ['a picture without a size', [0, 0], { width: 320, ratio: 4 / 3 }],
] as const)('keeps the place of %s', (_, [width, height], size) => expect(pictureSize(width, height)).toEqual(size));
