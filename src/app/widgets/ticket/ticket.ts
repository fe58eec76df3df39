import { NgTemplateOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, contentChildren, Directive, inject, TemplateRef } from '@angular/core';

/** Marks a template as one section of a ticket. */
@Directive({ selector: '[ticketSection]' })
export class TicketSection {
  readonly template = inject<TemplateRef<unknown>>(TemplateRef);
}

/** A card that looks like a paper ticket, with a perforation between its sections. */
@Component({
  selector: 'booking-mobile-ticket',
  imports: [NgTemplateOutlet],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'mx-4 block' },
  template: `
    @for (section of sections(); track section) {
      <div class="section" [class.first]="$first" [class.last]="$last">
        <ng-container [ngTemplateOutlet]="section.template" />
      </div>
      @if (!$last) {
        <div class="tear" aria-hidden="true"></div>
      }
    }
  `,
  styleUrl: './ticket.css',
})
export class Ticket {
  protected readonly sections = contentChildren(TicketSection);
}
