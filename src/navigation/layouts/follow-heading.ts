import { afterEveryRender, ElementRef, inject } from '@angular/core';
import { Title } from '@angular/platform-browser';
import { followScreen } from '@core/leaving/left-screen';
import { WhitelabelConfigService } from '@repositories/whitelabel/whitelabel-config.service';
import { MenuNewsService } from '../menu/menu-news.service';

const appName = $localize`:@@app.name:Mivora`;

/**
 * Sets the page title from the number of unread chats, the screen's heading and the event, as "(3) Programme – Expo". Must be called in the
 * injection context of the layout component.
 */
export function followHeading(event: () => string | undefined = () => undefined): void {
  const title = inject(Title);
  const edition = inject(WhitelabelConfigService).whitelabel;
  const unread = inject(MenuNewsService).chats;
  const frame = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  afterEveryRender({
    read: () => {
      if (!frame.isConnected) return; // the page is hidden, and its title, too
      const heading = headingText(frame.querySelector('h1'));
      followScreen(heading);
      const name = [heading, event(), edition?.name || appName].filter(Boolean).join(' – ');
      title.setTitle(unread.value ? `(${unread.value}) ${name}` : name);
    },
  });
}

/** Its label can say more than it shows. */
export function headingText(heading: Element | null): string {
  return (heading?.getAttribute('aria-label') ?? heading?.textContent ?? '').trim();
}
