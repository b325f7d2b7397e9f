import { inject, Injectable } from '@angular/core';
import { ConfigService } from '@core/config/config.service';
import { DEPLOYMENT } from '@core/config/deployment';
import type { SigninOverride } from '@core/config/deployment.api';
import { log } from '@core/log/logger';
import { WhitelabelStoreService } from '@core/session/whitelabel-store.service';
import type { AccountModel } from '../account/account-model';
import { whitelabelModel, type WhitelabelModel } from './whitelabel-model';
import type { WhitelabelJson } from './whitelabel.api';

/** The branded edition that this page runs as: the one built into the page, else that of the last login. */
@Injectable({ providedIn: 'root' })
export class WhitelabelConfigService {
  private readonly deployment = inject(DEPLOYMENT);
  private readonly store = inject(WhitelabelStoreService);
  readonly whitelabel = this.read(inject(ConfigService).whitelabel ?? this.store.whitelabel);

  /** The edition whose name and logo stand for the app. Without either, those of the app itself do. */
  get brand(): WhitelabelModel | undefined {
    return this.whitelabel?.name || this.whitelabel?.logo ? this.whitelabel : undefined;
  }

  get agencyId(): string | undefined {
    return this.whitelabel?.agencyId;
  }

  /** How the deployment changes this edition's sign-in. */
  get signinOverride(): SigninOverride {
    return (this.agencyId && this.deployment.signinOverrides[this.agencyId]) || {};
  }

  /** Whether its sign-in offers to create an account. */
  get canRegister(): boolean {
    return this.signinOverride.loginPassword?.showRegisterOption !== false;
  }

  isAllowedOrg({ orgId, agencies }: { readonly orgId: string; readonly agencies: readonly string[] }): boolean {
    return !this.agencyId || this.deployment.alwaysAllowedOrgIds.includes(orgId) || agencies.includes(this.agencyId);
  }

  /** An account that has not finished its first run fits every edition. */
  isCompatibleWith({ isFirstRunComplete, whitelabel }: Pick<AccountModel, 'isFirstRunComplete' | 'whitelabel'>): boolean {
    if (!this.agencyId || !isFirstRunComplete) return true;
    const { isCompatible, agencySet } = whitelabel;
    return isCompatible && (agencySet.isEmpty() || agencySet.contains(this.agencyId));
  }

  /** Stores an edition, or none, for the next page load; the current page is not affected. */
  saveForNextLoad(json?: WhitelabelJson): void {
    this.store.setWhitelabel(json);
  }

  private read(json?: object): WhitelabelModel | undefined {
    try {
      return json && whitelabelModel(json, this.deployment);
    } catch (error) {
      log.error('initializing whitelabel data failed:', error);
      return undefined;
    }
  }
}
