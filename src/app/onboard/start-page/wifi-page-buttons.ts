/*
 * Displays the tiles from plain inputs and reports taps through outputs. It injects no services
 * and takes no decisions: the landing page works out the titles and states and handles each tap.
 */
import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { DragScroll } from './drag-scroll';
import { CHECKING } from './wifi-tile';

/** The four things that travellers can do on board. */
@Component({
  selector: 'shared-feature-wifi-page-buttons',
  imports: [DragScroll],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block' },
  templateUrl: './wifi-page-buttons.html',
  styleUrl: './wifi-page-buttons.css',
})
export class WifiPageButtons {
  readonly wifiUnavailable = input(false);
  readonly wifiButtonTitle = input('');
  readonly wifiButtonSubtitle = input('');
  /** The action of the wifi tile is running. */
  readonly wifiBusy = input(false);
  readonly messagingButtonTitle = input('');
  readonly mapUnavailable = input(false);

  readonly wifiButtonClicked = output();
  readonly messagingButtonClicked = output();
  readonly entertainmentButtonClicked = output();
  readonly flightMapButtonClicked = output();

  /**
   * A template can read members of its class but not imported constants, so the title is exposed
   * here.
   */
  protected readonly checking = CHECKING;
}
