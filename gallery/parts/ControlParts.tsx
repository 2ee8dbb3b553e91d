/*
 * Shows the basic controls in their various states, such as busy, disabled, selected and faulty.
 * `ControlParts` holds the state that makes the samples respond, and hands `ProductFields` to the
 * card and to the sheets as realistic content. Nothing is saved anywhere: the buttons either wait
 * two seconds or do nothing, and what is typed stays in the component.
 */
import { useState } from 'react';
import type { Language } from '@/core/market';
import { Button } from '@/ui/controls/Button';
import { Card } from '@/ui/controls/Card';
import { Chip, ChipRow } from '@/ui/controls/Chip';
import { EmptyState } from '@/ui/controls/EmptyState';
import { Pager } from '@/ui/controls/Pager';
import { Picker } from '@/ui/controls/Picker';
import { SearchField } from '@/ui/controls/SearchField';
import { Sheet, type SheetProps } from '@/ui/controls/Sheet';
import { SwitchRow } from '@/ui/controls/Switch';
import { Text } from '@/ui/controls/Text';
import { FieldPair, TextField } from '@/ui/controls/TextField';
import { FieldOrder } from '@/ui/input/fieldOrder';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { Sample } from '../Sample';

/**
 * `as const` makes `filters` a tuple, so the type check knows that the first and second label,
 * which are read by position below, exist. The names under `sheets` have to match `places`, since
 * each button looks up its label with them.
 */
const copy = {
  ar: {
    save: 'حفظ التغييرات',
    edit: 'تعديل',
    remove: 'حذف الصنف',
    product: 'فطيرة زعتر',
    about: 'ما يراه الزبون في المتجر.',
    name: 'اسم الصنف',
    price: 'السعر',
    amountHint: 'يضاف إليه هامش المشغّل.',
    stock: 'الكمية المتوفرة',
    phone: 'هاتف المتجر',
    notes: 'ملاحظات',
    password: 'كلمة المرور',
    taken: 'هذا الاسم مستخدم لصنف آخر.',
    filters: ['الكل', 'متوفر', 'نفد'] as const,
    none: 'لا توجد أصناف بعد',
    noneText: 'أضف أول صنف ليراه زبائنك.',
    add: 'إضافة صنف',
    sheets: { edge: 'من الحافة', middle: 'في الوسط', screen: 'على الشاشة كلها' },
  },
  en: {
    save: 'Save changes',
    edit: 'Edit',
    remove: 'Delete product',
    product: 'Thyme pastry',
    about: 'What customers see in the store.',
    name: 'Product name',
    price: 'Price',
    amountHint: 'The operator’s markup is added.',
    stock: 'In stock',
    phone: 'Phone of the store',
    notes: 'Notes',
    password: 'Password',
    taken: 'Another product has this name.',
    filters: ['All', 'Available', 'Sold out'] as const,
    none: 'No products yet',
    noneText: 'Add the first one for your customers to see.',
    add: 'Add product',
    sheets: { edge: 'From the edge', middle: 'In the middle', screen: 'On the whole screen' },
  },
} satisfies Record<Language, object>;

/**
 * Gives one button and one sheet for each place. A further place needs a label under `sheets` in
 * both languages.
 */
const places = ['edge', 'middle', 'screen'] as const;
/**
 * Returns a promise that settles after two seconds, so a control that waits for its handler has
 * time to show that it is busy.
 */
const aWhile = () => new Promise((resolve) => setTimeout(resolve, 2000));
/**
 * For buttons whose state is fixed by `busy` or `disabled`, where a press has nothing to do.
 */
const nothing = () => undefined;

/**
 * The samples run from single controls to composed ones. `FieldOrder` encloses the whole card, so
 * that all fields of `ProductFields` lie within one order.
 */
