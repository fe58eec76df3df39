/** The two companies that rent cars out beside the flight, by the codes under which travel commerce knows them. */
const names: Readonly<Partial<Record<string, string>>> = { ZD: 'Budget', ZI: 'Avis' };

type Code = string | null | undefined;

export const isBudgetProvider = (providerCode: Code) => getProviderName(providerCode) === 'Budget';

export const isAvisProvider = (providerCode: Code) => getProviderName(providerCode) === 'Avis';

/** Nothing for a company that isn't one of the two. */
export const getProviderName = (providerCode: Code) => names[providerCode ?? ''];
