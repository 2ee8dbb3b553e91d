/*
 * Holds the texts for changing a profile photo and looks one up by language and key. Entries are
 * written text by text but read language first, so `copyByLanguage` has to turn the table round.
 */
import type { Language } from '@/core/market';
import { copyByLanguage } from '../language/copyTable';

const copy = copyByLanguage({
  profilePhoto: { ar: 'الصورة الشخصية', en: 'Profile photo' },
  changePhoto: { ar: 'تغيير الصورة', en: 'Change photo' },
  chooseGallery: { ar: 'اختيار من المعرض', en: 'Choose from gallery' },
  removePhoto: { ar: 'إزالة الصورة', en: 'Remove photo' },
  cancel: { ar: 'إلغاء', en: 'Cancel' },
  uploadingPhoto: { ar: 'جارٍ رفع الصورة…', en: 'Uploading photo…' },
  photoUpdated: { ar: 'تم تحديث الصورة', en: 'Photo updated' },
  photoRemoved: { ar: 'تمت إزالة الصورة', en: 'Photo removed' },
  tooLarge: { ar: 'الملف المحدد كبير جدًا', en: 'The selected file is too large' },
  unsupported: { ar: 'تنسيق الصورة غير مدعوم', en: 'Unsupported image format' },
  updateFailed: { ar: 'تعذر تحديث الصورة', en: 'Unable to update photo' },
});

/**
 * Derived from the table, so a new entry is a valid key at once and a misspelt key does not
 * compile.
 */
export type AvatarText = keyof (typeof copy)['ar'];

export function avatarLabel(language: Language, key: AvatarText): string {
  return copy[language][key];
}
