import { Type } from '@angular/core';
import { ButtonsSection } from './buttons.section';
import { ChartsSection } from './charts.section';
import { ControlsSection } from './controls.section';
import { ColorsSection } from './colors.section';
import { DialogsSection } from './dialogs.section';
import { FieldsSection } from './fields.section';
import { IconsSection } from './icons.section';
import { OrganiserFieldsSection } from './organiser-fields.section';
import { SearchSection } from './search.section';

/** What the widget page shows, in this order. */
export const sections: readonly { readonly title: string; readonly component: Type<unknown> }[] = [
  { title: 'Colours', component: ColorsSection },
  { title: 'Buttons and notes', component: ButtonsSection },
  { title: 'Fields, switches, tabs', component: FieldsSection },
  { title: 'Questions and notices', component: DialogsSection },
  { title: "Tags and organisers' fields", component: OrganiserFieldsSection },
  { title: 'Search', component: SearchSection },
  { title: 'Controls', component: ControlsSection },
  { title: 'Charts', component: ChartsSection },
  { title: 'Icons', component: IconsSection },
];
