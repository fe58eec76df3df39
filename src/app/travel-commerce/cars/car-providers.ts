/** The two companies that rent out cars with a flight, by their travel-commerce codes. */
const names: Readonly<Partial<Record<string, string>>> = { ZD: 'Budget', ZI: 'Avis' };

type Code = string | null | undefined;

export const isBudgetProvider = (providerCode: Code) => getProviderName(providerCode) === 'Budget';

export const isAvisProvider = (providerCode: Code) => getProviderName(providerCode) === 'Avis';

/** Undefined for any other company. */
export const getProviderName = (providerCode: Code) => names[providerCode ?? ''];
