/*
 * Bundles the markup of nine icons and hands it to the icon registry in a single call. Each import
 * with `loader: 'text'` yields the SVG's content, the table pairs that content with an icon name,
 * and the function passes the pairs on.
 */
import article from '@material-symbols/svg-400/rounded/article.svg' with { loader: 'text' };
import calendar_month from '@material-symbols/svg-400/rounded/calendar_month.svg' with { loader: 'text' };
import chat_bubble from '@material-symbols/svg-400/rounded/chat_bubble.svg' with { loader: 'text' };
import contacts from '@material-symbols/svg-400/rounded/contacts.svg' with { loader: 'text' };
import home_fill from '@material-symbols/svg-400/rounded/home-fill.svg' with { loader: 'text' };
import more_horiz from '@material-symbols/svg-400/rounded/more_horiz.svg' with { loader: 'text' };
import search from '@material-symbols/svg-400/rounded/search.svg' with { loader: 'text' };
import star from '@material-symbols/svg-400/rounded/star.svg' with { loader: 'text' };
import tune from '@material-symbols/svg-400/rounded/tune.svg' with { loader: 'text' };
import { inject } from '@angular/core';
import { IconRegistryService } from './icon-registry.service';
import type { icons } from './icons';

/**
 * The keys are checked against the names in `icons`, so a misspelt one does not compile; `Partial`
 * allows the rest to be left out.
 */
const sessionIcons: Readonly<Partial<Record<keyof typeof icons, string>>> = {
  'kiv-calendar': calendar_month,
  'kiv-chat-cloud': chat_bubble,
  'kiv-contacts': contacts,
  'kiv-filter': tune,
  'kiv-home-filled': home_fill,
  'kiv-more-horiz': more_horiz,
  'kiv-post': article,
  'kiv-search': search,
  'kiv-star-favorite': star,
};

/** Gives the first screens of a session their icons as markup, so that they show without a request for each. For the frames' constructors. */
export function registerSessionIcons(): void {
  // `inject` throws outside an injection context, such as a constructor. Each pair carries markup
  // here, although the method's name speaks of URLs.
  inject(IconRegistryService).registerAllIconUrls(Object.entries(sessionIcons));
}
