/*
 * Loads the help box for a key and gives the template its content, its loading state and its error
 * through one resource. A new key makes the resource load again, while the debug switch only
 * affects what is drawn. Quotes pass through `readQuote`, which turns a marker in the text into a
 * tone and an icon.
 */
import { NgTemplateOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { rxResource, toSignal } from '@angular/core/rxjs-interop';
import { MatButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { MatProgressSpinner } from '@angular/material/progress-spinner';
import { DebugSwitches } from '@core/config/debug-switches';
import { ExternalLinkDirective } from '@core/links/external-link.directive';
import type { InlineNode, OrgAdminHelpBox } from './help-box.api';
import { HelpBoxService } from './help-box.service';
import { HelpPanelComponent } from './help-panel.component';

/** The first tone whose marker occurs in the text is used; the last one is the default. */
const quoteTones = [
  { marker: ':warn:', tone: 'warning', iconName: 'kiv-help-info' },
  { marker: ':error:', tone: 'error', iconName: 'kiv-help-exclamation' },
  { marker: '', tone: 'tip', iconName: 'kiv-help-hint' },
] as const;

@Component({
  selector: 'mv-help-box',
  imports: [ExternalLinkDirective, HelpPanelComponent, MatButton, MatIcon, MatProgressSpinner, NgTemplateOutlet],
  templateUrl: './help-box.component.html',
  styleUrl: './help-box.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class HelpBoxComponent {
  readonly help = input.required<OrgAdminHelpBox>();

  private readonly service = inject(HelpBoxService);
  /**
   * When the key changes during a request, the resource drops that request, so a late answer can't
   * replace the newer help.
   */
  protected readonly box = rxResource({ params: this.help, stream: ({ params }) => this.service.helpBox(params) });
  protected readonly isKeyShown = toSignal(inject(DebugSwitches).linkAnchor);

  /** Editors set the tone of a quote with a marker in its first text node. */
  protected readQuote([first, ...others]: readonly InlineNode[]) {
    // A quote that begins with a link is a tip and keeps its nodes as they are; an empty quote
    // gets an empty list.
    if (first?.type !== 'text') return { ...quoteTones[2], children: first ? [first, ...others] : [] };
    // The order of `quoteTones` decides, not the order in the text: `:error: No :warn: yes` is a
    // warning.
    const kind = quoteTones.find(({ marker }) => first.text.includes(marker))!;
    // Removes only the first occurrence of the marker, and does so in a copy, so the loaded box
    // stays unchanged and can be read again at the next drawing.
    return { ...kind, children: [{ ...first, text: first.text.replace(kind.marker, '') }, ...others] };
  }
}
