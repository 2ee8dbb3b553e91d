import { copyByLanguage } from '@/ui/language/copyTable';
import { useI18n } from '@/ui/language/I18nProvider';
import { openScreen } from '@/ui/openScreen';
import { useSuggestedSubject } from './newTicket';

const copy = copyByLanguage({
  label: { ar: 'لم يصلك الطلب أو فيه مشكلة؟ تواصل مع الدعم', en: 'Not received, or something wrong? Contact support' },
  subject: { ar: 'مساعدة في الطلب', en: 'Help with order' },
});

/**
 * What a customer's button to the support needs, whatever it looks like. Once an order is accepted, only people can still
 * change it. `name` is how she and the support know the order.
 */
export function useOrderHelp(name: string) {
  const { language } = useI18n();
  const suggestSubject = useSuggestedSubject();
  const { label, subject } = copy[language];
  return {
    kind: 'secondary',
    icon: 'help-buoy-outline',
    label,
    onPress: () => {
      suggestSubject(`${subject} ${name}`);
      openScreen('/(customer)/customer-support');
    },
  } as const;
}
