import { ChangeDetectionStrategy, Component, viewChild } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { CustomSlide } from './custom-slide';
import { CustomSlides } from './custom-slides';
import { slidesInView } from './slides-in-view';

it.each([
  [450, { visible: [1, 2], focused: 2 }],
  [449, { visible: [1, 2], focused: 1 }],
  [600, { visible: [2], focused: 2 }],
  [599.5, { visible: [2], focused: 2 }],
])('shows the right slides after scrolling by %s px in a width of 300: %o', (offset, inView) => {
  expect(slidesInView(offset / 300)).toEqual(inView);
});

@Component({
  imports: [CustomSlide, CustomSlides],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <shared-custom-slides showNavigation>
      @for (pass of ['Maya', 'Liam', 'Noor']; track pass) {
        <shared-custom-slide [label]="pass">{{ pass }}</shared-custom-slide>
      }
    </shared-custom-slides>
  `,
})
class Passes {
  readonly slides = viewChild.required(CustomSlides);
}

it('moves by its buttons and by number, and shows only the slides in view', async () => {
  const fixture = TestBed.createComponent(Passes);
  await fixture.whenStable();
  const root = fixture.nativeElement as HTMLElement;
  const container = root.querySelector<HTMLElement>('[role=group]')!;
  Object.defineProperty(container, 'clientWidth', { value: 300 });
  const [previous, next] = [...root.querySelectorAll('button')];
  const settle = async () => {
    container.dispatchEvent(new Event('scroll'));
    await fixture.whenStable();
    const shown = [...root.querySelectorAll('shared-custom-slide > div:not([hidden])')].map(({ textContent }) => textContent);
    return { shown, marked: root.querySelector('li:not([aria-label*=not])')?.getAttribute('aria-label') };
  };
  expect(previous!.disabled).toBe(true);

  next!.click();
  expect(await settle()).toEqual({ shown: ['Liam'], marked: 'slide number 2 selected' });
  fixture.componentInstance.slides().scrollToSlide(99);
  expect(await settle()).toEqual({ shown: ['Noor'], marked: 'slide number 3 selected' });
  expect(next!.disabled).toBe(true);
  fixture.componentInstance.slides().scrollToSlide(-4);
  expect(await settle()).toEqual({ shown: ['Maya'], marked: 'slide number 1 selected' });
});

it('tells screen readers after each press on an arrow which slide is shown', async () => {
  const fixture = TestBed.createComponent(Passes);
  await fixture.whenStable();
  const root = fixture.nativeElement as HTMLElement;
  const container = root.querySelector<HTMLElement>('[role=group]')!;
  Object.defineProperty(container, 'clientWidth', { value: 300 });
  const scroll = async () => {
    container.dispatchEvent(new Event('scroll'));
    await fixture.whenStable();
    return root.querySelector('[role=status]')!.textContent;
  };
  const [previous, next] = [...root.querySelectorAll('button')];
  expect(await scroll(), 'before a press').toBe('');
  next!.click();
  expect(await scroll()).toBe('Liam, 2 of 3');
  previous!.click();
  expect(await scroll()).toBe('Maya, 1 of 3');
  next!.click();
  expect(await scroll()).toBe('Liam, 2 of 3');
  container.scrollLeft = 0;
  expect(await scroll(), 'after a swipe').toBe('');
});

it('takes the focus when the pressed arrow disappears', async () => {
  const fixture = TestBed.createComponent(Passes);
  const root = document.body.appendChild(fixture.nativeElement as HTMLElement);
  await fixture.whenStable();
  const container = root.querySelector<HTMLElement>('[role=group]')!;
  Object.defineProperty(container, 'clientWidth', { value: 300 });
  const next = root.querySelectorAll('button')[1]!;
  const focused = [];
  for (let i = 0; i < 2; i++) {
    next.focus();
    next.click();
    container.dispatchEvent(new Event('scroll'));
    await fixture.whenStable();
    focused.push(document.activeElement);
  }
  expect(focused).toEqual([next, container]);
  root.remove();
});
