import { Type } from '@angular/core';
import { ButtonsSection } from './buttons.section';

/** What the widget page shows, in this order. */
export const sections: readonly { readonly title: string; readonly component: Type<unknown> }[] = [
  { title: 'Buttons and notes', component: ButtonsSection },
];
