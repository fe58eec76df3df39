import { inputBinding, outputBinding, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { PromoCode } from './promo-code';

async function open() {
  const host = { value: signal(''), applied: signal<string | null>(null), error: signal<string | null>(null), loading: signal(false) };
  const [applyCode, removePromo] = [vi.fn<(code: string) => void>(), vi.fn<() => void>()];
  const fixture = TestBed.createComponent(PromoCode, {
    bindings: [
      inputBinding('value', host.value),
      inputBinding('appliedPromoCode', host.applied),
      inputBinding('errorMessage', host.error),
      inputBinding('loading', host.loading),
      outputBinding('applyCode', applyCode),
      outputBinding('removePromo', removePromo),
    ],
  });
  await fixture.whenStable();
  const element = fixture.nativeElement as HTMLElement;
  const field = element.querySelector('input')!;
  return {
    ...host,
    applyCode,
    removePromo,
    field,
    text: () => element.textContent,
    type(text: string) {
      field.value = text;
      field.dispatchEvent(new Event('input'));
    },
    enter: () => field.dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter' })),
    press: (name: string) => element.querySelector<HTMLButtonElement>(`[aria-label="${name}"]`)!.click(),
    /** The host has checked a code and passes in the result. */
    async answer(result: { applied?: string; error?: string }) {
      host.loading.set(true);
      await fixture.whenStable();
      host.applied.set(result.applied ?? null);
      host.error.set(result.error ?? null);
      host.loading.set(false);
      await fixture.whenStable();
    },
    settle: () => fixture.whenStable(),
  };
}

it('emits the typed code on Enter and on the button, and nothing while a code is being checked', async () => {
  const { type, enter, press, applyCode, removePromo, loading, applied, settle } = await open();
  type(' sun10 ');
  enter();
  press('Apply promo code');
  expect(applyCode.mock.calls).toEqual([['sun10'], ['sun10']]);
  applied.set('SUN10');
  await settle();
  press('Remove promo SUN10');
  expect(removePromo).toHaveBeenCalledOnce();
  loading.set(true);
  await settle();
  enter();
  press('Apply promo code');
  press('Remove promo SUN10');
  expect([applyCode, removePromo].map(({ mock }) => mock.calls.length)).toEqual([2, 1]);
});

it('brings back the code that still applies when an empty field is sent', async () => {
  const { type, field, press, applyCode, value, settle } = await open();
  value.set('SUN10');
  await settle();
  type('');
  press('Apply promo code');
  expect([field.value, applyCode.mock.calls]).toEqual(['SUN10', [['']]]);
});

it('keeps a refused code so that it can be corrected, and clears an accepted one', async () => {
  const { type, field, text, answer } = await open();
  type('SUM10');
  await answer({ error: "Oops! We don't recognize this promo code." });
  expect([field.value, field.getAttribute('aria-invalid')]).toEqual(['SUM10', 'true']);
  expect(text()).toContain("We don't recognize");
  type('SUN10');
  await answer({ applied: 'SUN10' });
  expect([field.value, field.getAttribute('aria-invalid')]).toEqual(['', null]);
  expect(text()).toContain('SUN10');
  expect(text()).not.toContain("We don't recognize");
});
