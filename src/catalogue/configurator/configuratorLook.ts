/** Given by the screen that opens the sheet. */
export type ConfiguratorColors = Record<'background' | 'card' | 'border' | 'text' | 'muted' | 'primary', string>;

export const SHEET_WIDTH = 620;
export const SHEET_PADDING = 20;
