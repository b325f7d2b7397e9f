import { inject, Injectable } from '@angular/core';
import { BehaviorSubject, map, type Observable } from 'rxjs';
import { StorageService } from '../storage/storage.service';
import { FlagSet } from '../values/flag-set';

/** A feature in two versions: enabled means the new one. Read at the moment of use. */
export interface FeatureFlag {
  readonly name: string;
  readonly isEnabled: boolean;
}

/** The names of the enabled flags on this device, with spaces between them. */
const storageKey = 'Mivora-features';

/** The beta features; a new one is one more line here. */
@Injectable({ providedIn: 'root' })
export class FeatureService {
  private readonly storage = inject(StorageService);
  private readonly enabled = new BehaviorSubject(FlagSet.fromArray(this.storage.get(storageKey)?.split(' ') ?? []));
  private readonly flags: FeatureFlag[] = [];

  readonly asyncGeneratedFiles = this.flag('asyncGeneratedFiles');
  readonly extendNowLiveScreen = this.flag('extendNowLiveScreen');
  readonly esOrgProfile = this.flag('esOrgProfile');
  readonly rescheduleMeeting = this.flag('rescheduleMeeting');
  readonly helpBox = this.flag('helpBox');
  readonly mobileOrgSelect = this.flag('mobileOrgSelect');
  readonly scores = this.flag('scores');
  readonly pushNotificationsForCalendarView = this.flag('pushNotificationsForCalendarView');
  readonly profileEdit = this.flag('profileEdit');
  readonly newOrgMenuPage = this.flag('newOrgMenuPage');
  readonly people = this.flag('people');
  readonly participantsMenuTab = this.flag('participantsMenuTab');
  readonly emailCampaigns = this.flag('emailCampaigns');
  readonly emailTemplateView = this.flag('emailTemplateView');

  /** The flags, at once and after every change. */
  readonly flagChange: Observable<{ readonly array: readonly FeatureFlag[] }> = this.enabled.pipe(map(() => ({ array: this.flags })));

  enableAll(on: boolean): void {
    const names = on ? this.flags.map(({ name }) => name) : [];
    this.storage.set(storageKey, names.join(' '));
    this.enabled.next(FlagSet.fromArray(names));
  }

  private flag(name: string): FeatureFlag {
    const { enabled } = this;
    const flag = {
      name,
      get isEnabled() {
        return enabled.value.contains(name);
      },
    };
    this.flags.push(flag);
    return flag;
  }
}
