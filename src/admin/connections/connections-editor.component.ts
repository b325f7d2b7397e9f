/*
 * Lists the accounts connected for the event and opens the backend's login page to connect
 * another. The rows come from ConnectionService, and the columns and status texts from the table's
 * definition. connect() only opens the page and learns nothing about how the login went.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { AbsoluteUrlService } from '@core/config/absolute-url.service';
import { ExternalLinkService } from '@core/links/external-link.service';
import { Locale } from '@core/locale/locale.api';
import { LocaleService } from '@core/locale/locale.service';
import { LoginService } from '@core/session/login.service';
import { ConnectionService } from '@repositories/connection/connection.service';
import { MenuModule } from '@ui-kit/material/menu';
import { TagComponent } from '@ui-kit/tags/tag.component';
import { adminOrgId } from '../frame/admin-org-id';
import { AdminTableComponent, TableCellDirective } from '../table/admin-table.component';
import { inMemory } from '../table/table-rows';
import { connectionsTable, statusLabel } from './connections.table';

/**
 * The values become part of the address of the login page, so they have to match the backend's
 * paths.
 */
type Provider = 'logmein' | 'zoom' | 'vimeo';

/** The accounts of video services that the event can use. They are connected on a page of the backend, in a tab of its own. */
@Component({
  selector: 'kiv-org-admin-config-lib-connections-editor-view',
  imports: [AdminTableComponent, MatButton, MatIcon, MenuModule, TableCellDirective, TagComponent],
  templateUrl: './connections-editor.component.html',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ConnectionsEditorComponent {
  private readonly connections = inject(ConnectionService);
  private readonly links = inject(ExternalLinkService);
  private readonly urls = inject(AbsoluteUrlService);
  private readonly locales = inject(LocaleService);
  private readonly login = inject(LoginService);
  private readonly orgId = adminOrgId();

  protected readonly table = connectionsTable;
  /**
   * Built from `connections` and `orgId` when the component is created, so both fields must stay
   * above it. Loading again is passed as a function and happens only when that is called.
   */
  protected readonly rows = inMemory(this.connections.list(this.orgId), connectionsTable, () => this.connections.retryList(this.orgId));
  /**
   * A template reaches only members of its component, so the function is handed on here.
   */
  protected readonly statusLabel = statusLabel;
  /**
   * The names are proper names and are not translated.
   */
  protected readonly services: readonly { readonly provider: Provider; readonly name: string; readonly icon: string }[] = [
    { provider: 'logmein', name: 'LogMeIn (Goto Meeting)', icon: 'kiv-videocam' },
    { provider: 'zoom', name: 'Zoom', icon: 'kiv-videocam' },
    { provider: 'vimeo', name: 'Vimeo', icon: 'kiv-play-video' },
  ];

  protected connect(provider: Provider): void {
    // Encodes the values for the address. The account id is sent even if there is none, with an
    // empty value.
    const query = new URLSearchParams({
      locale: Locale.toJson(this.locales.locale),
      orgId: this.orgId,
      accountId: this.login.accountId() ?? '',
    });
    // For 'zoom' the path is /ext/zoom/login, followed by the query.
    void this.links.open(this.urls.uriFor(`/ext/${provider}/login?${query}`));
  }
}
