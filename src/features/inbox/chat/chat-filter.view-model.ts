import { inject, Injectable } from '@angular/core';
import type { ChatId } from '@core/ids/chat-id';
import { ViewState } from '@core/view-model/view-state';
import { WidgetParams } from '@core/view-model/widget-params';
import { type BlurbFilter, BlurbType } from '@repositories/chat/blurb-type';
import { BlurbService } from '@repositories/chat/blurb.service';
import { type ActionSheetBuilder, ActionSheetService } from '@ui-kit/action-sheet/action-sheet.service';
import { distinctUntilChanged, EMPTY, filter, ignoreElements, map, merge, type Observable, of, skip, switchMap, tap } from 'rxjs';

export interface ChatFilterView {
  /** Undefined: all messages are shown. */
  readonly blurbFilter: BlurbFilter;
  readonly label: string;
}

/** CHOOSE_FILTER: lets the user choose. */
export type ChatFilterEvent = { readonly type: 'CHOOSE_FILTER' } | { readonly type: 'SHOW_ALL' };

const everything: ChatFilterView = { blurbFilter: undefined, label: $localize`:@@chat_lib.filter.all:All messages` };
/** In the order in which they are offered. */
const filters: readonly (ChatFilterView & { readonly icon: string })[] = [
  { ...everything, icon: 'kiv-chat-cloud' },
  { blurbFilter: BlurbType.IMAGE, label: $localize`:@@chat_lib.filter.images:Pictures only`, icon: 'kiv-picture' },
  { blurbFilter: BlurbType.VIDEO, label: $localize`:@@chat_lib.filter.videos:Videos only`, icon: 'kiv-videocall_play' },
  { blurbFilter: BlurbType.FILE, label: $localize`:@@chat_lib.filter.files:Files only`, icon: 'kiv-attach' },
  { blurbFilter: BlurbType.LINK, label: $localize`:@@chat_lib.filter.links:Links only`, icon: 'kiv-link' },
];

/** Which messages of the open chat a phone shows. Another chat begins with all of them. */
@Injectable()
export class ChatFilterViewModel {
  private readonly blurbs = inject(BlurbService);
  private readonly sheets = inject(ActionSheetService);
  private readonly chosen = new ViewState(everything);

  readonly params = new WidgetParams<{ readonly chatId?: ChatId }>();
  readonly view: Observable<ChatFilterView> = this.params.select('chatId').pipe(
    switchMap((chatId) => {
      this.chosen.update(everything);
      return this.chosen.pipe(switchMap((view) => merge(of(view), view.blurbFilter && chatId ? this.showAllAfterWriting(chatId) : EMPTY)));
    }),
  );

  handle({ type }: ChatFilterEvent): void {
    switch (type) {
      case 'CHOOSE_FILTER':
        return this.choose();
      case 'SHOW_ALL':
        return this.chosen.update(everything);
    }
  }

  private choose(): void {
    const sheet: ActionSheetBuilder<ChatFilterView> = this.sheets.builder
      .title($localize`:@@chat_lib.filter.title:Filter messages`)
      .addCancel($localize`:@@cancel:Cancel`);
    const { blurbFilter } = this.chosen.value;
    for (const it of filters) sheet.addAction({ label: it.label, icon: it.icon, event: it, isSelected: it.blurbFilter === blurbFilter });
    sheet.open().subscribe((it) => this.chosen.update(it));
  }

  /** What the user writes would not be seen among the pictures. */
  private showAllAfterWriting(chatId: ChatId): Observable<never> {
    return this.blurbs.blurbs(chatId).pipe(
      map(({ array }) => array.find(({ progress }) => progress?.status === 'SENDING')?.trackBy),
      distinctUntilChanged(),
      skip(1),
      filter((sending) => !!sending),
      tap(() => this.chosen.update(everything)),
      ignoreElements(),
    );
  }
}
