import { Type } from '@angular/core';
import { ButtonsSection } from './buttons.section';
import { DialogsSection } from './dialogs.section';
import { FieldsSection } from './fields.section';
import { OrganiserFieldsSection } from './organiser-fields.section';

/** What the widget page shows, in this order. */
export const sections: readonly { readonly title: string; readonly component: Type<unknown> }[] = [
  { title: 'Buttons and notes', component: ButtonsSection },
  { title: 'Fields, switches, tabs', component: FieldsSection },
  { title: 'Questions and notices', component: DialogsSection },
  { title: "Tags and organisers' fields", component: OrganiserFieldsSection },
];
