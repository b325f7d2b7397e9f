import { ChangeDetectionStrategy, Component, inject, input, numberAttribute } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { MatIcon } from '@angular/material/icon';
import type { ChatId } from '@core/ids/chat-id';
import { map, switchMap } from 'rxjs';
import { ChatNameService } from './chat-name.service';

/** The picture of a chat: a person's round portrait, an exhibitor's logo on paper, or a symbol on a tinted tile. */
@Component({
  selector: 'kiv-chat-lib-icon',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatIcon],
  template: `
    @if (picture(); as picture) {
      @if (picture.kind === 'SYMBOL') {
        <mat-icon [svgIcon]="picture.icon" />
      } @else {
        <img alt="" loading="lazy" [src]="picture.url" />
      }
    }
  `,
  host: {
    '[style.--size.px]': 'size()',
    '[class.mv-bone]': '!picture()',
    '[class]': 'picture()?.kind',
  },
  styles: `
    :host {
      display: grid;
      flex: none;
      grid-template: 100% / 100%; /* gives a logo its size, which may have none of its own */
      place-items: center;
      width: var(--size);
      height: var(--size);
      overflow: hidden;
      border-radius: calc(var(--size) * 0.29);
    }

    :host(.mv-bone),
    :host(.PERSON) {
      border-radius: 50%;
    }

    :host(.PERSON) {
      background: var(--mv-well);
    }

    :host(.LOGO) {
      box-sizing: border-box;
      border: 1px solid var(--mv-line);
      background: var(--mv-paper);
    }

    :host(.SYMBOL) {
      background: color-mix(in srgb, var(--mv-accent) 6%, var(--mv-tint)); /* so that it is seen on a selected row as well */
      color: var(--mv-on-tint);
    }

    img {
      width: 100%;
      height: 100%;
      object-fit: cover;
    }

    :host(.LOGO) img {
      object-fit: contain;
    }

    mat-icon {
      width: 50%;
      height: 50%;
    }
  `,
})
export class ChatIconComponent {
  private readonly names = inject(ChatNameService);

  readonly chatId = input.required<ChatId>();
  /** The width and height, in pixels. */
  readonly size = input(48, { transform: numberAttribute });

  protected readonly picture = toSignal(
    toObservable(this.chatId).pipe(
      switchMap((chatId) => this.names.identity(chatId)),
      map(({ picture }) => picture),
    ),
  );
}
