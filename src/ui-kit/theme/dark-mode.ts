/** Shows the dark theme while the device asks for it. */
export function followDeviceTheme(): void {
  const dark = matchMedia('(prefers-color-scheme: dark)');
  const apply = () => document.body.classList.toggle('kiv-dark-theme', dark.matches);
  dark.addEventListener('change', apply);
  apply();
}
