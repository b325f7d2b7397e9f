/** Seven hex colours, from which all others are derived. */
export interface ThemeColors {
  readonly primary: string;
  readonly secondary: string;
  readonly tertiary: string;
  readonly neutral: string;
  readonly success: string;
  readonly warning: string;
  readonly error: string;
}

export interface Theme {
  /** All seven colours, or one from which the others are derived. */
  readonly color: ThemeColors | string;
  /** If undefined, the user's setting applies. */
  readonly isDark?: boolean;
}

/** Mivora's own colours. The roles derived from them are written out in `tokens.css`, for pages that have no other theme. */
export const defaultColors: ThemeColors = {
  primary: '#0b6e75',
  secondary: '#0b6e75',
  tertiary: '#d98102',
  neutral: '#0b6e75',
  success: '#2e8b57',
  warning: '#e0912f',
  error: '#cf3f45',
};
