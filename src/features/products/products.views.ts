import { productScreens } from '@navigation/screens/product-lib-route.service';
import type { ScreenViews } from '@navigation/screens/screen';

const detail = () => import('./detail/product-detail-page.component').then((m) => m.ProductDetailPageComponent);
const list = {
  desktop: () => import('./list/product-list.component').then((m) => m.ProductListComponent),
  phone: () => import('./list/mobile-product-list.component').then((m) => m.MobileProductListComponent),
};

export const productsViews: readonly ScreenViews[] = [
  [productScreens.list, list],
  [productScreens.detail, { desktop: detail, phone: detail }],
];
