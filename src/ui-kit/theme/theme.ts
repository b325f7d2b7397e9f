/** Seven colours, as hex, from which all others follow. */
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
  /** All seven, or one that the others are made to match. */
  readonly color: ThemeColors | string;
  /** Where it says nothing, the user decides. */
  readonly isDark?: boolean;
}

/** Mivora's own colours. What follows from them is written down in `tokens.css`, for pages that have no other theme. */
export const defaultColors: ThemeColors = {
  primary: '#0b6e75',
  secondary: '#0b6e75',
  tertiary: '#d98102',
  neutral: '#0b6e75',
  success: '#2e8b57',
  warning: '#e0912f',
  error: '#cf3f45',
};
