import { Directive, ElementRef, inject, input } from '@angular/core';
import { AnalyticsService } from '../../platform/analytics/analytics-service';

/** Reports each press of its element to analytics, under the given name or the element's own text. */
@Directive({ selector: '[sharedTrackClick]', host: { '(click)': 'reportClick()' } })
export class TrackClick {
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly analytics = inject(AnalyticsService, { optional: true });

  readonly alternateText = input('', { alias: 'sharedTrackClick' });
  readonly eventDetail = input('');

  protected reportClick() {
    if (!this.analytics) throw new Error('Click tracking service not found');
    this.analytics.sendClickEvent(this.alternateText() || this.element.textContent.trim(), this.eventDetail() || 'click');
  }
}