export function ControlParts({ language }: { language: Language }) {
  const { theme } = useTheme();
  const text = copy[language];
  // The label itself serves as the value, for the chips as well as for the picker, so choosing in
  // one also changes the other. Labels must therefore differ within a language. The type is
  // widened to `string` because the tuple would otherwise narrow it to its literal labels, while
  // the ids from the picker are plain strings.
  const [filter, setFilter] = useState<string>(text.filters[0]);
  // Starts on the second page, so that there is one to go back to.
  const [page, setPage] = useState(2);
  // Feeds just the field itself. No list on this page is filtered by it.
  const [search, setSearch] = useState('');
  const [isOn, setIsOn] = useState(true);
  // Names the sheet that is open; undefined means none. All three sheets stay in the tree and
  // compare their own place with this value, so no two are visible together, and each gets to see
  // its `visible` change when it opens or closes.
  const [sheet, setSheet] = useState<SheetProps['place']>();

  return (
    <>
      <Sample name="Button">
        <Button label={text.save} icon="checkmark" onPress={aWhile} />
        <Button label={text.edit} kind="secondary" endIcon="create-outline" onPress={aWhile} />
        <Button label={text.remove} kind="danger" icon="trash-outline" onPress={aWhile} />
        <Button label={text.save} busy onPress={nothing} />
        <Button label={text.save} disabled onPress={nothing} />
      </Sample>
      <Sample name="Card, TextField">
        <FieldOrder>
          <Card
            title={text.product}
            subtitle={text.about}
            action={<Text style={{ color: theme.textSecondary }}>NL-7A40</Text>}
          >
            <ProductFields language={language} />
          </Card>
        </FieldOrder>
      </Sample>
      <Sample name="Chip">
        <ChipRow label={text.name}>
          {text.filters.map((label) => (
            <Chip key={label} role="radio" label={label} selected={label === filter} onPress={() => setFilter(label)} />
          ))}
          <Chip label={text.add} icon="add" selected={false} disabled onPress={nothing} />
        </ChipRow>
      </Sample>
      <Sample name="Picker, SearchField, SwitchRow">
        <Picker
          label={text.name}
          icon="fast-food-outline"
          options={text.filters.map((label) => ({ id: label, label }))}
          value={filter}
          onChange={setFilter}
        />
        <SearchField text={search} onChange={setSearch} placeholder={text.name} />
        <SwitchRow label={text.filters[1]} value={isOn} onChange={setIsOn} />
      </Sample>
      <Sample name="Pager">
        <Pager page={page} total={97} onPage={setPage} />
      </Sample>
      <Sample name="EmptyState">
        <EmptyState
          icon="fast-food-outline"
          title={text.none}
          body={text.noneText}
          action={{ label: text.add, icon: 'add', onPress: aWhile }}
        />
      </Sample>
      <Sample name="Sheet">
        {places.map((place) => (
          <Button key={place} kind="secondary" label={text.sheets[place]} onPress={() => setSheet(place)} />
        ))}
        {places.map((place) => (
          <Sheet
            key={place}
            place={place}
            visible={place === sheet}
            title={text.product}
            eyebrow={text.edit}
            onClose={() => setSheet(undefined)}
            footer={<Button label={text.save} onPress={aWhile} />}
          >
            <ProductFields language={language} />
          </Sheet>
        ))}
      </Sample>
      <Sample name="Text">
        <Text style={{ color: theme.text }}>{text.about}</Text>
        <Text style={{ ...font.bold, color: theme.text, fontSize: 20 }}>Thyme pastry, فطيرة زعتر</Text>
      </Sample>
    </>
  );
}

/**
 * Used once in the card and once in each sheet. Every instance has state of its own, so typing in
 * a sheet leaves the card as it was. The fields are chosen to show an error, a hint, a trailing
 * currency, an optional field, a hidden password and a disabled field of several lines.
 */
function ProductFields({ language }: { language: Language }) {
  const text = copy[language];
  // The text is just the initial value. If the language changes while the form is mounted, the
  // labels follow, but the name stays as it is. The error on this field is constant and does not
  // go away with typing.
  const [name, setName] = useState(text.product);
  const [price, setPrice] = useState('12,500,00');
  const [stock, setStock] = useState('');
  const [phone, setPhone] = useState('0933 123 456');
  const [notes, setNotes] = useState('');
  // Filled from the start, so that the hidden characters can be seen without typing.
  const [password, setPassword] = useState('yasmin');
  return (
    <>
      <TextField label={text.name} value={name} onChangeText={setName} error={text.taken} />
      <FieldPair>
        <TextField
          label={text.price}
          number="amount"
          trailing={language === 'ar' ? 'ل.س' : 'SYP'}
          hint={text.amountHint}
          value={price}
          onChangeText={setPrice}
        />
        <TextField label={text.stock} number="count" optional value={stock} onChangeText={setStock} />
      </FieldPair>
      <TextField label={text.phone} number="phone" icon="call-outline" value={phone} onChangeText={setPhone} />
      <TextField label={text.password} secureTextEntry value={password} onChangeText={setPassword} />
      <TextField label={text.notes} multiline disabled value={notes} onChangeText={setNotes} />
    </>
  );
}
