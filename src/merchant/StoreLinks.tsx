import { copyByLanguage } from '@/ui/language/copyTable';
import { useI18n } from '@/ui/language/I18nProvider';
import { openScreen } from '@/ui/openScreen';
import { WideButton } from '@/ui/widgets/WideButton';

const copy = copyByLanguage({
  ratings: { ar: 'تقييمات المتجر', en: 'Store ratings' },
  relationships: { ar: 'علاقات المستأجرين', en: 'Tenant relationships' },
});

/** To what is about the store and has no place on the dashboard. */
export function StoreLinks() {
  const { language } = useI18n();
  const text = copy[language];
  return (
    <>
      <WideButton label={text.ratings} plain onPress={() => openScreen('/(merchant)/ratings')} />
      <WideButton label={text.relationships} plain onPress={() => openScreen('/(merchant)/tenant-relationships')} />
    </>
  );
}
