export type ToastVariant = 'error' | 'success' | 'info';

/** The colours of a toast's box. */
export const TOAST_VARIANT_CLASSES: Readonly<Record<ToastVariant, string>> = {
  error: 'border-[#b91c1c] bg-[#fef2f2] text-[#991b1b]',
  success: 'border-[#0f766e] bg-[#f0fdfa] text-[#115e59]',
  info: 'border-[#075985] bg-[#f0f9ff] text-[#075985]',
};

/** Alerts and warnings look like information. */
export const toastVariantOf = (type: string): ToastVariant => (type === 'error' || type === 'success' ? type : 'info');
