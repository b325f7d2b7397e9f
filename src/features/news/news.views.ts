import { newsScreens } from '@navigation/screens/news-lib-route.service';
import type { ScreenViews } from '@navigation/screens/screen';

const list = {
  desktop: () => import('./desk/news-desk.component').then((m) => m.NewsDeskComponent),
  phone: () => import('./feed/news-feed.component').then((m) => m.NewsFeedComponent),
};
const editor: ScreenViews[1] = {
  dialog: () => import('./editor/post-form-dialog.component').then((m) => m.PostFormDialogComponent),
  phone: () => import('./editor/post-form-page.component').then((m) => m.PostFormPageComponent),
};

export const newsViews: readonly ScreenViews[] = [
  [newsScreens.list, list],
  [newsScreens.common, list],
  [newsScreens.detail, { ...list, phone: () => import('./detail/mobile-post.component').then((m) => m.MobilePostComponent) }],
  [newsScreens.create, editor],
  [newsScreens.edit, editor],
];
