/** The colours of an icon in a disc. */
export interface ThemeColors {
  fill: string;
  secondaryFill: string;
  stroke: string;
}

const themes: Readonly<Partial<Record<string, ThemeColors>>> = {
  green: { fill: '#F0FDFA', secondaryFill: '#0D9488', stroke: '#99F6E4' },
  red: { fill: '#FFF1F3', secondaryFill: '#E71758', stroke: '#FFCCD7' },
  gold: { fill: '#FEF8EE', secondaryFill: '#DE6518', stroke: '#F9DAAF' },
};
const gray: ThemeColors = { fill: '#E5E7EB', secondaryFill: '#4B5563', stroke: '#9CA3AF' };

/** Green, red and gold are the colours of the three tiers. Gray means not available. */
export const themeColors = (theme: string): ThemeColors => themes[theme] ?? gray;
