/*
 * Supplies the template with the variants to show: lists of sizes, colours and link styles, and
 * two signals for the loading states. It injects no services, so the samples depend on nothing but
 * these fields.
 */
import { ChangeDetectionStrategy, Component, signal } from '@angular/core';
import { ButtonsLoading } from '../../ui/buttons/buttons-loading';
import { ButtonsPrimary } from '../../ui/buttons/buttons-primary';
import { ButtonsSecondary } from '../../ui/buttons/buttons-secondary';
import { ButtonsSecondaryDark } from '../../ui/buttons/buttons-secondary-dark';
import { ButtonsTertiary } from '../../ui/buttons/buttons-tertiary';
import { ButtonsTextLink } from '../../ui/buttons/buttons-text-link';
import { Hyperlink } from '../../ui/buttons/hyperlink';
import { Loading } from '../../ui/buttons/loading';
import { LoadingButton } from '../../ui/buttons/loading-button';
import { Spinner } from '../../ui/buttons/spinner';
import { Sample } from './sample';

/** Buttons, links and spinners. */
@Component({
  selector: 'app-buttons-section',
  imports: [
    ButtonsLoading,
    ButtonsPrimary,
    ButtonsSecondary,
    ButtonsSecondaryDark,
    ButtonsTertiary,
    ButtonsTextLink,
    Hyperlink,
    Loading,
    LoadingButton,
    Sample,
    Spinner,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './buttons-section.html',
})
export class ButtonsSection {
  protected readonly sizes = ['xl', 'lg', 'md', 'sm', 'xs'];
  protected readonly spinnerColors = ['medium', 'purple', 'green', 'qirer', 'qirest', 'black'];
  /**
   * The "as const" keeps the literal types, so that a style can be bound to an input that accepts
   * only certain names. Without it, each entry would be a plain string.
   */
  protected readonly linkStyles = ['primary', 'tertiary', 'quaternary', 'danger', 'logout', 'tertiary-mobile'] as const;
  /**
   * As signals, both flags refresh the view when they are set, even with OnPush. Saving starts
   * switched off and page loading switched on.
   */
  protected readonly isSaving = signal(false);
  protected readonly isPageLoading = signal(true);
}
