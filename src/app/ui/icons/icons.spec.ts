/*
 * Checks the rules the icons follow by rendering them and reading the DOM: box size per variant,
 * fallback drawings, colour names, turning and choice by name. The tests go through draw, which
 * creates a component with its inputs bound and waits until it has settled.
 */
import type { Type } from '@angular/core';
import { inputBinding, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { CheckIcon } from './check-icon';
import { CheckMarkIcon } from './check-mark-icon';
import { Chevron } from './chevron';
import { ExclamationTriangleIcon } from './exclamation-triangle-icon';
import { IconSwitchHelper } from './icon-switch-helper';
import { Info } from './info';
import { PlaneComponent } from './plane-component';

async function draw(icon: Type<unknown>, inputs: Record<string, unknown>) {
  // A function, such as a signal, is bound as it is, so that a later set reaches the input; a
  // plain value is wrapped in a function returning it.
  const bindings = Object.entries(inputs).map(([name, value]) =>
    inputBinding(name, typeof value === 'function' ? (value as () => unknown) : () => value),
  );
  const fixture = TestBed.createComponent(icon, { bindings });
  // The bindings take effect during change detection, so the element can't be checked before this.
  await fixture.whenStable();
  return { fixture, element: fixture.nativeElement as HTMLElement };
}

it.each([
  ['micro', '16px'],
  ['mini', '20px'],
  ['solid', '24px'],
  ['anything else', '24px'],
])('draws the variant "%s" in the right size', async (variant, box) => {
  const { element } = await draw(ExclamationTriangleIcon, { variant });
  expect([element.style.width, element.style.height]).toEqual([box, box]);
});

it('shows the outline if an icon has no drawing for a variant', async () => {
  const [solid, outline] = [await draw(CheckIcon, { variant: 'solid' }), await draw(CheckIcon, {})];
  expect(solid.element.querySelector('path')?.getAttribute('d')).toBe(outline.element.querySelector('path')?.getAttribute('d'));
});

// Info lower-cases a name before looking it up, so "QIRER" finds the qirer bundle. A hex colour
// skips the lookup and reads back as rgb, AC being 172. An unknown name leaves the style empty and
// becomes a class instead.
it.each([
  ['QIRER', 'var(--color-qirer)'],
  ['no flex fare', 'var(--color-no-flex)'],
  ['#AC0000', 'rgb(172, 0, 0)'],
  ['text-muted', ''],
])('draws the information mark in the right colour for "%s"', async (color, painted) => {
  const { element } = await draw(Info, { color });
  expect(element.querySelector('ng-icon')).toHaveProperty('style.color', painted);
});

it('accepts the name of a fare only as the initial colour of a check mark', async () => {
  const color = signal('qirest');
  const { fixture, element } = await draw(CheckMarkIcon, { color });
  expect(element.querySelector('svg')!.style.color).toBe('var(--color-qirest)');
  color.set('#1F74DF');
  await fixture.whenStable();
  expect(element.querySelector('svg')!.style.color).toBe('rgb(31, 116, 223)');
});

it("keeps the plane's direction when the new one is unknown, but turns a chevron down", async () => {
  const direction = signal('up');
  const plane = await draw(PlaneComponent, { direction });
  const chevron = await draw(Chevron, { direction });
  direction.set('elsewhere');
  await plane.fixture.whenStable();
  await chevron.fixture.whenStable();
  expect(plane.element.querySelector('svg')!.style.rotate).toBe('270deg');
  expect(chevron.element.querySelector<HTMLElement>('ng-icon')!.style.rotate).toBe('0deg');
});

it.each([
  ['two-checked-bags-icon', 'shared-checked-bag-icon'],
  ['checked-bag-icon', 'shared-one-checked-bag-icon'],
  ['Checked-Bag-Icon', undefined],
])('draws the right icon for the name "%s"', async (iconName, selector) => {
  const { element } = await draw(IconSwitchHelper, { iconName, width: 16, height: 16, color: '#1f74df' });
  // If nothing is drawn, firstElementChild is null and the optional chaining yields the undefined
  // of the last row.
  expect(element.firstElementChild?.localName).toBe(selector);
});
