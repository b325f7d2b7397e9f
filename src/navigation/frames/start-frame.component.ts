import {
  afterEveryRender,
  booleanAttribute,
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  ElementRef,
  inject,
  input,
} from '@angular/core';
import { MatButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { Title } from '@angular/platform-browser';
import { Router } from '@angular/router';
import { LoginBackRouteService } from '../signin/login-back-route.service';
import { LanguageMenuComponent } from './language-menu.component';

/**
 * The frame of every logged-out screen: the colonnade, the brand, the language menu, and the screen itself. The screen's `h1`
 * names the page, and gets the focus when the user comes from another screen.
 */
@Component({
  selector: 'kiv-start-frame',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [LanguageMenuComponent, MatButton, MatIcon],
  templateUrl: './start-frame.component.html',
  styleUrl: './start-frame.component.scss',
  host: { '[class.form]': 'form()' },
})
export class StartFrameComponent {
  /** A screen to type in: it has a way back, and on phones the colonnade gives way to it. */
  readonly form = input(false, { transform: booleanAttribute });

  protected readonly back = inject(LoginBackRouteService);
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly title = inject(Title);
  private readonly cameFromScreen = inject(Router).navigated;
  private heading?: HTMLElement;

  constructor() {
    afterEveryRender({ read: () => this.followHeading() });
    inject(DestroyRef).onDestroy(() => this.title.setTitle(appName));
  }

  private followHeading(): void {
    const heading = this.element.querySelector('h1') ?? undefined;
    if (heading) this.title.setTitle(`${heading.textContent.trim()} – ${appName}`);
    if (heading === this.heading) return;
    this.heading = heading;
    if (!heading || !this.cameFromScreen) return;
    heading.tabIndex = -1;
    heading.focus();
  }
}

const appName = $localize`:@@app.name:Mivora`;
