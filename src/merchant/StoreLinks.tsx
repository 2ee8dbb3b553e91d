/*
 * Draws four secondary buttons, each with a label in the chosen language and a press that opens
 * one merchant screen. It holds no state.
 */
import { Button } from '@/ui/controls/Button';
import { copyByLanguage } from '@/ui/language/copyTable';
import { useI18n } from '@/ui/language/I18nProvider';
import { openScreen } from '@/ui/openScreen';

/**
 * Written by entry but read by language: copy.en.ratings is "Store ratings". A new button needs
 * its text in both languages here.
 */
const copy = copyByLanguage({
  ratings: { ar: 'تقييمات المتجر', en: 'Store ratings' },
  relationships: { ar: 'علاقات المستأجرين', en: 'Tenant relationships' },
  drivers: { ar: 'سائقو المتجر', en: 'Store drivers' },
  device: { ar: 'تجهيز جهاز التاجر', en: 'Merchant device setup' },
});

/** To what is about the store and has no place on the dashboard. */
export function StoreLinks() {
  const { language } = useI18n();
  const text = copy[language];
  // A fragment adds no view of its own, so the space between the buttons is up to the parent.
  return (
    <>
      <Button label={text.ratings} kind="secondary" onPress={() => openScreen('/(merchant)/ratings')} />
      <Button
        label={text.relationships}
        kind="secondary"
        onPress={() => openScreen('/(merchant)/tenant-relationships')}
      />
      <Button label={text.drivers} kind="secondary" onPress={() => openScreen('/(merchant)/own-drivers')} />
      <Button label={text.device} kind="secondary" onPress={() => openScreen('/(merchant)/device-setup')} />
    </>
  );
}
