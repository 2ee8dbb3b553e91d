/*
 * Shows a sheet that a button opens, with the theme selector as its content and a toast button in
 * its footer.
 */
import { useState } from 'react';
import type { Language } from '@/core/market';
import { Button } from '@/ui/controls/Button';
import { Sheet } from '@/ui/controls/Sheet';
import { premiumToast } from '@/ui/dialogs/premiumDialog';
import { ThemePreferenceSelector } from '@/ui/theme/ThemePreferenceSelector';
import { Sample } from '../Sample';

const copy = {
  ar: { title: 'مظهر التطبيق', open: 'افتح اللوحة', notice: 'تم الحفظ' },
  en: { title: 'App appearance', open: 'Open the sheet', notice: 'Saved' },
} satisfies Record<Language, object>;

export function SheetParts({ language }: { language: Language }) {
  // The sheet is controlled from here and goes away when onClose sets this to false. The footer
  // button leaves it untouched, so its toast appears while the sheet is open.
  const [open, setOpen] = useState(false);
  const text = copy[language];
  return (
    <Sample name="Sheet">
      <Button label={text.open} onPress={() => setOpen(true)} />
      <Sheet
        visible={open}
        title={text.title}
        onClose={() => setOpen(false)}
        footer={<Button label={text.notice} onPress={() => premiumToast(text.notice)} />}
      >
        <ThemePreferenceSelector />
      </Sheet>
    </Sample>
  );
}
