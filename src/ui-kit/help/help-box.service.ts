/*
 * Fetches one help box by key and language from the content server and turns the reply into the
 * shape that the view needs. `helpBox` builds the query, allows DEADLINE for the reply and hands a
 * single entry to `readEntry`, which fills absent fields with empty values. A failed request is
 * logged and still reaches the subscriber as an error, whereas a missing or ambiguous entry
 * arrives as undefined.
 */
import { HttpBackend, HttpClient } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import { ConfigService } from '@core/config/config.service';
import { languageTag } from '@core/locale/locale.api';
import { LocaleService } from '@core/locale/locale.service';
import { log } from '@core/log/logger';
import { DEADLINE } from '@core/requests/call';
import { map, type Observable, tap, timeout } from 'rxjs';
import type { HelpBoxEntry, HelpBoxReply, OrgAdminHelpBox, TextBlock } from './help-box.api';
import type { HelpVideo } from './help-panel.component';

export interface HelpBox {
  readonly title: string;
  readonly text: readonly TextBlock[];
  readonly buttons: readonly { readonly label: string; readonly url: string; readonly iconName?: string }[];
  readonly video?: HelpVideo;
}

/**
 * NONE has an entry of its own so that `has` can tell a button that wants no icon from one whose
 * icon name is unknown; `get` gives undefined for both.
 */
const buttonIcons: ReadonlyMap<string, string | undefined> = new Map([
  ['NONE', undefined],
  ['DOWNLOAD', 'kiv-help-download'],
  ['INFO', 'kiv-help-info'],
  ['LINK', 'kiv-help-link'],
  ['UPLOAD', 'kiv-help-upload'],
]);

/** Reads help boxes from the content service, which editors fill outside of the platform. */
@Injectable({ providedIn: 'root' })
export class HelpBoxService {
  /** Bypasses the application's interceptors, which are meant for its own backend. */
  private readonly http = new HttpClient(inject(HttpBackend));
  private readonly config = inject(ConfigService);
  private readonly locales = inject(LocaleService);

  /** Undefined when the content service has no entry in the user's language, or several. */
  helpBox(key: OrgAdminHelpBox): Observable<HelpBox | undefined> {
    const locale = languageTag(this.locales.locale);
    const query = `filters[orgAdminHelpBox][$eq]=${key}&locale=${locale}&populate=button`;
    return this.http.get<HelpBoxReply>(`${this.config.helpContentServer}/api/help-boxes?${query}`).pipe(
      timeout(DEADLINE),
      map(({ data }) => {
        // No entry, or two of them, is a warning and not an error, so subscribers see an ordinary
        // value.
        if (data.length === 1) return readEntry(data[0]!.attributes);
        log.warn(`Found ${data.length} help boxes for ${key} and ${locale}`);
        return undefined;
      }),
      tap({ error: (error) => log.error('help box', key, error.status ?? error) }),
    );
  }
}

/**
 * An empty `videoUrl` counts as no video, just like an absent one.
 */
function readEntry({ title, text, videoUrl, videoTitle, button }: HelpBoxEntry): HelpBox {
  return {
    title: title ?? '',
    text: text ?? [],
    buttons: (button ?? []).map(({ icon, label, url }) => {
      // A button with an unknown icon is kept: it is logged and shown without one.
      if (!buttonIcons.has(icon)) log.error('failed to parse', icon);
      return { label, url, iconName: buttonIcons.get(icon) };
    }),
    video: videoUrl ? { url: videoUrl, title: videoTitle ?? '' } : undefined,
  };
}
