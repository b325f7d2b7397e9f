/*
 * Opens the list of contacts and the form for a new one. What is already known of the person is
 * carried in the query of the URL, so the form can be filled in from a link too.
 */
import { inject, Injectable } from '@angular/core';
import { MobileMenuState, UserMenuState } from '../states/route-enums';
import { routeState } from '../states/route-kind';
import { type RouteParams, RouteState } from '../states/route-state';
import { Screen } from './screen';
import { ScreenService } from './screen.service';

const inDirectory = { menuState: UserMenuState.DIRECTORY, mobileMenuState: MobileMenuState.DIRECTORY };

/** What is known of somebody who is added to the contacts. */
export interface NewContact {
  readonly firstName?: string;
  readonly lastName?: string;
  readonly email?: string;
}

class CreateContactRouteState extends routeState({
  // The fields of the person are themselves the route's parameters, so their names must match
  // those in the query of the `create` screen. Without a person there are none.
  params: (person: NewContact = {}) => ({ ...person }) as NewContact & RouteParams,
  // Picks the three fields by name and wraps them in one object, because `params` takes a single
  // argument. Other route parameters are left behind.
  args: ({ firstName, lastName, email }) => [{ firstName, lastName, email }],
}) {}

export const directoryScreens = {
  list: new Screen(RouteState, 'directory-lib.list', '/directory/list', { ...inDirectory, title: $localize`:@@contacts:Contacts` }),
  create: new Screen(CreateContactRouteState, 'directory-lib.create', '/directory/create?firstName&lastName&email', {
    ...inDirectory,
    title: $localize`:@@directory_lib.contact.new_contact:New contact`,
  }),
};

/** The user's contacts and groups. */
@Injectable({ providedIn: 'root' })
export class DirectoryLibRouteService {
  private readonly screens = inject(ScreenService);

  gotoList(): Promise<void> {
    return this.screens.open(directoryScreens.list);
  }

  /** A dialog on desktops. */
  gotoCreateContact(person?: NewContact): Promise<void> {
    return this.screens.open(directoryScreens.create, person);
  }
}
