const decisions: { event?: boolean; user?: boolean } = {};

const isDeviceDark = () => matchMedia('(prefers-color-scheme: dark)');

/** Shows the dark theme while the device asks for it. */
export function followDeviceTheme(): void {
  isDeviceDark().addEventListener('change', show);
  show();
}

/** The event goes before the user, and the user before the device. Who leaves it open passes nothing. */
export function decideDark(by: 'event' | 'user', isDark?: boolean): void {
  decisions[by] = isDark;
  show();
}

function show(): void {
  document.body.classList.toggle('kiv-dark-theme', decisions.event ?? decisions.user ?? isDeviceDark().matches);
}
