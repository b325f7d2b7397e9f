import { BehaviorSubject, type Observable } from 'rxjs';

const decisions: { event?: boolean; user?: boolean } = {};

const dark = new BehaviorSubject(false);

/** Whether the dark theme is active, for things that CSS cannot style. */
export const isDark: Observable<boolean> = dark;

const isDeviceDark = () => matchMedia('(prefers-color-scheme: dark)');

/** Shows the dark theme while the device asks for it. */
export function followDeviceTheme(): void {
  isDeviceDark().addEventListener('change', show);
  show();
}

/** The event's choice overrides the user's, and the user's overrides the device's. Pass undefined for no preference. */
export function decideDark(by: 'event' | 'user', wantsDark?: boolean): void {
  decisions[by] = wantsDark;
  show();
}

function show(): void {
  dark.next(decisions.event ?? decisions.user ?? isDeviceDark().matches);
  document.body.classList.toggle('kiv-dark-theme', dark.value);
}
