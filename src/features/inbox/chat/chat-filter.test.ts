import { TestBed } from '@angular/core/testing';
import { ChatId } from '@core/ids/chat-id';
import { BlurbType } from '@repositories/chat/blurb-type';
import { BlurbService } from '@repositories/chat/blurb.service';
import { ActionSheetService } from '@ui-kit/action-sheet/action-sheet.service';
import { BehaviorSubject, of } from 'rxjs';
import { ChatFilterViewModel } from './chat-filter.view-model';

const sending = (...trackBy: string[]) => ({ array: trackBy.map((it) => ({ trackBy: it, progress: { status: 'SENDING' } })) });

it('shows all messages again once the user writes, and in another chat', () => {
  const messages = new BehaviorSubject(sending('earlier'));
  const sheet = { title: () => sheet, addCancel: () => sheet, addAction: () => sheet, open: () => of({ blurbFilter: BlurbType.IMAGE }) };
  TestBed.configureTestingModule({
    providers: [
      ChatFilterViewModel,
      { provide: BlurbService, useValue: { blurbs: () => messages } },
      { provide: ActionSheetService, useValue: { builder: sheet } },
    ],
  });
  const filters = TestBed.inject(ChatFilterViewModel);
  let shown: unknown;
  filters.view.subscribe(({ blurbFilter }) => (shown = blurbFilter));
  filters.params.set({ chatId: ChatId.fromGroupId('harbour') });
  expect(shown).toBeUndefined();

  filters.handle({ type: 'CHOOSE_FILTER' });
  messages.next(sending());
  expect(shown).toBe(BlurbType.IMAGE);
  messages.next(sending('now'));
  expect(shown).toBeUndefined();

  filters.handle({ type: 'CHOOSE_FILTER' });
  expect(shown).toBe(BlurbType.IMAGE);
  filters.params.set({ chatId: ChatId.fromGroupId('depot') });
  expect(shown).toBeUndefined();
});
