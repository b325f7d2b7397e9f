import type { Type } from '@angular/core';
import type { VendorEditSection } from '../detail/vendor-display-view';
import type { SectionForm } from './section-dialog';

/** The form of each section. */
export const sections: { readonly [Section in VendorEditSection]?: Type<SectionForm> } = {};
