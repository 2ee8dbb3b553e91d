import { copyByLanguage } from '@/ui/language/copyTable';
import { useI18n } from '@/ui/language/I18nProvider';
import { openScreen } from '@/ui/openScreen';
import { useSession } from '@/ui/reads/useSession';
import { useSuggestedSubject } from './newTicket';

const copy = copyByLanguage({
  label: { ar: 'لم يصلك الطلب أو فيه مشكلة؟ تواصل مع الدعم', en: 'Not received, or something wrong? Contact support' },
  subject: { ar: 'مساعدة في الطلب', en: 'Help with order' },
});

/**
 * What a button to the support needs, whatever it looks like. Once an order is accepted, only people can still change it.
 * `name` is how its customer and the support know the order. A driver's `label` names the problem.
 */
export function useOrderHelp(name: string, label?: string) {
  const { language } = useI18n();
  const suggestSubject = useSuggestedSubject();
  const isDriver = useSession('driver') !== null;
  const texts = copy[language];
  return {
    kind: 'secondary',
    icon: 'help-buoy-outline',
    label: label ?? texts.label,
    onPress: () => {
      suggestSubject(`${texts.subject} ${name}`);
      openScreen(isDriver ? '/(driver)/driver-support' : '/(customer)/customer-support');
    },
  } as const;
}
