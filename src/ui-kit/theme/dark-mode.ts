let isThemeDark: boolean | undefined;

const isDeviceDark = () => matchMedia('(prefers-color-scheme: dark)');

/** Shows the dark theme while the device asks for it. */
export function followDeviceTheme(): void {
  isDeviceDark().addEventListener('change', show);
  show();
}

/** An event's theme says itself whether it is dark. Without one, the device does again. */
export function setThemeDark(isDark?: boolean): void {
  isThemeDark = isDark;
  show();
}

function show(): void {
  document.body.classList.toggle('kiv-dark-theme', isThemeDark ?? isDeviceDark().matches);
}
