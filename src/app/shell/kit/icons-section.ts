import { NgComponentOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { AirplaneIcon } from '../../ui/icons/airplane-icon';
import { AlertIcon } from '../../ui/icons/alert-icon';
import { ArrowTopRightOnSquareIcon } from '../../ui/icons/arrow-top-right-on-square-icon';
import { AwardIcon } from '../../ui/icons/award-icon';
import { BagOutlineBlue } from '../../ui/icons/bag-outline-blue';
import { BatteryChargeIcon } from '../../ui/icons/battery-charge-icon';
import { BoardingIcon } from '../../ui/icons/boarding-icon';
import { BriefcaseIcon } from '../../ui/icons/briefcase-icon';
import { CarryOnIcon } from '../../ui/icons/carry-on-icon';
import { ChatBubble } from '../../ui/icons/chat-bubble';
import { CheckCircleIcon } from '../../ui/icons/check-circle-icon';
import { CheckCircleSolid } from '../../ui/icons/check-circle-solid';
import { CheckIcon } from '../../ui/icons/check-icon';
import { CheckMarkIcon } from '../../ui/icons/check-mark-icon';
import { CheckMarkIconV2 } from '../../ui/icons/check-mark-icon-v2';
import { CheckedBagIcon } from '../../ui/icons/checked-bag-icon';
import { CheckedBagIconPlain } from '../../ui/icons/checked-bag-icon-plain';
import { Chevron } from '../../ui/icons/chevron';
import { ChevronIcon } from '../../ui/icons/chevron-icon';
import { ChevronV2 } from '../../ui/icons/chevron-v2';
import { CircleWithMinusIcon } from '../../ui/icons/circle-with-minus-icon';
import { CircleWithPlusIcon } from '../../ui/icons/circle-with-plus-icon';
import { Clock } from '../../ui/icons/clock';
import { Copy } from '../../ui/icons/copy';
import { DestinationAddress } from '../../ui/icons/destination-address';
import { DiamondSeat } from '../../ui/icons/diamond-seat';
import { DollarIcon } from '../../ui/icons/dollar-icon';
import { EmergencyContact } from '../../ui/icons/emergency-contact';
import { ExclamationCircle } from '../../ui/icons/exclamation-circle';
import { ExclamationCircleIcon } from '../../ui/icons/exclamation-circle-icon';
import { ExclamationCircleV3 } from '../../ui/icons/exclamation-circle-v3';
import { ExclamationTriangle } from '../../ui/icons/exclamation-triangle';
import { ExclamationTriangleIcon } from '../../ui/icons/exclamation-triangle-icon';
import { ExtraLegroomSeat } from '../../ui/icons/extra-legroom-seat';
import { Gift } from '../../ui/icons/gift';
import { GlobeAltIcon } from '../../ui/icons/globe-alt-icon';
import { HotelBedIcon } from '../../ui/icons/hotel-bed-icon';
import { IdentificationIcon } from '../../ui/icons/identification-icon';
import { Info } from '../../ui/icons/info';
import { InfoOutline } from '../../ui/icons/info-outline';
import { InformationCircle } from '../../ui/icons/information-circle';
import { InformationCircleIcon } from '../../ui/icons/information-circle-icon';
import { MoneyCoinIcon } from '../../ui/icons/money-coin-icon';
import { MyRewards } from '../../ui/icons/my-rewards';
import { NotAllowedIcon } from '../../ui/icons/not-allowed-icon';
import { OneCheckedBagIcon } from '../../ui/icons/one-checked-bag-icon';
import { OpenInANewTab } from '../../ui/icons/open-in-a-new-tab';
import { OutboundIcon } from '../../ui/icons/outbound-icon';
import { PersonalItemIcon } from '../../ui/icons/personal-item-icon';
import { PlaneComponent } from '../../ui/icons/plane-component';
import { Plus } from '../../ui/icons/plus';
import { PowerOutletIcon } from '../../ui/icons/power-outlet-icon';
import { PriorityBoardingIcon } from '../../ui/icons/priority-boarding-icon';
import { RefreshmentsAvailableIcon } from '../../ui/icons/refreshments-available-icon';
import { RefreshmentsIncludedIcon } from '../../ui/icons/refreshments-included-icon';
import { Roundtrip } from '../../ui/icons/roundtrip';
import { SeatMapSeatIcon } from '../../ui/icons/seat-map-seat-icon';
import { SeatOutlineIcon } from '../../ui/icons/seat-outline-icon';
import { SeatStorageIcon } from '../../ui/icons/seat-storage-icon';
import { SeatVelmarCircledIcon } from '../../ui/icons/seat-velmar-circled-icon';
import { SeatVelmarIcon } from '../../ui/icons/seat-velmar-icon';
import { TavroAccept } from '../../ui/icons/tavro-accept';
import { TavroCheck } from '../../ui/icons/tavro-check';
import { TavroPointsIcon } from '../../ui/icons/tavro-points-icon';
import { TavroPointsIconCircled } from '../../ui/icons/tavro-points-icon-circled';
import { TooltipInfo } from '../../ui/icons/tooltip-info';
import { TooltipInfoFilled } from '../../ui/icons/tooltip-info-filled';
import { TrashIcon } from '../../ui/icons/trash-icon';
import { TwoByTwoConfigIcon } from '../../ui/icons/two-by-two-config-icon';
import { UiPencil } from '../../ui/icons/ui-pencil';
import { UserIcon } from '../../ui/icons/user-icon';
import { UsersIconCircled } from '../../ui/icons/users-icon-circled';
import { VelmarSeat } from '../../ui/icons/velmar-seat';
import { WifiIcon } from '../../ui/icons/wifi-icon';
import { XMarkIcon } from '../../ui/icons/x-mark-icon';
import { XOutline } from '../../ui/icons/x-outline';

const colored = { color: 'var(--color-primary)' };

/** Every icon with its default settings. */
@Component({
  selector: 'app-icons-section',
  imports: [NgComponentOutlet],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ul class="grid grid-cols-3 gap-3 text-center text-xs sm:grid-cols-6">
      @for (icon of icons; track icon.name) {
        <li class="card flex flex-col items-center gap-2 break-words">
          <span class="flex size-8 items-center justify-center text-ink-navy">
            <ng-container [ngComponentOutlet]="icon.type" [ngComponentOutletInputs]="icon.inputs ?? {}" />
          </span>
          {{ icon.name }}
        </li>
      }
    </ul>
  `,
})
export class IconsSection {
  protected readonly icons = [
    { name: 'airplane-icon', type: AirplaneIcon },
    { name: 'alert-icon', type: AlertIcon },
    { name: 'arrow-top-right-on-square-icon', type: ArrowTopRightOnSquareIcon },
    { name: 'award-icon', type: AwardIcon },
    { name: 'bag-outline-blue', type: BagOutlineBlue },
    { name: 'battery-charge-icon', type: BatteryChargeIcon },
    { name: 'boarding-icon', type: BoardingIcon },
    { name: 'briefcase-icon', type: BriefcaseIcon },
    { name: 'carry-on-icon', type: CarryOnIcon },
    { name: 'chat-bubble', type: ChatBubble },
    { name: 'check-circle-icon', type: CheckCircleIcon },
    { name: 'check-circle-solid', type: CheckCircleSolid },
    { name: 'check-icon', type: CheckIcon },
    { name: 'check-mark-icon-v2', type: CheckMarkIconV2 },
    { name: 'check-mark-icon', type: CheckMarkIcon },
    { name: 'checked-bag-icon-plain', type: CheckedBagIconPlain },
    { name: 'checked-bag-icon', type: CheckedBagIcon },
    { name: 'chevron-icon', type: ChevronIcon },
    { name: 'chevron-v2', type: ChevronV2, inputs: colored },
    { name: 'chevron', type: Chevron },
    { name: 'circle-with-minus-icon', type: CircleWithMinusIcon },
    { name: 'circle-with-plus-icon', type: CircleWithPlusIcon },
    { name: 'clock', type: Clock, inputs: colored },
    { name: 'copy', type: Copy },
    { name: 'destination-address', type: DestinationAddress },
    { name: 'diamond-seat', type: DiamondSeat },
    { name: 'dollar-icon', type: DollarIcon },
    { name: 'emergency-contact', type: EmergencyContact },
    { name: 'exclamation-circle-icon', type: ExclamationCircleIcon },
    { name: 'exclamation-circle-v3', type: ExclamationCircleV3 },
    { name: 'exclamation-circle', type: ExclamationCircle },
    { name: 'exclamation-triangle-icon', type: ExclamationTriangleIcon },
    { name: 'exclamation-triangle', type: ExclamationTriangle },
    { name: 'extra-legroom-seat', type: ExtraLegroomSeat },
    { name: 'gift', type: Gift },
    { name: 'globe-alt-icon', type: GlobeAltIcon },
    { name: 'hotel-bed-icon', type: HotelBedIcon },
    { name: 'identification-icon', type: IdentificationIcon },
    { name: 'info-outline', type: InfoOutline, inputs: colored },
    { name: 'info', type: Info, inputs: colored },
    { name: 'information-circle-icon', type: InformationCircleIcon },
    { name: 'information-circle', type: InformationCircle },
    { name: 'money-coin-icon', type: MoneyCoinIcon },
    { name: 'my-rewards', type: MyRewards },
    { name: 'not-allowed-icon', type: NotAllowedIcon },
    { name: 'one-checked-bag-icon', type: OneCheckedBagIcon },
    { name: 'open-in-a-new-tab', type: OpenInANewTab },
    { name: 'outbound-icon', type: OutboundIcon },
    { name: 'personal-item-icon', type: PersonalItemIcon },
    { name: 'plane-component', type: PlaneComponent },
    { name: 'plus', type: Plus },
    { name: 'power-outlet-icon', type: PowerOutletIcon },
    { name: 'priority-boarding-icon', type: PriorityBoardingIcon },
    { name: 'refreshments-available-icon', type: RefreshmentsAvailableIcon },
    { name: 'refreshments-included-icon', type: RefreshmentsIncludedIcon },
    { name: 'roundtrip', type: Roundtrip, inputs: colored },
    { name: 'seat-map-seat-icon', type: SeatMapSeatIcon },
    { name: 'seat-outline-icon', type: SeatOutlineIcon },
    { name: 'seat-storage-icon', type: SeatStorageIcon },
    { name: 'seat-velmar-circled-icon', type: SeatVelmarCircledIcon },
    { name: 'seat-velmar-icon', type: SeatVelmarIcon },
    { name: 'tavro-accept', type: TavroAccept, inputs: colored },
    { name: 'tavro-check', type: TavroCheck },
    { name: 'tavro-points-icon-circled', type: TavroPointsIconCircled },
    { name: 'tavro-points-icon', type: TavroPointsIcon },
    { name: 'tooltip-info-filled', type: TooltipInfoFilled },
    { name: 'tooltip-info', type: TooltipInfo, inputs: colored },
    { name: 'trash-icon', type: TrashIcon },
    { name: 'two-by-two-config-icon', type: TwoByTwoConfigIcon },
    { name: 'ui-pencil', type: UiPencil },
    { name: 'user-icon', type: UserIcon },
    { name: 'users-icon-circled', type: UsersIconCircled },
    { name: 'velmar-seat', type: VelmarSeat },
    { name: 'wifi-icon', type: WifiIcon },
    { name: 'x-mark-icon', type: XMarkIcon },
    { name: 'x-outline', type: XOutline },
  ];
}
