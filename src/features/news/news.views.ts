import { newsScreens } from '@navigation/screens/news-lib-route.service';
import type { ScreenViews } from '@navigation/screens/screen';

const desk = () => import('./desk/news-desk.component').then((m) => m.NewsDeskComponent);
const feed = () => import('./feed/news-feed.component').then((m) => m.NewsFeedComponent);

export const newsViews: readonly ScreenViews[] = [
  [newsScreens.redirect, { desktop: desk }],
  [newsScreens.list, { desktop: desk, phone: feed }],
  [newsScreens.common, { phone: feed }],
  [newsScreens.detail, { desktop: desk, phone: () => import('./detail/mobile-post.component').then((m) => m.MobilePostComponent) }],
];
