import { baseColors } from './palettes';
import { useTheme } from './useTheme';

type Signals = Record<'success' | 'warning' | 'error' | 'info', string>;

/** The signal colours as text. On a light ground they are dark enough to be read in the sun. */
const onLight: Signals = { success: '#007A61', warning: '#8F5A00', error: '#C4203A', info: '#1D5FD1' };

export function useStatusColors(): Signals {
  return useTheme().isDark ? baseColors : onLight;
}
