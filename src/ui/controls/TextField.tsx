import Ionicons from '@expo/vector-icons/Ionicons';
import { type ReactNode, useEffect, useState } from 'react';
import {
  Pressable,
  type StyleProp,
  StyleSheet,
  TextInput,
  type TextInputProps,
  type TextStyle,
  View,
} from 'react-native';
import { isFaultyEmail } from '@/core/email';
import { withoutDirectionMarks } from '@/platform/directionMarks';
import { onKeyboardHidden } from '@/platform/keyboard';
import type { IconName } from '../dialogs/premiumDialog';
import { toLatinDigits } from '../input/digits';
import { useFieldOrder, useNoteTyping } from '../input/fieldOrder';
import {
  isUnreadable,
  type KeyboardKeys,
  type TypedNumber,
  typedNumberFaults,
  typedNumbers,
} from '../input/typedNumbers';
import { copyByLanguage } from '../language/copyTable';
import { useI18n } from '../language/I18nProvider';
import { localeDirection, localeFieldDirection } from '../locale/locale';
import { font } from '../theme/fonts';
import { useTheme } from '../theme/useTheme';
import { ActionPressable } from '../widgets/ActionPressable';
import { Labelled, type LabelledProps, labelledCopy } from './Labelled';
import { useLook } from './look';
import { Text } from './Text';

const copy = copyByLanguage({
  show: { ar: 'إظهار كلمة المرور', en: 'Show password' },
  hide: { ar: 'إخفاء كلمة المرور', en: 'Hide password' },
  email: {
    ar: 'أدخل البريد الإلكتروني كاملًا، مثل name@example.com.',
    en: 'Enter the full email address, such as name@example.com.',
  },
});

export type TextFieldProps = Omit<
  TextInputProps,
  'keyboardType' | 'style' | 'editable' | 'value' | 'onChangeText' | 'onSubmitEditing'
> &
  LabelledProps & {
    keyboardType?: KeyboardKeys;
    /** Text for screen readers, where a page has several fields with the same label. */
    spokenLabel?: string;
    /**
     * The typed text. In a number field, its digits are Latin; the functions of `input/digits.ts` turn it into a value.
     */
    value: string;
    onChangeText: (text: string) => void;
    /**
     * Kind of number that the field takes. It selects the keyboard, and the field shows an error for a text that is no
     * such number.
     */
    number?: TypedNumber;
    /**
     * What is wrong with the text, said once the user has left the field: it may be all that keeps a form from being
     * sent, but nobody wants to hear it after the first letter. A field with the keyboard for email addresses checks them
     * by itself.
     */
    faultWhenLeft?: string | false;
    /** Direction of the text, for a field in one certain language such as "Arabic name". */
    direction?: 'ltr' | 'rtl';
    icon?: IconName;
    /** Content at the end of the box: the unit of a number, or a button. */
    trailing?: ReactNode;
    disabled?: boolean;
    /** Called by the return key. Without it, the return key moves on to the next field. */
    onSubmit?: () => unknown;
    textStyle?: StyleProp<TextStyle>;
  };

/** Keyboards for numbers. Typed Arabic digits become Latin ones, also in fields without `number`. */
const NUMBER_KEYS: readonly unknown[] = ['number-pad', 'decimal-pad', 'numeric', 'phone-pad'];

