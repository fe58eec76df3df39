import { booleanAttribute, ChangeDetectionStrategy, Component, computed, input } from '@angular/core';

/** The layout of one charge: its name, its description with a qualifier, and the amount. On a wide screen they are all in one row. */
@Component({
  selector: 'shared-booking-charge',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block', role: 'region', '[class]': 'frame()', '[attr.aria-label]': 'chargeIdentifier() || null' },
  template: `
    <div [class]="identifier()"><ng-content select="[charge-identifier]" /></div>
    <div [class]="body()">
      <div [class]="details()">
        <div [class]="description()"><ng-content select="[charge-description]" /></div>
        <div class="min-w-0 flex-1" [class]="qualifier()"><ng-content select="[charge-qualifier]" /></div>
      </div>
      @if (!hideCharges()) {
        <div [class]="amount()"><ng-content select="[charge-amount]" /></div>
      }
    </div>
  `,
})
export class BookingCharge {
  /** The name of the charge for screen readers. */
  readonly chargeIdentifier = input('');
  /** A hidden name still takes up its space. */
  readonly displayIdentifier = input(true, { transform: booleanAttribute });
  /** Uses the phone layout even on a wide screen. */
  readonly isMobile = input(false, { transform: booleanAttribute });
  readonly showBottomBorder = input(true, { transform: booleanAttribute });
  readonly hideCharges = input(false, { transform: booleanAttribute });
  readonly centerAmount = input(false, { transform: booleanAttribute });
  /** Puts description and qualifier below one another if there is little room. */
  readonly stretchContent = input(false, { transform: booleanAttribute });
  readonly isLast = input(false, { transform: booleanAttribute });
  /** Accepted for older callers, but has no effect. */
  readonly showReward = input(false);

  private readonly isWide = computed(() => !this.isMobile());

  protected readonly frame = computed(() =>
    classes([this.isWide(), 'xl:flex'], [this.isWide() && this.showBottomBorder(), 'xl:border-b xl:border-line']),
  );
  protected readonly identifier = computed(() =>
    classes(
      [true, 'font-heading text-sm leading-5 font-semibold text-ink-navy'],
      [this.displayIdentifier(), 'bg-tint px-4 py-2'],
      [!this.displayIdentifier(), 'invisible'],
      [this.isWide(), 'xl:w-1/4 xl:flex-none xl:bg-transparent'],
    ),
  );
  protected readonly body = computed(() => classes([this.isWide(), 'xl:flex xl:w-3/4'], [this.isLast(), 'pb-4']));
  protected readonly details = computed(() =>
    classes(
      [true, 'flex border-b border-line py-3'],
      [this.stretchContent(), 'max-[48.0625rem]:flex-col'],
      [this.isWide(), 'xl:border-b-0'],
      [this.isWide() && !this.centerAmount(), 'xl:w-3/5'],
      [this.centerAmount(), 'xl:ml-[8%] xl:w-3/4'],
    ),
  );
  protected readonly description = computed(() =>
    classes(
      [true, 'min-w-0 flex-1 border-r border-line pr-3'],
      [this.stretchContent(), 'max-[48.0625rem]:border-r-0 max-[48.0625rem]:pr-0'],
      [this.centerAmount(), 'xl:flex-none'],
    ),
  );
  protected readonly qualifier = computed(() =>
    classes(
      [true, 'pl-3'],
      [this.stretchContent(), 'max-[48.0625rem]:pl-0 max-[48.0625rem]:empty:hidden'],
      [this.centerAmount(), 'xl:flex-none'],
    ),
  );
  protected readonly amount = computed(() => {
    const isAtEnd = this.isWide() && this.chargeIdentifier().includes('Journey Details');
    if (this.centerAmount()) return 'flex w-full items-center justify-end pt-3';
    return classes([true, 'ml-auto w-fit max-w-3/4 pt-3 text-right'], [this.isWide() && !isAtEnd, 'xl:ml-0']);
  });
}

const classes = (...given: [isGiven: boolean, names: string][]) =>
  given
    .filter(([isGiven]) => isGiven)
    .map(([, names]) => names)
    .join(' ');
