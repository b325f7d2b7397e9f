/*
 * Drives the toolbar through a real textarea that is projected into it and bound to a form
 * control. Each test sets a selection, presses a button found by its label or sends a key, and
 * then compares the control's value and sometimes the selection, the focus or the emitted texts.
 * `create` sets up the fixture and returns the helpers `press` and `type`.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { MatIconTestingModule } from '@angular/material/icon/testing';
import { MarkdownToolbarComponent } from './markdown-toolbar.component';

@Component({
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MarkdownToolbarComponent, ReactiveFormsModule],
  template: `
    <kiv-markdown-lib-markdown-toolbar [options]="[{ key: 'name', label: 'First name' }]" (formatChange)="changes.push($event)">
      <textarea maxlength="30" [formControl]="control"></textarea>
    </kiv-markdown-lib-markdown-toolbar>
  `,
})
class HostComponent {
  /**
   * Nine characters, with `one` at 2 to 5 and `two` at 6 to 9. The tests' selections count on
   * these positions, and the results on the limit of 30 characters in the template.
   */
  readonly control = new FormControl('- one two');
  readonly changes: string[] = [];
}

describe('MarkdownToolbarComponent', () => {
  beforeEach(() => {
    // As in a browser that does not support `execCommand`.
    document.execCommand = () => false;
  });
  // Removes the property that was set on the document itself, so that whatever its prototype
  // offers shows again.
  afterEach(() => Reflect.deleteProperty(document, 'execCommand'));

  async function create() {
    TestBed.configureTestingModule({ imports: [MatIconTestingModule] });
    const fixture = TestBed.createComponent(HostComponent);
    // An element outside the document can't take the focus, and its events would not reach the
    // listeners on `document`.
    document.body.append(fixture.nativeElement);
    await fixture.whenStable();
    const textarea = (fixture.nativeElement as HTMLElement).querySelector('textarea')!;
    textarea.focus();
    return {
      host: fixture.componentInstance,
      textarea,
      press: async (label: string) => {
        // Searches the whole document and not just the fixture, so that the entries of an opened
        // menu are found wherever they are rendered.
        const buttons = [...document.querySelectorAll<HTMLElement>('button')];
        buttons.find((button) => (button.ariaLabel ?? button.textContent.trim()) === label)!.click();
        await fixture.whenStable();
      },
      // Returns false if a handler called `preventDefault`, which needs `cancelable`. Without
      // `bubbles`, the event would not get to the toolbar's listener on the document.
      type: (key: string, init: KeyboardEventInit = {}) =>
        textarea.dispatchEvent(new KeyboardEvent('keydown', { key, bubbles: true, cancelable: true, ...init })),
    };
  }

  it('changes the text and its form control, and keeps the word selected', async () => {
    const { host, textarea, press } = await create();
    textarea.setSelectionRange(2, 5);
    await press('Bold');
    expect([textarea.value, host.control.value, host.changes]).toEqual(['- *one* two', '- *one* two', ['- *one* two']]);
    // The opening marker moves the word by one, from 2–5 to 3–6, and the markers stay outside the
    // selection.
    expect([textarea.selectionStart, textarea.selectionEnd]).toEqual([3, 6]);
  });

  it('makes one quote of several rows, and takes it off again', async () => {
    const { host, textarea, press } = await create();
    // Selects from `from` to the end and presses the button twice: from 0 both rows are selected
    // and get one long quote, from 4 only `two`, which gets a simple one.
    const quoted = async (text: string, from: number) => {
      host.control.setValue(text);
      textarea.setSelectionRange(from, text.length);
      await press('Quote');
      const once = host.control.value;
      await press('Quote');
      return [once, host.control.value];
    };
    expect(await quoted('one\ntwo', 0)).toEqual(['>> one\ntwo', 'one\ntwo']);
    expect(await quoted('one\ntwo', 4)).toEqual(['one\n> two', 'one\ntwo']);
  });

  it('puts variables where the caret is', async () => {
    const { host, textarea, press } = await create();
    // Selects `two`, so the variable replaces it.
    textarea.setSelectionRange(6, 9);
    await press('Variables');
    await press('First name');
    expect(host.control.value).toBe('- one {name}');
    expect(document.activeElement).toBe(textarea);
  });

  it('answers to the usual keys, and leaves the others alone', async () => {
    const { host, textarea, type } = await create();
    textarea.setSelectionRange(9, 9);
    // True means that the toolbar left the key to the browser: a plain line break, an Enter that
    // belongs to an input method, a letter, and a shortcut with Shift added.
    expect([type('Enter', { shiftKey: true }), type('Enter', { isComposing: true }), type('b'), type('i', { ctrlKey: true, shiftKey: true })]).toEqual([true, true, true, true]); // prettier-ignore
    expect(host.changes).toEqual([]);
    expect(type('Enter')).toBe(false);
    expect(type('u', { metaKey: true })).toBe(false);
    // Enter continued the list with a new bullet. The shortcut then found nothing selected and put
    // a sample word between its markers.
    expect(host.control.value).toBe('- one two\n- +underline+');
  });

  it('refuses what would make the text too long, in place of cutting its end off', async () => {
    const { host, textarea, press } = await create();
    // 29 characters and two markers make 31, one more than the textarea's `maxlength`.
    host.control.setValue('x'.repeat(29));
    textarea.setSelectionRange(0, 29);
    await press('Bold');
    expect(host.control.value).toBe('x'.repeat(29));
  });
});
