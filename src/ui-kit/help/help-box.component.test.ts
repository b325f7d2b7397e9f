/*
 * Tests the help box from the HTTP response to the drawn page, with the real service in between.
 * `create` starts the component with one fixed key and returns an `answer` function, so that a
 * test can send a reply and then look at the elements. The cases cover the drawing of texts,
 * quotes and buttons, then replies without usable help, failed requests and the debug switch.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { MatIconTestingModule } from '@angular/material/icon/testing';
import { DebugSwitches } from '@core/config/debug-switches';
import type { HelpBoxEntry, TextBlock, TextNode } from './help-box.api';
import { HelpBoxComponent } from './help-box.component';

/**
 * Compared as a whole, so the order of the parameters counts too.
 */
const url = '/api/help-boxes?filters[orgAdminHelpBox][$eq]=TAG_EDITOR&locale=en&populate=button';
const text = (text: string, style: Partial<TextNode> = {}): TextNode => ({ type: 'text', text, ...style });
/**
 * Has no scheme, to show that one is added.
 */
const link = { type: 'link', url: 'guide.mivora.test', children: [text('guide')] } as const;

describe('HelpBoxComponent', () => {
  // Gives the console back its own methods, so that a silenced one does not hide messages in the
  // next test.
  afterEach(() => vi.restoreAllMocks());

  // Called by each test itself, so that those which spy on the console can do so before the
  // component exists.
  async function create() {
    // The icon testing module replaces the icon registry, so that icons cause no requests among
    // those checked here.
    TestBed.configureTestingModule({ imports: [MatIconTestingModule], providers: [provideHttpClient(), provideHttpClientTesting()] });
    const http = TestBed.inject(HttpTestingController);
    const fixture = TestBed.createComponent(HelpBoxComponent);
    fixture.componentRef.setInput('help', 'TAG_EDITOR');
    // Runs the effects, which makes the resource send its request. Without it, `answer` would find
    // none.
    TestBed.tick();
    const element: HTMLElement = fixture.nativeElement;
    const answer = async (...entries: HelpBoxEntry[]) => {
      // Fails unless exactly one matching request is open. Called without entries, it sends an
      // empty list.
      http.expectOne(url).flush({ data: entries.map((attributes) => ({ attributes })) });
      await fixture.whenStable();
    };
    return { fixture, http, element, answer };
  }

  it('draws texts in their styles, lists and links', async () => {
    const { element, answer } = await create();
    const items = [[text('Save')], [link]];
    // The last block has a format that the type does not allow, hence the cast. It must be left
    // out rather than drawn as some list, so two lists are expected from three.
    await answer({
      text: [
        { type: 'paragraph', children: [text('<b>not</b> ', { bold: true, code: true }), text('markup')] },
        { type: 'list', format: 'ordered', items },
        { type: 'list', format: 'unordered', items },
        { type: 'list', format: 'other', items } as unknown as TextBlock,
      ],
    });
    expect(element.querySelector('.bold.code')?.textContent).toBe('<b>not</b> ');
    expect(element.querySelector('p')?.textContent).toBe('<b>not</b> markup');
    expect([...element.querySelectorAll('ol, ul')].map(({ localName, children }) => [localName, children.length])).toEqual([
      ['ol', 2],
      ['ul', 2],
    ]);
    expect(element.querySelector('li a')?.getAttribute('href')).toBe('https://guide.mivora.test');
  });

  // A marker counts only in the first node, so the third quote, which begins with a link, stays a
  // tip and keeps its marker as text. In the fourth, `:warn:` wins although `:error:` stands
  // before it, and only the winning marker is taken out, which leaves two spaces.
  it.each([
    [[text(':warn: Not yet. ')], 'warning', 'Not yet.'],
    [[text('Read the '), link], 'tip', 'Read the guide'],
    [[link, text(' :warn:')], 'tip', 'guide :warn:'],
    [[text(':error: No :warn: yes')], 'warning', ':error: No  yes'],
  ])('draws the quote %j as a %s', async (children, tone, shown) => {
    const { element, answer } = await create();
    await answer({ text: [{ type: 'quote', children }] });
    const quote = element.querySelector('blockquote');
    expect(quote?.className).toBe(tone);
    expect(quote?.textContent?.trim()).toBe(shown);
  });

  it('shows a button without its icon when it does not know it', async () => {
    const error = vi.spyOn(console, 'error').mockReturnValue();
    const { element, answer } = await create();
    // One button without an icon, one with a known icon and one with an unknown icon. Only the
    // unknown one is logged, and its button still appears.
    await answer({ button: ['NONE', 'LINK', 'ROCKET'].map((icon) => ({ icon, label: icon, url: 'https://mivora.test' })) });
    const buttons = [...element.querySelectorAll('.buttons a')];
    expect(buttons.map((button) => button.querySelector('mat-icon') !== null)).toEqual([false, true, false]);
    expect(error).toHaveBeenCalledExactlyOnceWith('failed to parse', 'ROCKET');
  });

  // Two entries are as little use as none, since nothing tells which one is meant.
  it.each([[[]], [[{ title: 'One' }, { title: 'Two' }]]])('says that there is no help when it gets %j', async (entries) => {
    const warn = vi.spyOn(console, 'warn').mockReturnValue();
    const { element, answer } = await create();
    await answer(...entries);
    expect(element.textContent).toContain('There is no help on this topic in your language yet.');
    // The logged arguments are joined, so the check does not depend on which of them holds the
    // message.
    expect(warn.mock.calls.join()).toContain(`Found ${entries.length} help boxes for TAG_EDITOR and en`);
  });

  it('says that it could not be loaded, and tries again', async () => {
    vi.spyOn(console, 'error').mockReturnValue();
    const { fixture, http, element, answer } = await create();
    http.expectOne(url).flush(null, { status: 503, statusText: 'Busy' });
    await fixture.whenStable();
    expect(element.textContent).toContain('could not be loaded');
    element.querySelector('button')!.click();
    // Sends the second request but leaves it open, so that the busy state of the button can be
    // seen before the answer.
    TestBed.tick();
    expect(element.querySelector('button')?.getAttribute('aria-busy')).toBe('true');
    await answer({ title: 'Tags' });
    expect(element.querySelector('.heading')?.textContent).toBe('Tags');
  });

  it('shows its key to developers, without another request', async () => {
    const { fixture, http, element, answer } = await create();
    await answer({ title: 'Tags' });
    TestBed.inject(DebugSwitches).linkAnchor.next(true);
    await fixture.whenStable();
    expect(element.querySelector('code')?.textContent).toBe('TAG_EDITOR');
    // Fails if a request is still open, so turning on the switch has redrawn the box without
    // loading it again.
    http.verify();
  });
});
