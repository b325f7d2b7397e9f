/*
 * Checks when the chat input emits its text and when it leaves it in the field, and how long
 * unsent text outlives a restart. `write` builds the component for one variant, types a text into
 * it and hands back the textarea with a list that collects what the component emits. The tests
 * then press Enter or click the button, wait for the fixture to settle, and compare that list with
 * the field. The last cases do without the component and ask `ChatDraftsService` across fresh
 * injectors.
 */
import { TestBed } from '@angular/core/testing';
import { MatIconTestingModule } from '@angular/material/icon/testing';
import { ChatId } from '@core/ids/chat-id';
import { fakePhoneShell } from '@core/phone-shell/phone-shell.testing';
import { fakeResizeObserver } from '@ui-kit/layout/content-size.testing';
import { NEVER } from 'rxjs';
import { ChatNameService } from '../names/chat-name.service';
import type { ChatInputEvent, ChatInputVariant } from './chat-input-event';
import { ChatDraftsService } from './chat-drafts.service';
import { ChatInputComponent } from './chat-input.component';

const chatId = ChatId.fromGroupId('harbour');

beforeEach(() => void fakeResizeObserver());

async function write(variant: ChatInputVariant, text: string) {
  TestBed.configureTestingModule({
    imports: [ChatInputComponent, MatIconTestingModule],
    providers: [{ provide: ChatNameService, useValue: { name: () => NEVER } }],
  });
  await TestBed.compileComponents(); // which the deferred part demands
  const fixture = TestBed.createComponent(ChatInputComponent);
  const sent: ChatInputEvent[] = [];
  fixture.componentInstance.action.subscribe((event) => sent.push(event));
  fixture.componentRef.setInput('variant', variant);
  fixture.componentRef.setInput('chatId', chatId);
  await fixture.whenStable();
  const host = fixture.nativeElement as HTMLElement;
  const textarea = host.querySelector('textarea')!;
  // Setting `value` from code fires no event, so the `input` event has to be dispatched for the
  // component to learn of the text.
  textarea.value = text;
  textarea.dispatchEvent(new Event('input'));
  await fixture.whenStable();
  return { fixture, host, sent, textarea };
}

it.each<[string, ChatInputVariant, string, KeyboardEventInit, boolean]>([
  ['Enter sends', 'WIDE', ' Two vans \n', {}, true],
  ['Enter sends in a narrow column', 'CONDENSED', 'Two vans', {}, true],
  ['Enter is a new line on a phone', 'MOBILE', 'Two vans', {}, false],
  ['Shift+Enter is a new line', 'WIDE', 'Two vans', { shiftKey: true }, false],
  ['Enter chooses a word of an input method', 'WIDE', 'にば', { isComposing: true }, false],
  ['Enter chooses a word of an input method in Safari', 'WIDE', 'にば', { keyCode: 229 }, false],
  ['A blank text is not sent', 'WIDE', ' \n ', {}, false],
])('%s', async (_, variant, text, init, isSent) => {
  const { fixture, sent, textarea } = await write(variant, text);
  textarea.dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter', bubbles: true, cancelable: true, ...init }));
  await fixture.whenStable();
  // A sent text goes out exactly as typed: ' Two vans \n' keeps its blanks and its line break.
  // Only a text of nothing but blanks is held back.
  expect(sent).toEqual(isSent ? [{ type: 'TEXT', chatId, text }] : []);
  expect(textarea.value).toBe(isSent ? '' : text);
});

it('is sent by its button on a phone', async () => {
  const { fixture, host, sent, textarea } = await write('MOBILE', 'Two vans');
  host.querySelector<HTMLElement>('[aria-label="Send"]')!.click();
  await fixture.whenStable();
  expect([sent.length, textarea.value, host.querySelector('[aria-label="Send"]')]).toEqual([1, '', null]);
});

it('leaves nothing in the field when a busy page gets the text and Enter at once', async () => {
  const { fixture, sent, textarea } = await write('WIDE', '');
  // Nothing is awaited between the text and Enter, so the page gets no chance to settle in
  // between. The emptied field must win over the text that was just typed.
  textarea.value = 'Two vans';
  textarea.dispatchEvent(new Event('input'));
  textarea.dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter' }));
  await fixture.whenStable();
  expect([sent.length, textarea.value]).toEqual([1, '']);
});

it.each([
  ['until its tab is closed', false, ''],
  ['also when the phone has closed the app', true, 'Two vans'],
])('keeps what was not sent %s', (_, isPhoneApp, left) => {
  // Each call throws the injector away, so the new service knows only what an earlier one has
  // stored outside itself.
  const start = () => {
    TestBed.resetTestingModule().configureTestingModule({ providers: isPhoneApp ? fakePhoneShell().providers : [] });
    return TestBed.inject(ChatDraftsService);
  };
  start().set(chatId, 'Two vans');
  expect(start().get(chatId)).toBe('Two vans');
  sessionStorage.clear();
  const drafts = start();
  expect(drafts.get(chatId)).toBe(left);
  // An empty text has to remove the lasting copy too, or 'Two vans' would be back after the second
  // restart in the phone case.
  drafts.set(chatId, '');
  sessionStorage.clear();
  expect(start().get(chatId)).toBe('');
});
