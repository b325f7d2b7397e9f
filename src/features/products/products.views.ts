import { productScreens } from '@navigation/screens/product-lib-route.service';
import type { ScreenViews } from '@navigation/screens/screen';

const detail = () => import('./detail/product-detail-page.component').then((m) => m.ProductDetailPageComponent);

export const productsViews: readonly ScreenViews[] = [[productScreens.detail, { desktop: detail, phone: detail }]];
