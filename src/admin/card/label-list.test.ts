import { TestBed } from '@angular/core/testing';
import { MatIconTestingModule } from '@angular/material/icon/testing';
import { Locale } from '@core/locale/locale.api';
import { TranslatedText, type TranslatedTextJson } from '@core/locale/translated-text.api';
import { provideStoreWith } from '@core/store/entity-store.testing';
import { provideScreen } from '@navigation/screens/inject-screen.testing';
import { newsScreens } from '@navigation/screens/news-lib-route.service';
import { OrganizationService } from '@repositories/organization/organization.service';
import { of } from 'rxjs';
import { labelEntries, labelsOf } from './label-entry';
import { LabelListComponent } from './label-list.component';

it('keeps what is typed in each column, also in that of a language that the event no longer has', async () => {
  const event = { isNormal: () => true, locales: [Locale.DE_DE] };
  TestBed.configureTestingModule({
    imports: [MatIconTestingModule],
    providers: [
      provideStoreWith(),
      provideScreen(newsScreens.list, { orgId: 'expo' }),
      { provide: OrganizationService, useValue: { organizationSource: () => of(event) } },
    ],
  });
  const fixture = TestBed.createComponent(LabelListComponent);
  const [list, element] = [fixture.componentInstance, fixture.nativeElement as HTMLElement];
  let sent: unknown;
  list.registerOnChange((entries) => (sent = labelsOf(entries)));
  const labels: Readonly<Record<string, TranslatedTextJson>> = { gold: { DE_DE: 'Gold', EN_US: 'Gold' }, silver: { EN_US: 'Silver' } };
  const texts = Object.entries(labels).map(([tag, label]) => [tag, TranslatedText.fromJson(label)] as const);
  list.writeValue(labelEntries(Object.keys(labels), new Map(texts)));
  fixture.componentRef.setInput('tableKey', 'SPONSOR_CATEGORY');
  fixture.autoDetectChanges();

  const fields = () => [...element.querySelectorAll<HTMLInputElement>('input[type=text]')];
  await vi.waitFor(() => expect(fields().map(({ value }) => value)).toEqual(['Gold', 'Gold', '', 'Silver']));
  fields()[1]!.value = 'Golden';
  fields()[1]!.dispatchEvent(new Event('input'));
  expect(sent).toEqual({ ...labels, gold: { DE_DE: 'Gold', EN_US: 'Golden' } });
});
