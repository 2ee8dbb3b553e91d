import type Ionicons from '@expo/vector-icons/Ionicons';
import type { ComponentProps } from 'react';
import type { Language } from '@/core/market';
import { copyByLanguage } from '@/ui/language/copyTable';
import { baseColors } from '@/ui/theme/palettes';

type PortalText = { title: string; description: string };

export type Portal = {
  key: 'customer' | 'driver' | 'merchant' | 'tenant' | 'support';
  icon: ComponentProps<typeof Ionicons>['name'];
  color: string;
};
export type PortalKey = Portal['key'];

/** The portals on the role selection screen, in the order in which they are shown. */
export const portals: readonly Portal[] = [
  { key: 'customer', icon: 'bag-handle-outline', color: baseColors.primary },
  { key: 'driver', icon: 'car-sport-outline', color: baseColors.info },
  { key: 'merchant', icon: 'storefront-outline', color: baseColors.accentOrange },
  { key: 'tenant', icon: 'business-outline', color: '#8B5CF6' },
  { key: 'support', icon: 'headset-outline', color: baseColors.warning },
];

const supportCopy = copyByLanguage({
  title: { ar: 'الدعم', en: 'Support' },
  description: { ar: 'ساعد المستخدمين وتابع طلبات الدعم', en: 'Help users and manage support requests' },
});

/** Title and description of a portal. The app's dictionary has them for every portal except support. */
export function portalText(portal: PortalKey, language: Language, t: (key: string) => string): PortalText {
  if (portal === 'support') return supportCopy[language];
  return { title: t(`role.${portal}`), description: t(`role.${portal}Desc`) };
}
