import { baseColors } from './palettes';
import { useTheme } from './useTheme';

type Signals = Record<'success' | 'warning' | 'error' | 'info', string>;

/** On a light background, the usual status colours are too pale for text, so these are darker. */
const onLight: Signals = { success: '#007A61', warning: '#8F5A00', error: '#C4203A', info: '#1D5FD1' };

export function useStatusColors(): Signals {
  return useTheme().isDark ? baseColors : onLight;
}
