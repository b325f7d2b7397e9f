import type { Type } from '@angular/core';
import { AdminFormsSection } from './admin-forms.section';
import { AdminTablesSection } from './admin-tables.section';
import { ButtonsSection } from './buttons.section';
import { ChartsSection } from './charts.section';
import { ChatInputSection } from './chat-input.section';
import { ChoicesSection } from './choices.section';
import { ColorsSection } from './colors.section';
import { ContactsSection } from './contacts.section';
import { ControlsSection } from './controls.section';
import { DayGridSection } from './day-grid.section';
import { DialogsSection } from './dialogs.section';
import { DirectoriesSection } from './directories.section';
import { DownloadsSection } from './downloads.section';
import { FieldsSection } from './fields.section';
import { FormattedTextSection } from './formatted-text.section';
import { FormsSection } from './forms.section';
import { HelpSection } from './help.section';
import { IconsSection } from './icons.section';
import { LayoutSection } from './layout.section';
import { ListsSection } from './lists.section';
import { LiveChatSection } from './live-chat.section';
import { LongListsSection } from './long-lists.section';
import { MediaSection } from './media.section';
import { MeetingsSection } from './meetings.section';
import { MenusSection } from './menus.section';
import { MessagesSection } from './messages.section';
import { OrganiserFieldsSection } from './organiser-fields.section';
import { PanelsSection } from './panels.section';
import { PhoneHeadersSection } from './phone-headers.section';
import { PhoneSection } from './phone.section';
import { PeopleSection } from './people.section';
import { ProductsSection } from './products.section';
import { RecordingsSection } from './recordings.section';
import { RowsSection } from './rows.section';
import { ScannerSection } from './scanner.section';
import { SearchSection } from './search.section';
import { TablesSection } from './tables.section';
import { TagSelectsSection } from './tag-selects.section';
import { TimesSection } from './times.section';
import { TranslatedTextSection } from './translated-text.section';
import { UploadsSection } from './uploads.section';
import { VideoSection } from './video.section';

/** What the widget page shows, in this order. */
export const sections: readonly { readonly title: string; readonly component: Type<unknown> }[] = [
  { title: 'Colours', component: ColorsSection },
  { title: 'Buttons and notes', component: ButtonsSection },
  { title: 'Fields, switches, tabs', component: FieldsSection },
  { title: 'Questions and notices', component: DialogsSection },
  { title: "Tags and organisers' fields", component: OrganiserFieldsSection },
  { title: 'Tags to choose', component: TagSelectsSection },
  { title: 'Search', component: SearchSection },
  { title: 'Some of many', component: ChoicesSection },
  { title: 'Controls', component: ControlsSection },
  { title: 'People and stars', component: PeopleSection },
  { title: 'Ways to contact people', component: ContactsSection },
  { title: 'Charts', component: ChartsSection },
  { title: 'Phone frame', component: PhoneSection },
  { title: 'Phone headers and drawers', component: PhoneHeadersSection },
  { title: 'Icons', component: IconsSection },
  { title: 'Panels and sheets', component: PanelsSection },
  { title: 'Menus', component: MenusSection },
  { title: 'Rows that overflow', component: RowsSection },
  { title: 'Pages and columns', component: LayoutSection },
  { title: 'What lists are made of', component: ListsSection },
  { title: 'Long lists', component: LongListsSection },
  { title: 'Large tables', component: TablesSection },
  { title: 'Tables of the console', component: AdminTablesSection },
  { title: 'Forms of the console', component: AdminFormsSection },
  { title: 'Directories', component: DirectoriesSection },
  { title: 'Galleries and documents', component: MediaSection },
  { title: 'Recordings', component: RecordingsSection },
  { title: 'Uploads', component: UploadsSection },
  { title: 'Downloads', component: DownloadsSection },
  { title: 'Scanner', component: ScannerSection },
  { title: 'Times and periods', component: TimesSection },
  { title: 'Days to choose', component: DayGridSection },
  { title: 'Meetings', component: MeetingsSection },
  { title: 'Long forms', component: FormsSection },
  { title: 'Form of a product', component: ProductsSection },
  { title: 'Formatted text', component: FormattedTextSection },
  { title: 'Chat input', component: ChatInputSection },
  { title: 'Texts in several languages', component: TranslatedTextSection },
  { title: 'Chat messages', component: MessagesSection },
  { title: 'Live chat', component: LiveChatSection },
  { title: 'Videos', component: VideoSection },
  { title: 'Help', component: HelpSection },
];
