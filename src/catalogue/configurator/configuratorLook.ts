/** Colours of the sheet, given by the screen that opens it. */
export type ConfiguratorColors = Record<'background' | 'card' | 'border' | 'text' | 'muted' | 'primary', string>;

export const SHEET_WIDTH = 620;
export const SHEET_PADDING = 20;
