import { afterEveryRender, ElementRef, inject } from '@angular/core';
import { Title } from '@angular/platform-browser';
import { MenuNewsService } from '../menu/menu-news.service';
import { ScreenFocus } from './screen-focus';

const appName = $localize`:@@app.name:Mivora`;

/**
 * Sets the page title from the number of unread chats, the screen's heading and the event, as "(3) Programme – Expo", and lets the focus
 * follow the heading. Must be called in the injection context of the layout component.
 */
export function followHeading(event: () => string | undefined = () => undefined): void {
  const title = inject(Title);
  const unread = inject(MenuNewsService).chats;
  const focus = inject(ScreenFocus);
  const frame = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  afterEveryRender({
    read: () => {
      const heading = frame.querySelector('h1');
      const text = heading?.textContent.trim() ?? '';
      const name = [text, event(), appName].filter(Boolean).join(' – ');
      title.setTitle(unread.value ? `(${unread.value}) ${name}` : name);

      const target = heading ?? frame.querySelector('main');
      if (target) focus.follow(target, text);
    },
  });
}
