/*
 * Opens sheets through the service's builder and reads them from the document, since they are
 * drawn outside any fixture. The helpers query anew at each call, so they follow a sheet as it
 * opens and closes. Each test subscribes first and then waits for `opened` before it looks at or
 * presses anything.
 */
import { provideHttpClient } from '@angular/common/http';
import { provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { MATERIAL_ANIMATIONS } from '@angular/material/core';
import { lastValueFrom, tap } from 'rxjs';
import { ActionSheetService } from './action-sheet.service';

describe('ActionSheetService', () => {
  const sheet = () => document.querySelector('kiv-action-sheet-lib-web-action-sheet');
  // The component comes from a dynamic import, so the sheet is not there right after subscribing.
  const opened = () => vi.waitFor(() => expect(sheet()).not.toBeNull());
  const buttons = () => [...(sheet()?.querySelectorAll('button') ?? [])];
  const labels = () => buttons().map((button) => button.textContent?.trim());

  let service: ActionSheetService;

  beforeEach(() => {
    TestBed.configureTestingModule({
      providers: [
        provideHttpClient(),
        provideHttpClientTesting(),
        { provide: MATERIAL_ANIMATIONS, useValue: { animationsDisabled: true } },
      ],
    });
    service = TestBed.inject(ActionSheetService);
  });

  const build = () =>
    service.builder
      .title('Create event')
      .addAction({ label: 'New meeting', event: 'meeting' })
      .addAction({ label: 'Not now', event: 'hidden', isHidden: true })
      .addAction({ label: 'Delete', event: 'delete', isDestructive: true })
      .addCancel('Cancel');

  it.each([
    { press: 'Delete', events: ['delete'] },
    { press: 'Cancel', events: [] },
  ])('$press answers $events during the press, each time that the sheet opens', async ({ press, events }) => {
    const builder = build();
    // The second round shows that a builder keeps its actions and that each subscription opens a
    // sheet of its own.
    for (let i = 0; i < 2; i++) {
      const answers: string[] = [];
      // Cancel completes without a value, on which `lastValueFrom` would reject if it had no
      // default.
      const closed = lastValueFrom(builder.open().pipe(tap((event) => answers.push(event))), { defaultValue: undefined });
      await opened();
      expect(labels()).toEqual(['New meeting', 'Delete', 'Cancel']);
      // Both lists keep document order, and the hidden action takes no place: 'Delete' is at 1,
      // 'Cancel' at 2.
      const button = buttons()[labels().indexOf(press)]!;
      button.click();
      // Nothing is awaited since the click, so an event that came later would fail here.
      expect(answers).toEqual(events);
      button.click(); // too fast
      await closed;
      expect(answers).toEqual(events);
      expect(sheet()).toBeNull();
    }
  });

  it('has neither title nor Cancel unless they are given', async () => {
    service.builder.addAction({ label: 'Move left', event: 1 }).open().subscribe();
    await opened();
    expect(sheet()?.textContent?.trim()).toBe('Move left');
  });
});
