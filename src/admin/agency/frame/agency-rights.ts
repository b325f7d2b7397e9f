import { inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { withoutLoss } from '@core/leaving/typed-text';
import { LoginService } from '@core/session/login.service';
import { HomeLibRouteService } from '@navigation/screens/home-lib-route.service';
import { AgencyService } from '@repositories/agency/agency.service';
import { mayAdminister } from '@repositories/agency/may-administer';
import { ToastService } from '@ui-kit/toasts/toast.service';
import { filter } from 'rxjs';
import { adminAgencyId } from '../../frame/admin-agency';

export function sayWhoMayAdminister(toasts: ToastService): void {
  void toasts.simple($localize`:@@agency_lib.only_administrators:Only the administrators of this agency can open its pages.`, 6000);
}

/** Opens the home of the app when the user's rights end inside the back office. For the constructor of its frame. */
export function leaveWithoutAgencyRights(): void {
  const [login, home, toasts] = [inject(LoginService), inject(HomeLibRouteService), inject(ToastService)];
  inject(AgencyService)
    .agencySource(adminAgencyId(), true)
    .pipe(
      filter((agency) => !!agency && !mayAdminister(agency, login)),
      takeUntilDestroyed(),
    )
    .subscribe(() => {
      sayWhoMayAdminister(toasts);
      void withoutLoss(() => home.gotoRoot()); // nothing more could be saved
    });
}
