/*
 * Lets a caller pick an icon by name instead of importing each icon component. The template makes
 * the choice, while this class takes the inputs and turns size and colour into the strings w, h
 * and c. These are computed from signals, so they follow later changes of the inputs.
 */
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { BriefcaseIcon } from './briefcase-icon';
import { CarryOnIcon } from './carry-on-icon';
import { CheckMarkIcon } from './check-mark-icon';
import { CheckMarkIconV2 } from './check-mark-icon-v2';
import { CheckedBagIcon } from './checked-bag-icon';
import { DiamondSeat } from './diamond-seat';
import { DollarIcon } from './dollar-icon';
import { ExtraLegroomSeat } from './extra-legroom-seat';
import type { IconLength } from './icon-length';
import { MoneyCoinIcon } from './money-coin-icon';
import { NotAllowedIcon } from './not-allowed-icon';
import { OneCheckedBagIcon } from './one-checked-bag-icon';
import { PersonalItemIcon } from './personal-item-icon';
import { Plus } from './plus';
import { PriorityBoardingIcon } from './priority-boarding-icon';
import { SeatVelmarCircledIcon } from './seat-velmar-circled-icon';
import { SeatVelmarIcon } from './seat-velmar-icon';
import { TavroPointsIcon } from './tavro-points-icon';
import { TavroPointsIconCircled } from './tavro-points-icon-circled';
import { UsersIconCircled } from './users-icon-circled';
import { WifiIcon } from './wifi-icon';

/** Draws the icon with the given name. An unknown name draws nothing. */
@Component({
  selector: 'shared-icon-switch-helper',
  imports: [
    BriefcaseIcon,
    CarryOnIcon,
    CheckedBagIcon,
    CheckMarkIcon,
    CheckMarkIconV2,
    DiamondSeat,
    DollarIcon,
    ExtraLegroomSeat,
    MoneyCoinIcon,
    NotAllowedIcon,
    OneCheckedBagIcon,
    PersonalItemIcon,
    Plus,
    PriorityBoardingIcon,
    SeatVelmarCircledIcon,
    SeatVelmarIcon,
    TavroPointsIcon,
    TavroPointsIconCircled,
    UsersIconCircled,
    WifiIcon,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './icon-switch-helper.html',
})
export class IconSwitchHelper {
  /**
   * Upper and lower case matter, and a name need not match the selector it leads to: the spec
   * expects "checked-bag-icon" to draw shared-one-checked-bag-icon, and "two-checked-bags-icon" to
   * draw shared-checked-bag-icon.
   */
  readonly iconName = input<string>();
  readonly color = input<string>();
  readonly width = input<IconLength>();
  readonly height = input<IconLength>();
  readonly theme = input('gray');

  // Overrides the icon's own default size and colour, so the caller has to set all three.
  protected readonly w = computed(() => String(this.width() ?? ''));
  /**
   * Only null and undefined become an empty string, so 16 gives "16" and 0 stays "0".
   */
  protected readonly h = computed(() => String(this.height() ?? ''));
  protected readonly c = computed(() => this.color() ?? '');
}
