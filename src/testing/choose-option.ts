import type { ComponentFixture } from '@angular/core/testing';

/** Opens a list and chooses the option that has this text or passes this test. */
export async function chooseOption(
  fixture: Pick<ComponentFixture<unknown>, 'whenStable'>,
  list: HTMLElement,
  wanted: string | ((option: HTMLElement) => boolean),
) {
  const isWanted = typeof wanted === 'string' ? ({ textContent }: HTMLElement) => textContent.trim() === wanted : wanted;
  // The list's script loads at its first use. While the last list fades out, a press has no effect.
  const option = await vi.waitUntil(async () => {
    if (list.getAttribute('aria-expanded') !== 'true') list.click();
    await fixture.whenStable();
    return [...document.querySelectorAll<HTMLElement>('shared-option')].find(isWanted);
  });
  option.click();
  await fixture.whenStable();
}
