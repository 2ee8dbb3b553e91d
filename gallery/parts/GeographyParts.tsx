/*
 * Shows the buttons, fields, pager, lists and sheets of the geography kit. `GeographyParts` holds
 * the typed order, the page and the name of the open sheet; the buttons of the last sample set
 * that name, and `close` clears it. The list in the second sheet is answered from constant data,
 * while `ReferencePlaceBrowser` is given no places through its props.
 */
import { useState } from 'react';
import { View } from 'react-native';
import { GeoButton } from '@/accounts/geography/kit/GeoButton';
import { GeoChoices } from '@/accounts/geography/kit/GeoChoices';
import { GeoField } from '@/accounts/geography/kit/GeoField';
import { GeoLoading } from '@/accounts/geography/kit/GeoLoading';
import { GeoPager } from '@/accounts/geography/kit/GeoPager';
import { GeoSheet } from '@/accounts/geography/kit/GeoSheet';
import { ReferencePlaceBrowser } from '@/accounts/geography/ReferencePlaceBrowser';
import type { Language } from '@/core/market';
import { Sample } from '../Sample';

const copy = {
  ar: {
    save: 'حفظ المنطقة',
    archive: 'أرشفة المنطقة وكل ما بداخلها من مناطق فرعية وشوارع',
    arabicName: 'الاسم بالعربية',
    englishName: 'الاسم بالإنجليزية',
    order: 'الترتيب',
    notes: 'ملاحظات',
    open: 'تعديل المنطقة',
    choose: 'اختيار مدينة',
    look: 'تصفح الدليل',
    hint: 'اختر مدينة أو بلدة أو قرية.',
  },
  en: {
    save: 'Save area',
    archive: 'Archive the area with all its inner areas and streets',
    arabicName: 'Arabic name',
    englishName: 'English name',
    order: 'Order',
    notes: 'Notes',
    open: 'Edit area',
    choose: 'Choose a city',
    look: 'Browse the directory',
    hint: 'Choose a city, town or village.',
  },
} satisfies Record<Language, object>;

/**
 * The answer to every page of the list: the same four items, whatever page is asked for. The total
 * is larger than the items so that there is something to page through: at four a page, 103 entries
 * make 26 pages.
 */
const numbers = { items: ['1', '2', '3', '4'].map((name) => ({ id: name, name })), total: 103 };

export function GeographyParts({ language }: { language: Language }) {
  const text = copy[language];
  const [order, setOrder] = useState('');
  // Shared by the pager on the page and the list in the sheet, so moving one moves the other. They
  // differ in page size: 103 entries at 25 a page make five pages, the last with three entries.
  const [page, setPage] = useState(2);
  // One value for four sheets, so no two can be open together. 'choose' and 'look' open the same
  // browser: the first lets a place be selected, except a governorate or district, and the second
  // passes no `onSelect` and is for looking.
  const [sheet, setSheet] = useState<'form' | 'list' | 'choose' | 'look'>();
  const close = () => setSheet(undefined);
  // Also stands in for `refetch` and `onSelect`. Choosing a place in the browser therefore has no
  // effect here beyond what the browser does itself.
  const nothing = () => undefined;
  // Used in the sample and again in the form sheet. Each field fixes its own direction, because
  // the Arabic name runs right to left and the English one left to right whatever the language of
  // the app is.
  const names = (
    <>
      <GeoField label={text.arabicName} value="الحي الجنوبي" onChange={nothing} direction="rtl" />
      <GeoField label={text.englishName} value="South neighborhood" onChange={nothing} direction="ltr" />
    </>
  );

  return (
    <>
      <Sample name="GeoButton">
        <GeoButton primary label={text.save} onPress={nothing} />
        <GeoButton label={text.save} icon="location-outline" onPress={nothing} />
        <GeoButton danger label={text.archive} icon="archive-outline" onPress={nothing} />
        <GeoButton disabled label={text.save} onPress={nothing} />
        <GeoButton selected label={text.order} onPress={nothing} />
      </Sample>
      <Sample name="GeoField">
        {names}
        <GeoField numeric label={text.order} value={order} onChange={setOrder} placeholder="0" />
        <GeoField multiline label={text.notes} value={text.archive} onChange={nothing} />
        <GeoField disabled label={text.notes} value={text.archive} onChange={nothing} />
      </Sample>
      <Sample name="GeoPager, GeoLoading">
        <GeoPager page={page} total={103} pageSize={25} busy={false} onPage={setPage} />
        <GeoLoading />
      </Sample>
      <Sample name="GeoSheet, GeoChoices, ReferencePlaceBrowser">
        <GeoButton label={text.open} onPress={() => setSheet('form')} />
        <GeoButton label={text.order} onPress={() => setSheet('list')} />
        <GeoButton label={text.choose} onPress={() => setSheet('choose')} />
        <GeoButton label={text.look} onPress={() => setSheet('look')} />
      </Sample>
      <GeoSheet visible={sheet === 'form'} title={text.open} onClose={close}>
        <View style={{ padding: 20, gap: 14 }}>{names}</View>
      </GeoSheet>
      <GeoSheet visible={sheet === 'list'} title={text.order} onClose={close}>
        <GeoChoices
          read={{
            data: numbers,
            isError: false,
            errorUpdateCount: 0,
            isPlaceholderData: false,
            refetch: nothing,
          }}
          pageSize={numbers.items.length}
          view={{ q: '', page }}
          onView={(view) => setPage(view.page)}
          copy={{ search: text.order, empty: text.notes, retry: text.open }}
          failure={text.notes}
          chosenId="3"
          onChoose={close}
        />
      </GeoSheet>
      <ReferencePlaceBrowser
        visible={sheet === 'choose'}
        onClose={close}
        onSelect={nothing}
        canSelect={({ type }) => type !== 'GOVERNORATE' && type !== 'DISTRICT'}
        selectionHint={text.hint}
      />
      <ReferencePlaceBrowser visible={sheet === 'look'} onClose={close} />
    </>
  );
}
