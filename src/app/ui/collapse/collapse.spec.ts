import { inputBinding, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Collapse } from './collapse';

async function show(startsExpanded: boolean) {
  const expanded = signal(startsExpanded);
  const fixture = TestBed.createComponent(Collapse, { bindings: [inputBinding('expanded', expanded)] });
  await fixture.whenStable();
  const element = fixture.nativeElement as HTMLElement;
  const end = (target: Element, propertyName: string) =>
    target.dispatchEvent(Object.assign(new Event('transitionend', { bubbles: true }), { propertyName }));
  const mayOverflow = async () => {
    await fixture.whenStable();
    return element.classList.contains('overflowing');
  };
  return { expanded, element, end, mayOverflow };
}

it('lets content overflow only when it has fully opened', async () => {
  const { expanded, element, end, mayOverflow } = await show(false);
  expanded.set(true);
  expect(await mayOverflow()).toBe(false);
  end(element.firstElementChild!, 'grid-template-rows');
  end(element, 'opacity');
  expect(await mayOverflow()).toBe(false);
  end(element, 'grid-template-rows');
  expect(await mayOverflow()).toBe(true);

  expanded.set(false);
  expect(await mayOverflow()).toBe(false);
  end(element, 'grid-template-rows');
  expect(await mayOverflow()).toBe(false);
});

it('lets content that starts open overflow at once', async () => {
  const { mayOverflow } = await show(true);
  expect(await mayOverflow()).toBe(true);
});