export function TextField({
  label,
  spokenLabel = label,
  value,
  onChangeText,
  number,
  faultWhenLeft,
  optional = false,
  hidesLabel = false,
  direction,
  hint,
  error,
  icon,
  trailing,
  disabled = false,
  onSubmit,
  style,
  textStyle,
  look,
  maxLength,
  multiline = false,
  secureTextEntry = false,
  keyboardType = number && typedNumbers[number].keyboardType,
  onFocus,
  onBlur,
  ...input
}: TextFieldProps) {
  const { language } = useI18n();
  const { theme, colors } = useTheme();
  const workspace = useLook();
  const { join, movesOn, focus } = useFieldOrder();
  const [isTyping, setIsTyping] = useState(false);
  useNoteTyping(isTyping);
  // A text that comes with the form, such as that of a draft, is nobody's first letters.
  const [isLeft, setIsLeft] = useState(true);
  // The back button closes the keyboard and leaves the focus where it is.
  useEffect(() => (isTyping ? onKeyboardHidden(() => setIsLeft(true)) : undefined), [isTyping]);
  const [isRevealed, setIsRevealed] = useState(false);
  // Android would cut a longer text of the server, and the next letter typed would save it without its end. Its length
  // stays the limit, so that a word in it can be replaced.
  const [longest, setLongest] = useState(0);
  const limit = maxLength && Math.max(maxLength, longest);
  if (limit && value.length > limit) setLongest(value.length);

  const { box, text, placeholder, focused } = look ?? workspace.field;
  const texts = copy[language];
  const isWrongEmail = keyboardType === 'email-address' && isFaultyEmail(value);
  const fault =
    error ||
    (isLeft && (faultWhenLeft || (isWrongEmail && texts.email))) ||
    (number && isUnreadable(value, number, !isLeft) ? typedNumberFaults[language][number] : '');
  // What is right or empty may be unfinished at the next letter, and nobody is corrected from the first letter on.
  if (isTyping && isLeft && !fault) setIsLeft(false);

  /** In one line, invisible marks of a copied text are only in the way. They do not count towards its length either. */
  function change(typed: string) {
    const text = NUMBER_KEYS.includes(keyboardType) ? toLatinDigits(typed) : typed;
    onChangeText(multiline ? text : withinLimit(withoutDirectionMarks(text), value, limit));
  }

  const line = fault ? colors.error : isTyping && focused;
  const runs = direction ?? localeFieldDirection(value, language);
  const start = (direction ?? localeDirection(language)) === 'rtl' ? 'right' : 'left';
  const sends = { returnKeyType: 'go', onSubmitEditing: onSubmit } as const;

  return (
    <Labelled
      label={label}
      optional={optional}
      hidesLabel={hidesLabel}
      hint={hint}
      style={style}
      look={look}
      error={fault}
    >
      {/* A press anywhere in the box moves the focus to the text. Screen readers find the text by themselves. */}
      <Pressable
        accessible={false}
        tabIndex={-1}
        disabled={disabled}
        onPress={focus}
        style={[styles.box, box, disabled && styles.disabled, line && { borderColor: line }]}
      >
        {icon && <Ionicons name={icon} size={19} color={theme.textTertiary} />}
        <TextInput
          placeholderTextColor={placeholder}
          keyboardType={keyboardType}
          // While a password is shown, the keyboard takes it for a word, and would complete it or add a blank.
          autoCorrect={secureTextEntry ? false : undefined}
          {...(!multiline && (onSubmit ? sends : movesOn))}
          {...input}
          ref={disabled ? undefined : join}
          aria-label={spokenLabel}
          accessibilityHint={fault || (optional ? labelledCopy[language].optional : undefined)}
          aria-disabled={disabled}
          editable={!disabled}
          value={value}
          maxLength={multiline ? limit : undefined}
          onChangeText={change}
          multiline={multiline}
          secureTextEntry={secureTextEntry && !isRevealed}
          onFocus={(event) => {
            setIsTyping(true);
            onFocus?.(event);
          }}
          onBlur={(event) => {
            setIsTyping(false);
            setIsLeft(true);
            onBlur?.(event);
          }}
          style={[
            styles.text,
            text,
            multiline && styles.area,
            // In a text field, Android takes the direction from `direction`, and does not mirror 'left' and 'right'.
            { direction: runs, writingDirection: runs, textAlign: start },
            textStyle,
          ]}
        />
        {secureTextEntry && (
          <ActionPressable
            label={isRevealed ? texts.hide : texts.show}
            disabled={disabled}
            onPress={() => setIsRevealed(!isRevealed)}
            style={styles.eye}
          >
            <Ionicons name={isRevealed ? 'eye-off-outline' : 'eye-outline'} size={20} color={theme.textSecondary} />
          </ActionPressable>
        )}
        {typeof trailing === 'string' ? (
          <Text style={[styles.unit, { color: theme.textSecondary }]}>{trailing}</Text>
        ) : (
          trailing
        )}
      </Pressable>
    </Labelled>
  );
}

/** The new text of a field, no longer than allowed. What is too much is cut from what was typed, not from what follows. */
function withinLimit(text: string, before: string, limit = text.length): string {
  const tooMuch = text.length - limit;
  if (tooMuch <= 0) return text;
  let kept = 0;
  while (kept < Math.min(limit, before.length) && text.at(-1 - kept) === before.at(-1 - kept)) kept++;
  const end = text.length - kept;
  return text.slice(0, end - tooMuch) + text.slice(end);
}

export function FieldPair({ children: [first, second] }: { children: [ReactNode, ReactNode] }) {
  return (
    <View style={styles.pair}>
      <View style={styles.half}>{first}</View>
      <View style={styles.half}>{second}</View>
    </View>
  );
}

const styles = StyleSheet.create({
  box: { flexDirection: 'row', alignItems: 'center', gap: 9, paddingStart: 15, paddingEnd: 8, borderWidth: 1 },
  text: {
    ...font.regular,
    flex: 1,
    minWidth: 0,
    alignSelf: 'stretch',
    paddingHorizontal: 0,
    paddingVertical: 8,
    // The border of the box already shows the focus. Browsers would draw a second frame inside it.
    outlineStyle: 'solid',
    outlineWidth: 0,
  },
  area: { minHeight: 92, paddingVertical: 13, lineHeight: 22, textAlignVertical: 'top' },
  disabled: { opacity: 0.5 },
  eye: { alignItems: 'center', justifyContent: 'center', marginEnd: -5 },
  unit: { ...font.medium, marginEnd: 7, fontSize: 13, lineHeight: 21 },
  pair: { flexDirection: 'row', gap: 10 },
  half: { flex: 1 },
});
