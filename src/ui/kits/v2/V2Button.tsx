import { Button, type ButtonProps } from '../../controls/Button';
import { type ButtonLook, filledWith } from '../../controls/look';
import { commerceBrand } from '../../theme/commerceTokens';
import { font } from '../../theme/fonts';
import type { V2Palette } from './palette';
import { useV2Look } from './useV2Look';

export type V2ButtonProps = Omit<ButtonProps, 'busy' | 'look'> & { loading?: boolean };

export function V2Button({ loading, ...button }: V2ButtonProps) {
  const { palette } = useV2Look();
  return <Button {...button} busy={loading} look={v2ButtonLook(palette)} />;
}

export function v2ButtonLook({ commerce, card, border, text, blue }: V2Palette): ButtonLook {
  return {
    frame: commerce ? { minHeight: 50, borderRadius: 25, ...padding } : { minHeight: 48, borderRadius: 12, ...padding },
    label,
    primary: filledWith(blue),
    secondary: { text, background: card, border },
    // The red of the palette is for text: as a background in the dark scheme, it is too light for white letters.
    danger: filledWith(commerceBrand.error),
  };
}

const padding = { paddingHorizontal: 16 };
const label = { ...font.bold, fontSize: 13, lineHeight: 20 };
