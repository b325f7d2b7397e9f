/*
 * Reads one configuration from a store whose backend answers NOT_FOUND, and checks both the
 * request that goes out and the model that takes the place of the missing record.
 */
import { TestBed } from '@angular/core/testing';
import { firstValueFrom, skipWhile } from 'rxjs';
import { OrgAnonConfigId } from '@core/ids/org-ids';
import { RegistrationOption } from '@core/session/claims.api';
import { provideStoreWith } from '@core/store/entity-store.testing';
import { LoginOrgSubscription } from './anon-config.api';
import { AnonConfigService } from './anon-config.service';

describe('AnonConfigService', () => {
  it('asks for all translations whoever reads, and offers nothing where there is no configuration', async () => {
    const requests: object[] = [];
    const answer = (_: unknown, request: object) => {
      requests.push(request);
      return { success: true, orgAnonConfigById: { a: { success: false, reason: 'NOT_FOUND' } } };
    };
    TestBed.configureTestingModule({ providers: provideStoreWith(answer) });
    const config = TestBed.inject(AnonConfigService).orgAnonConfigModel(OrgAnonConfigId.make('expo', 'a'), true);
    // Emissions without a model are skipped. The empty record names neither option, so NONE and
    // TICKET come from the conversions in the model.
    expect(await firstValueFrom(config.pipe(skipWhile((it) => !it)))).toMatchObject({
      registrationOption: RegistrationOption.NONE,
      loginOrgSubscription: LoginOrgSubscription.TICKET,
    });
    // There is one request, and it has source: true although only the model was read.
    expect(requests).toEqual([{ orgId: 'expo', configIdList: ['a'], source: true }]);
  });
});
