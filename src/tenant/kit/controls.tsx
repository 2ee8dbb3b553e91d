/*
 * Supplies the form controls of the console: a labelled text field, a pair of fields, a choice
 * button and an action button. They hold no state: the value, the fault and the active choice come
 * in as props, and changes go out through callbacks. Both buttons build on `ActionPressable` and
 * share their border style, while `TextField` takes its place in the field order of the page
 * through `useFieldOrder`.
 */
import type { ReactNode } from 'react';
import { StyleSheet, Text, TextInput, type TextInputProps, View } from 'react-native';
import { useFieldOrder } from '@/ui/input/fieldOrder';
import { useI18n } from '@/ui/language/I18nProvider';
import { localeFieldDirection, localeText } from '@/ui/locale/locale';
import { font } from '@/ui/theme/fonts';
import { baseColors } from '@/ui/theme/palettes';
import { useTheme } from '@/ui/theme/useTheme';
import { ActionPressable } from '@/ui/widgets/ActionPressable';
import { tenantPresentation } from './tenantPresentation';

type TextFieldProps = Pick<TextInputProps, 'keyboardType' | 'multiline' | 'autoCapitalize' | 'onBlur'> & {
  label: string;
  /** What it is the value of, for screen readers, where a page has several fields of the same name. */
  subject?: string;
  /**
   * The field is controlled: the parent must pass back what `onChangeText` reports, or the typed
   * text does not stay.
   */
  value: string;
  onChangeText: (text: string) => void;
  /** What is wrong with the text. */
  fault?: string;
  /** What there is to know about the value, a line each. */
  notes?: string[];
  disabled?: boolean;
};

/**
 * The remaining props, such as `keyboardType` and `onBlur`, go to the input unchanged. `multiline`
 * is taken out because it also decides on the height and on whether the field gets the props of
 * `movesOn`.
 */
export function TextField({
  label,
  subject,
  value,
  onChangeText,
  multiline,
  fault,
  notes = [],
  disabled = false,
  ...input
}: TextFieldProps) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const { join, movesOn } = useFieldOrder();
  // A fault changes only the border here; its text appears below the notes as an alert. An empty
  // fault counts as none in both places.
  const colors = {
    color: theme.text,
    borderColor: fault ? baseColors.error : theme.border,
    backgroundColor: theme.background,
  };
  // The order of the props matters: `movesOn` may replace what the caller passed, and the props
  // written after it replace both. A multiline field still joins the order, but without `movesOn`.
  // The writing direction is worked out from the current value, so it can change while somebody
  // types. Each note is its own React key, so the notes must differ.
  return (
    <View style={styles.field}>
      <Text style={[styles.fieldLabel, localeText(language), { color: theme.textSecondary }]}>{label}</Text>
      <TextInput
        {...input}
        {...(!multiline && movesOn)}
        ref={join}
        aria-label={subject ? `${label} ${subject}` : label}
        value={value}
        onChangeText={onChangeText}
        editable={!disabled}
        aria-disabled={disabled}
        multiline={multiline}
        style={[
          tenantPresentation.input,
          styles.input,
          multiline && styles.area,
          localeText(language, { writingDirection: localeFieldDirection(value, language) }),
          colors,
          disabled && styles.blocked,
        ]}
      />
      {notes.map((note) => (
        <Text key={note} style={[styles.note, localeText(language), { color: theme.textSecondary }]}>
          {note}
        </Text>
      ))}
      {fault && (
        <Text role="alert" style={[styles.fault, localeText(language)]}>
          {fault}
        </Text>
      )}
    </View>
  );
}

/** Two short fields side by side. */
export function FieldPair({ children: [first, second] }: { children: [ReactNode, ReactNode] }) {
  // The type of `children` asks for exactly two nodes. Each half has the same flex, so both are
  // equally wide whatever they contain.
  return (
    <View style={styles.pair}>
      <View style={styles.half}>{first}</View>
      <View style={styles.half}>{second}</View>
    </View>
  );
}

type SegmentButtonProps = { label: string; active: boolean; onPress: () => unknown };

/** One of a row of choices. */
export function SegmentButton({ label, active, onPress }: SegmentButtonProps) {
  const { theme } = useTheme();
  // The two digits after the tint are its opacity in hexadecimal: 18 is 24 of 255, about 9
  // percent. This needs a tint written as # and six digits; a short or named colour would not give
  // a valid one.
  const colors = active
    ? { borderColor: theme.tint, backgroundColor: `${theme.tint}18` }
    : { borderColor: theme.border, backgroundColor: theme.card };
  // The choice is shown by colour alone, so `aria-selected` is what tells it to a screen reader.
  return (
    <ActionPressable
      label={label}
      aria-selected={active}
      onPress={onPress}
      style={[tenantPresentation.chip, styles.bordered, colors]}
    >
      <Text style={[tenantPresentation.buttonText, { color: active ? theme.tint : theme.textSecondary }]}>{label}</Text>
    </ActionPressable>
  );
}

type ActionButtonProps = {
  label: string;
  /** What it is done to, for screen readers, where a list has the same button in every row. */
  subject?: string;
  onPress: () => unknown;
  disabled?: boolean;
  /**
   * Without a kind, the button is a secondary one.
   */
  kind?: 'primary' | 'secondary' | 'danger';
};

/**
 * The subject is only spoken, never shown: "Remove" with the subject "Sara" is announced as
 * "Remove Sara", while the button still reads "Remove".
 */
export function ActionButton({ label, subject, onPress, disabled, kind = 'secondary' }: ActionButtonProps) {
  const { theme } = useTheme();
  const { error, white } = baseColors;
  // A table with one entry for each kind, so a new kind in the props does not compile until it has
  // its colours here. The ground of the danger kind is the error colour at hexadecimal 14, which
  // is 20 of 255 or about 8 percent.
  const { ink, ground, border } = {
    primary: { ink: white, ground: theme.tint, border: theme.tint },
    secondary: { ink: theme.text, ground: theme.card, border: theme.border },
    danger: { ink: error, ground: `${error}14`, border: error },
  }[kind];
  return (
    <ActionPressable
      label={subject ? `${label} ${subject}` : label}
      onPress={onPress}
      disabled={disabled}
      style={[tenantPresentation.button, styles.bordered, { backgroundColor: ground, borderColor: border }]}
      blockedStyle={styles.blocked}
    >
      <Text style={[tenantPresentation.buttonText, styles.centred, { color: ink }]}>{label}</Text>
    </ActionPressable>
  );
}

/**
 * `blocked` dims both a disabled field and a disabled button, and `bordered` serves both kinds of
 * button, so a change to either shows in several controls.
 */
const styles = StyleSheet.create({
  field: { gap: 6 },
  pair: { flexDirection: 'row', gap: 10 },
  half: { flex: 1 },
  fieldLabel: { ...font.semibold, fontSize: 11, lineHeight: 18, textTransform: 'uppercase' },
  input: { ...font.regular, borderWidth: 1 },
  note: { ...font.regular, fontSize: 12, lineHeight: 20 },
  fault: { ...font.regular, color: baseColors.error, fontSize: 12, lineHeight: 20 },
  area: { minHeight: 110, textAlignVertical: 'top' },
  bordered: { borderWidth: 1 },
  centred: { textAlign: 'center' },
  blocked: { opacity: 0.5 },
});
