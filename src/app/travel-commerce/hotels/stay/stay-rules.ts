/*
 * Lays out a hotel's times, instructions, policies and fees as a column of notes, each of which
 * hides itself when it has no content. Fields that may hold the partner's markup go in through
 * html, whereas the special instructions go in as text, so tags in them would appear literally.
 * The two time lines are composed here from the hotel's dates and times.
 */
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import type { HotelProperty } from '../hotel-property';
import { formatHotelTime } from '../penalty-windows';
import { StayNote } from './stay-note';

/** The check-in and check-out times, and the hotel's rules for its guests. Projected content appears before the policies. */
@Component({
  selector: 'app-stay-rules',
  imports: [StayNote],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex flex-col gap-5' },
  template: `
    <app-stay-note heading="Check-in" [text]="checkIn()" />
    <app-stay-note heading="Check-out" [text]="checkOut()" />
    <app-stay-note heading="Check-in instructions" [html]="record().checkin?.instructions" />
    <app-stay-note heading="Special check-in instructions" [text]="record().checkin?.special_instructions" />
    <ng-content />
    <app-stay-note heading="Know before you go" [html]="record().policies?.know_before_you_go" />
    <app-stay-note heading="Mandatory fees" [html]="record().fees?.mandatory" />
    <app-stay-note heading="Optional fees" [html]="record().fees?.optional" />
    <app-stay-note heading="Pets" [list]="record().attributes?.['pets']" />
    <app-stay-note heading="Additional Information" [list]="record().attributes?.['general']" />
  `,
})
export class StayRules {
  readonly hotel = input.required<HotelProperty>();

  protected readonly record = computed(() => this.hotel().data);
  /**
   * A missing begin or end time leaves no stray dash: "3 PM" and "midnight" give "3 PM-midnight",
   * and a begin time alone gives "3 PM".
   */
  protected readonly checkIn = computed(() => {
    const { checkInDate, checkInTimes } = this.hotel();
    return lineOf(checkInDate, [checkInTimes.begin, checkInTimes.end].filter(Boolean).join('-'));
  });
  protected readonly checkOut = computed(() => lineOf(this.hotel().checkOutDate, this.hotel().checkOutTime));
}

/**
 * Joins day and time as "Thu, May 20: 3 PM-midnight". Without a time the colon goes too, leaving
 * "Thu, May 20".
 */
const lineOf = (day: string, time: string) => [formatHotelTime(day, 'ddd, MMM DD'), time].filter(Boolean).join(': ');
