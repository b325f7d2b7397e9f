export interface PasswordStrength {
  /** From 0 to 1. */
  readonly score: number;
  readonly hasNonLetter: boolean;
  /** The password may be used. */
  readonly isSufficient: boolean;
}

const MIN_LENGTH = 8;

/** The rule for a password that a user chooses in the settings. Everything but A to Z and a to z counts as a non-letter. */
export function passwordStrength(password: string): PasswordStrength {
  const text = password.normalize('NFC');
  const hasNonLetter = /[^A-Za-z]/.test(text);
  return {
    score: (Math.min(MIN_LENGTH, text.length) + (hasNonLetter ? 2 : 0)) / 10,
    hasNonLetter,
    isSufficient: hasNonLetter && text.length >= MIN_LENGTH,
  };
}

export function strengthText({ hasNonLetter, isSufficient }: PasswordStrength): string {
  if (isSufficient) return $localize`:@@password_strength.strong:Password is strong`;
  return hasNonLetter
    ? $localize`:@@password_strength.min_length_msg:Password must be at least 8 characters`
    : $localize`:@@password_strength.special_char_msg:Password must contain a special character`;
}
