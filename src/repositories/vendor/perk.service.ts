import { Injectable } from '@angular/core';
import { OrgPerkId } from '@core/ids/org-ids';
import { TranslatedText } from '@core/locale/translated-text.api';
import { entityService } from '@core/store/entity-service';
import { perkApi } from './perk.api';

@Injectable({ providedIn: 'root' })
export class PerkService extends entityService({
  name: 'perk',
  id: OrgPerkId,
  api: perkApi,
  empty: { perkId: '', mtime: 0, order: -1, nameSource: {} },
  model: ({ name = '', order }) => ({ name, order }),
  source: ({ nameSource }) => nameSource && { nameSource: TranslatedText.fromJson(nameSource) },
  sort: (a, b) => a.order - b.order,
}) {}
