import type { ReactNode } from 'react';
import { useI18n } from '@/ui/language/I18nProvider';
import { useTheme } from '@/ui/theme/useTheme';
import { PanelSheet } from '@/ui/widgets/PanelSheet';
import { geoStyles } from './geoStyles';

type GeoSheetProps = {
  visible: boolean;
  title: string;
  onClose: () => void;
  /** While a request runs, the sheet cannot be closed. */
  busy?: boolean;
  children: ReactNode;
};

export function GeoSheet({ children, ...sheet }: GeoSheetProps) {
  const { language } = useI18n();
  const { theme } = useTheme();
  return (
    <PanelSheet
      {...sheet}
      language={language}
      scrim="#030A17AA"
      border={theme.border}
      titleStyle={geoStyles.title}
      panelStyle={[geoStyles.sheet, { backgroundColor: theme.card }]}
    >
      {children}
    </PanelSheet>
  );
}
