/*
 * Covers the completion of what a user types into a link for a profile, the validator that judges
 * the result, and the directive that joins both to a form field. The tables call the functions
 * directly; the last test goes through a rendered input and its events.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { isSocialAddress, socialAddress, socialAddressValidator, type SocialNetwork } from './social-link';
import { SocialLinkDirective } from './social-link.directive';

describe('links on a profile', () => {
  // A bare name, a part of a path and a whole address are all accepted, and "http:" becomes
  // "https:". The row with `$&` holds characters that `String.replace` would expand in a
  // replacement text; they must come out unchanged.
  it.each<[SocialNetwork, string, string | undefined]>([
    ['facebook', '  ', undefined],
    ['facebook', ' anna ', 'https://www.facebook.com/anna'],
    ['facebook', 'http://m.facebook.com/anna?ref=1', 'https://m.facebook.com/anna?ref=1'],
    ['facebook', "$&$'", "https://www.facebook.com/$&$'"],
    ['linkedin', 'anna', 'https://www.linkedin.com/in/anna'],
    ['linkedin', 'in/anna', 'https://www.linkedin.com/in/anna'],
    ['linkedin', 'company/quayline', 'https://www.linkedin.com/company/quayline'],
    ['linkedin', 'de.linkedin.com/in/anna/', 'https://de.linkedin.com/in/anna/'],
    ['xing', 'Anna_Wintermoor', 'https://www.xing.com/profile/Anna_Wintermoor'],
    ['twitter', '@anna', 'https://x.com/anna'],
    ['youtube', '@anna', 'https://www.youtube.com/@anna'],
    ['instagram', 'instagram.com/anna.w', 'https://instagram.com/anna.w'],
    ['website', 'www.harbour.example', 'https://www.harbour.example'],
    ['website', 'http://harbour.example:8080/@anna', 'https://harbour.example:8080/@anna'],
  ])('%s: "%s" leads to %s', (network, text, address) => {
    expect(socialAddress(network, text)).toBe(address);
    // Whatever is completed must also pass the check, or the form would reject its own result.
    if (address) expect(isSocialAddress(network, address)).toBe(true);
  });

  // The same bare name leads elsewhere for a company: LinkedIn has "/company/" in place of "/in/",
  // and Xing "/pages/" in place of "/profile/".
  it.each<[SocialNetwork, string, string]>([
    ['linkedin', 'quayline', 'https://www.linkedin.com/company/quayline'],
    ['xing', 'quayline', 'https://www.xing.com/pages/quayline'],
    ['youtube', '@quayline', 'https://www.youtube.com/@quayline'],
  ])('%s: the company "%s" has %s', (network, text, address) => {
    expect(socialAddress(network, text, true)).toBe(address);
  });

  // Two rows look like X without being it: one has "x.com" in the path of another host, the other
  // a host that just ends in these letters.
  it.each<[SocialNetwork, string]>([
    ['linkedin', 'harbour.example/in/anna'],
    ['linkedin', 'https://linkedin.com/feed'],
    ['twitter', 'https://netflix.example/x.com/anna'],
    ['twitter', 'fax.com/anna'],
    ['facebook', 'Anna Wintermoor'],
    ['website', 'soon'],
    ['website', 'javascript://alert(1)'],
    ['website', 'javascript:alert(document.cookie)'],
    ['website', 'anna@harbour.example'],
  ])('%s: refuses "%s"', (network, text) => {
    // A control validates its first value on creation, so the errors are there without any event.
    const control = new FormControl(socialAddress(network, text), socialAddressValidator(network));
    expect(control.errors).toEqual({ [network]: true });
  });

  it('are completed when the user has finished typing', async () => {
    const control = new FormControl('', socialAddressValidator('xing'));
    @Component({
      changeDetection: ChangeDetectionStrategy.OnPush,
      imports: [ReactiveFormsModule, SocialLinkDirective],
      template: '<input kivProfileLibCanonicalSocialUrl="xing" [formControl]="control" />',
    })
    class Host {
      readonly control = control;
    }
    const fixture = TestBed.createComponent(Host);
    // The input exists and is bound to the control only after the first rendering.
    await fixture.whenStable();
    const field = fixture.nativeElement.querySelector('input') as HTMLInputElement;
    // Imitates typing, which sends `input` alone; the test sends `change` itself, as a browser
    // does when the user leaves the field.
    const type = (text: string) => {
      field.value = text;
      field.dispatchEvent(new Event('input'));
    };
    type('anna');
    // Half-typed text has not reached the control yet.
    expect(control.value).toBe('');
    field.dispatchEvent(new Event('change'));
    expect([field.value, control.value, control.valid]).toEqual([control.value, 'https://www.xing.com/profile/anna', true]);
    type('  ');
    field.dispatchEvent(new Event('change'));
    // Blanks are neither completed nor an error, so the link can be left out.
    expect([field.value, control.valid]).toEqual(['  ', true]);
  });
});
