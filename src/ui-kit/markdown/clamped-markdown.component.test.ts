/*
 * Drives the clamped text through its inputs and its button, and checks the visible text and the
 * button's label. create() returns helpers that wait for rendering and for a simulated resize
 * after each change, so that the button's state is up to date when a test reads it.
 */
import { TestBed } from '@angular/core/testing';
import { noteOpenedTabs } from '@core/links/opened-tabs.testing';
import { FormattedText } from '@core/values/formatted-text';
import { fakeResizeObserver } from '../layout/content-size.testing';
import { ClampedMarkdownComponent } from './clamped-markdown.component';

describe('ClampedMarkdownComponent', () => {
  // Each paragraph counts as one line, so two lines leave "onetwo".
  const long = FormattedText.fromHtml('<p>one</p><p>two</p><p>three</p>');

  async function create(inputs: Readonly<Record<string, unknown>>) {
    const resize = fakeResizeObserver();
    const fixture = TestBed.createComponent(ClampedMarkdownComponent);
    const element = fixture.nativeElement as HTMLElement;
    // Collapsing calls this, and a DOM without layout may not have it.
    element.scrollIntoView = vi.fn();
    const set = async (changed: Readonly<Record<string, unknown>>) => {
      for (const [name, value] of Object.entries(changed)) fixture.componentRef.setInput(name, value);
      await settle();
    };
    // The first wait renders the text, the resize has it measured, and the second wait renders
    // what the measurement changed.
    const settle = async () => {
      await fixture.whenStable();
      resize(element.querySelector('kiv-rendered-markdown')!, {});
      await fixture.whenStable();
    };
    // The given inputs come last, so that a test can replace the default text.
    await set({ markdown: long, ...inputs });
    const press = async () => {
      element.querySelector('button')!.click();
      await settle();
    };
    return {
      element,
      set,
      press,
      // A function, because the button comes and goes and has to be looked up at each call.
      button: () => element.querySelector('button')?.textContent?.trim(),
      text: () => element.querySelector('kiv-rendered-markdown')!.textContent,
    };
  }
  afterEach(() => vi.unstubAllGlobals());

  it('shows the rest on "Read more", until another text comes', async () => {
    const { set, press, button, text } = await create({ desktopLines: 2, stateKey: 1 });
    expect([text(), button()]).toEqual(['onetwo', 'Read more']);
    await press();
    expect([text(), button()]).toEqual(['onetwothree', 'Show less']);
    // The key is still 1, so the new text stays expanded.
    await set({ markdown: FormattedText.fromHtml('<p>1</p><p>2</p><p>3</p>') });
    expect([text(), button()]).toEqual(['123', 'Show less']);
    await press();
    expect([text(), button()]).toEqual(['12', 'Read more']);
    await press();
    // The new key collapses the text, although the press before had expanded it.
    await set({ markdown: long, stateKey: 2 });
    expect([text(), button()]).toEqual(['onetwo', 'Read more']);
  });

  // mobileLines alone sets no limit here, as the component reads desktopLines unless the device is
  // a phone.
  it.each([{ desktopLines: 3 }, { mobileLines: 1 }, {}])('has no button where nothing is cut: %j', async (inputs) => {
    const { button, text } = await create(inputs);
    expect([text(), button()]).toEqual(['onetwothree', undefined]);
  });

  it('has no button for a paragraph that was thought to be too long, but fits', async () => {
    // 99 characters are estimated as two lines, so the paragraph is clamped to one, but no element
    // is cut off. Whether there is a button then depends on the measured height.
    const { button, set } = await create({ markdown: FormattedText.fromHtml(`<p>${'x'.repeat(99)}</p>`), desktopLines: 1 });
    expect(button()).toBeUndefined();
    vi.spyOn(Element.prototype, 'scrollHeight', 'get').mockReturnValue(46);
    // Changes no input; it only has the text measured again with the mocked height.
    await set({});
    expect(button()).toBe('Read more');
  });

  it('shows a text that was not rendered yet, as text', async () => {
    const { text } = await create({ markdown: FormattedText.fromJson('1 < 2\n<b>', null), desktopLines: 3 });
    expect(text()).toBe('1 < 2\n<b>');
  });

  it('opens the links of its text where links belong, and only safe ones', async () => {
    const markdown = FormattedText.fromHtml('<a href="https://a.test/b"><b>A</b></a><a href="javascript:alert(1)">B</a>');
    const { element } = await create({ markdown });
    const opened = noteOpenedTabs();
    // Clicks the innermost element where there is one, so the link has to be found from a child of
    // it.
    for (const link of element.querySelectorAll('a'))
      (link.firstElementChild ?? link).dispatchEvent(new MouseEvent('click', { bubbles: true, cancelable: true }));
    expect(opened).toEqual(['https://a.test/b']);
  });
});
