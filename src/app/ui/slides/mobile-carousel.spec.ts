import { ChangeDetectionStrategy, Component, signal, viewChild } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { afterEach, beforeEach } from 'vitest';
import { MobileCarousel } from './mobile-carousel';

@Component({
  imports: [MobileCarousel],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <shared-mobile-carousel
      cardWidth="282"
      gapWidth="8"
      [initialCardIndex]="index()"
      [parentPageLoading]="isPageBusy()"
      [loading]="isLoading()"
    >
      <button header-cta type="button">Sat, Jun 14</button>
      @for (car of ['Economy', 'Compact', 'Luxury', 'Minivan']; track car) {
        <div carousel-cards class="snap-center">
          <button type="button">{{ car }}</button>
        </div>
      }
    </shared-mobile-carousel>
  `,
})
class Cars {
  readonly index = signal<number | undefined>(-1);
  readonly isPageBusy = signal(true);
  readonly isLoading = signal(false);
  readonly carousel = viewChild.required(MobileCarousel);
}

const scrollTo = vi.fn<(options: ScrollToOptions) => void>();
const original = Object.getOwnPropertyDescriptor(Element.prototype, 'scrollTo');
beforeEach(() => {
  scrollTo.mockReset();
  vi.spyOn(Element.prototype, 'clientWidth', 'get').mockReturnValue(358);
  Object.defineProperty(Element.prototype, 'scrollTo', { value: scrollTo, configurable: true });
});
afterEach(() => {
  vi.restoreAllMocks();
  if (original) Object.defineProperty(Element.prototype, 'scrollTo', original);
  else Reflect.deleteProperty(Element.prototype, 'scrollTo');
});

it('scrolls to its first card once, when the page is ready, and later only when told to', async () => {
  const fixture = TestBed.createComponent(Cars);
  const { index, isPageBusy, carousel } = fixture.componentInstance;
  await fixture.whenStable();
  index.set(3);
  await fixture.whenStable();
  expect(scrollTo).not.toHaveBeenCalled();

  isPageBusy.set(false);
  await fixture.whenStable();
  expect(scrollTo).toHaveBeenCalledExactlyOnceWith({ left: 870, behavior: 'instant' });

  index.set(1);
  await fixture.whenStable();
  expect(scrollTo).toHaveBeenCalledOnce();
  carousel().scrollToCard(2);
  await fixture.whenStable();
  expect(scrollTo).toHaveBeenLastCalledWith({ left: 580, behavior: 'smooth' });
});

it('moves the card that the keyboard focuses to the middle, where the row would snap anyway', async () => {
  const fixture = TestBed.createComponent(Cars);
  const element = fixture.nativeElement as HTMLElement;
  document.body.append(element);
  await fixture.whenStable();
  const luxury = [...element.querySelectorAll<HTMLElement>('[carousel-cards]')][2]!;
  Object.defineProperties(luxury, { offsetLeft: { value: 596 }, offsetWidth: { value: 282 } });
  // As in a browser, the focus only counts as the keyboard's after a key.
  document.body.dispatchEvent(new KeyboardEvent('keydown', { key: 'Tab', bubbles: true }));
  luxury.querySelector('button')!.focus();
  expect(scrollTo).toHaveBeenCalledExactlyOnceWith({ left: 558, behavior: 'instant' });
});

it("doesn't scroll without a first card, and hides the header and the cards while they load", async () => {
  const fixture = TestBed.createComponent(Cars);
  const { isPageBusy, isLoading } = fixture.componentInstance;
  isPageBusy.set(false);
  await fixture.whenStable();
  const root = fixture.nativeElement as HTMLElement;
  expect(scrollTo).not.toHaveBeenCalled();
  expect(root.textContent).toMatch(/Sat, Jun 14.*Economy.*Minivan/s);

  isLoading.set(true);
  await fixture.whenStable();
  expect(root.textContent.trim()).toBe('');
  expect(root.querySelector('[role=status]')).not.toBeNull();
});
