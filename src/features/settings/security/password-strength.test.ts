/*
 * Checks the score, the advice and the verdict of passwordStrength together, as they must agree.
 */
import { passwordStrength, strengthText } from './password-strength';

// An umlaut or a space does as the special character. 'abcdefgh' is long enough but has none, so
// it stays at 0.8.
it.each([
  ['', 0, 'Password must contain a special character'],
  ['abcdefgh', 0.8, 'Password must contain a special character'],
  ['abc1', 0.6, 'Password must be at least 8 characters'],
  ['abcdefg1', 1, 'Password is strong'],
  ['ääääöööö', 1, 'Password is strong'],
  ['a\u0308'.repeat(4), 0.6, 'Password must be at least 8 characters'], // four letters, each with its dots as a further character
  ['a long sentence', 1, 'Password is strong'],
])('judges %s', (password, score, text) => {
  const strength = passwordStrength(password);
  expect(strength.score).toBe(score);
  expect(strengthText(strength)).toBe(text);
  expect(strength.isSufficient).toBe(text === 'Password is strong');
});
