/// <reference lib="dom" />
import { answersShown, App, clock, expect, pendingRequests, phone, test } from './fixtures';
import { screens } from './screens';
import { shiftDate } from '../src/core/time/test-start.testing';

/** A time as a page shows it. */
interface ShownTime {
  /** What it is the time of, without the times and days themselves. */
  readonly of: string;
  readonly time: string;
  /**
   * True if a zone is written close enough to count for this time, as isZoneNamedFor decides.
   */
  readonly isZoneNamed: boolean;
}

for (const [device, options] of Object.entries({ desktop: {}, phone }))
  for (const [who, rows] of Object.entries(screens))
    test(`far from the event, every time that ${who} sees on a ${device} is the device's, or names its zone`, async ({
      backend,
      browser,
    }) => {
      // Opens the same screens in two time zones. A time that reads the same in Berlin and Tokyo
      // was not converted for the device: if both show 10:00 AM for one entry and no zone, that is
      // a fault.
      const [near, far] = await Promise.all(
        ['Europe/Berlin', 'Asia/Tokyo'].map(async (timezoneId) => {
          const page = await browser.newPage({ ...options, timezoneId });
          // Runs before the page's own scripts, so the app starts with the shifted clock. Both
          // pages get the same offset and so differ in zone alone.
          await page.addInitScript(shiftDate, clock.offset);
          const app = new App(page, backend);
          if (who !== 'nobody') await app.signIn(who);
          return { app, page, loading: pendingRequests(page) };
        }),
      );
      const timesAt = async (address: string, { app, page, loading }: NonNullable<typeof near>) => {
        await app.openScreen(address);
        await expect(page.getByRole('heading', { level: 1 }), address).toHaveText([/^(?!Widgets$).*\S/]);
        await expect(page.locator('.mv-bone:visible'), 'skeletons').toHaveCount(0);
        await answersShown(page, loading);
        return page.evaluate(shownTimes);
      };
      for (const { address, only = device, prepare } of rows) {
        if (only !== device) continue;
        // Both pages are prepared before either is read, as they share one backend and must show
        // the same data.
        for (const { app } of [near!, far!]) await prepare?.(backend, app);
        const unnamed = (await timesAt(address, far!)).filter(({ isZoneNamed }) => !isZoneNamed);
        // The page in Berlin is needed only for comparison, so it is not opened if each time in
        // Tokyo names its zone.
        const atEvent = unnamed.length ? await timesAt(address, near!) : [];
        const faults = unnamed.filter(({ of, time }) => atEvent.some((it) => it.of === of && it.time === time));
        expect
          .soft(
            faults.map(({ of, time }) => `${time}: ${of}`),
            `times without a zone at ${address}`,
          )
          .toEqual([]);
      }
    });

/** Runs in the page. */
function shownTimes(): ShownTime[] {
  // The patterns stand inside the function because evaluate sends just its source to the page. A
  // match ends in AM or PM and may be a range, such as 9:00 – 10:30 AM.
  const times = /\d{1,2}:\d{2}(\s[AP]M)?(\s*–\s*\d{1,2}:\d{2})?\s[AP]M/g;
  // Days and numbers are dropped from labels, since the same entry may fall on another date in
  // Tokyo and would then find no counterpart.
  const days =
    /\b(Mon|Tue|Wed|Thu|Fri|Sat|Sun|Jan|Feb|Mar|Apr|May|Jun|Jul|Aug|Sep|Oct|Nov|Dec)[a-z]*\b|\b(Today|Yesterday|Tomorrow)\b|\d+/g;
  // Has no g flag, unlike the others, because test would then continue from its last match and
  // miss some texts.
  const zone = /GMT|UTC|Berlin/;
  const item = 'article, [role=article], li, tr, [role=row], option, mat-option';
  const part = 'main, aside, section, dialog, [role=dialog], layout-lib-sidebar-container, layout-lib-center-container';
  const textOf = (it: Element) => (it as HTMLElement).innerText ?? '';

  // Climbs from the time through its ancestors and looks in each for a text that names a zone. The
  // search ends at the first enclosing part of the page, after that part itself has been searched.
  const isZoneNamedFor = (element: Element): boolean => {
    for (let it: Element | null = element; it; it = it.parentElement) {
      const named = [it, ...it.querySelectorAll('*')].filter((other) =>
        [...other.childNodes].some((node) => node instanceof Text && zone.test(node.data)),
      );
      // A zone inside a list entry or row counts just for times in that same entry, so one row
      // cannot vouch for its neighbour.
      if (named.some((other) => !other.closest(item) || other.closest(item)!.contains(element))) return true;
      if (it.matches(part)) return false;
    }
    return false;
  };

  const found: ShownTime[] = [];
  const counts = new Map<string, number>();
  const add = (element: Element, text: string) => {
    const [time] = text.match(times) ?? [];
    if (!time || !element.checkVisibility({ visibilityProperty: true })) return;
    // Takes more and more surrounding text until at least four characters remain. A cell with just
    // 10:00 AM leaves nothing, so its row is tried next and may give a title.
    let of = '';
    for (let it: Element | null = element; it && of.length < 4; it = it.parentElement)
      of = textOf(it)
        .replace(times, '')
        .replace(days, '')
        .replace(/[^\p{L}]+/gu, ' ')
        .trim()
        .slice(0, 60);
    // Numbers equal labels in page order, so the second time under a label is compared with the
    // second one on the other page.
    const count = (counts.get(of) ?? 0) + 1;
    counts.set(of, count);
    // Narrow or non-breaking spaces become plain ones, so that they cannot make equal times look
    // different.
    found.push({ of: `${of} ${count}`, time: time.replace(/\s/g, ' '), isZoneNamed: isZoneNamedFor(element) });
  };
  const walker = document.createTreeWalker(document.body, NodeFilter.SHOW_TEXT);
  while (walker.nextNode()) add(walker.currentNode.parentElement!, (walker.currentNode as Text).data);
  // What a field contains is not a text node, so the walker above does not meet it.
  for (const field of document.querySelectorAll('input')) add(field, field.value);
  return found;
}
