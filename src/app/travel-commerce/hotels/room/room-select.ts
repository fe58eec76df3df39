import { DIALOG_DATA } from '@angular/cdk/dialog';
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { DialogService } from '../../../ui/modal/dialog-service';
import { Modal } from '../../../ui/modal/modal';
import { Tab } from '../../../ui/tab-group/tab';
import { TabGroup } from '../../../ui/tab-group/tab-group';
import { ExpediaService } from '../expedia-service';
import type { HotelProperty } from '../hotel-property';
import type { HotelRoom } from '../hotel-room';
import { HotelSearchService } from '../hotel-search-service';
import { StayRules } from '../stay/stay-rules';
import { HotelAccessibilityTab } from './accessibility-tab';
import { HotelOverviewCard } from './overview-card';
import { HotelRoomCard } from './room-card';
import { roomsToShow } from './rooms-to-show';

export interface RoomSelectData {
  hotel: HotelProperty;
  /** Called after a room was reserved, while the dialog closes. */
  onRoomSelected: () => void;
}

/** A dialog with one hotel and its rooms. */
@Component({
  selector: 'shared-hotel-room-select',
  imports: [HotelAccessibilityTab, HotelOverviewCard, HotelRoomCard, Modal, StayRules, Tab, TabGroup],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <shared-modal
      alignment="start"
      mobileFullScreen="full"
      [title]="data.hotel.propertyName"
      [extraClasses]="['sm:w-[min(1064px,calc(100vw-32px))]']"
    >
      <section aria-label="Hotel Overview">
        <shared-hotel-overview-card [hotel]="data.hotel" [stationCode]="stationCode" />
      </section>
      <section class="mt-5" aria-label="Hotel Information Tabs">
        <shared-tab-group responsiveStyle="simple">
          <shared-tab label="Rooms">
            @if (reserved) {
              <p class="mb-4">You can book one room with your flight. A new one replaces your room at {{ reserved.propertyName }}.</p>
            }
            <div
              class="grid grid-cols-1 gap-4"
              [class]="rooms.length > 2 ? 'md:grid-cols-3' : 'md:grid-cols-[repeat(auto-fit,minmax(280px,340px))]'"
            >
              @for (room of rooms; track $index) {
                <shared-hotel-room-card [room]="room" [hotel]="data.hotel" (reserveRoom)="reserveRoom(room)" />
              }
            </div>
          </shared-tab>
          <shared-tab label="Accessibility"><shared-hotel-accessibility-tab [hotel]="data.hotel" /></shared-tab>
          <shared-tab label="Policies"><app-stay-rules [hotel]="data.hotel" /></shared-tab>
        </shared-tab-group>
      </section>
    </shared-modal>
  `,
})
export class HotelRoomSelect {
  private readonly expedia = inject(ExpediaService);
  private readonly dialogs = inject(DialogService);
  protected readonly data = inject<RoomSelectData>(DIALOG_DATA);
  protected readonly stationCode = inject(HotelSearchService).searchParams?.stationCode ?? '';

  protected readonly reserved = this.expedia.getSelectedHotelIfEnabled();
  protected readonly rooms = roomsToShow(this.data.hotel.rooms);

  protected reserveRoom(room: HotelRoom) {
    this.expedia.selectHotelAndRoom(this.data.hotel, room);
    this.dialogs.closeAll();
    this.data.onRoomSelected();
  }
}
