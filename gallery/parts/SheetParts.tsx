import { useState } from 'react';
import type { Language } from '@/core/market';
import { premiumToast } from '@/ui/dialogs/premiumDialog';
import { ThemePreferenceSelector } from '@/ui/theme/ThemePreferenceSelector';
import { CommerceSheet } from '@/ui/widgets/CommerceSheet';
import { WideButton } from '@/ui/widgets/WideButton';
import { Sample } from '../Sample';

const copy = {
  ar: { title: 'مظهر التطبيق', open: 'افتح اللوحة', notice: 'تم الحفظ' },
  en: { title: 'App appearance', open: 'Open the sheet', notice: 'Saved' },
} satisfies Record<Language, object>;

export function SheetParts({ language }: { language: Language }) {
  const [open, setOpen] = useState(false);
  const text = copy[language];
  return (
    <Sample name="CommerceSheet">
      <WideButton label={text.open} onPress={() => setOpen(true)} />
      <CommerceSheet
        visible={open}
        title={text.title}
        language={language}
        onClose={() => setOpen(false)}
        footer={<WideButton label={text.notice} onPress={() => premiumToast(text.notice)} />}
      >
        <ThemePreferenceSelector />
      </CommerceSheet>
    </Sample>
  );
}
