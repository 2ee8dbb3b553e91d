/*
 * Renders a plain text field as it is, or wraps a secret one in a view with a button over its end
 * that switches between masked and readable text. Other props reach the field in both cases, and
 * one flag inside the component decides what is shown.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { type ComponentProps, useState } from 'react';
import { StyleSheet, TextInput, View } from 'react-native';
import { copyByLanguage } from '../language/copyTable';
import { useI18n } from '../language/I18nProvider';
import { useTheme } from '../theme/useTheme';
import { ActionPressable } from './ActionPressable';

const copy = copyByLanguage({
  show: { ar: 'إظهار كلمة المرور', en: 'Show password' },
  hide: { ar: 'إخفاء كلمة المرور', en: 'Hide password' },
});

/** The platform's text field; one that holds a secret gets an eye at its end, which shows what was typed. */
export function SecureTextInput({ secureTextEntry = false, style, ...input }: ComponentProps<typeof TextInput>) {
  const { language } = useI18n();
  const { theme } = useTheme();
  // Stands before the early return, as hooks must run in the same order on each render. It belongs
  // to this component and not to the field, so it outlasts a change of `secureTextEntry`.
  const [isRevealed, setIsRevealed] = useState(false);

  if (!secureTextEntry) return <TextInput {...input} style={style} />;
  return (
    <View>
      <TextInput {...input} secureTextEntry={!isRevealed} style={[style, styles.secret]} />
      <ActionPressable
        label={isRevealed ? copy[language].hide : copy[language].show}
        disabled={input.editable === false}
        onPress={() => setIsRevealed(!isRevealed)}
        style={styles.eye}
      >
        <Ionicons name={isRevealed ? 'eye-off-outline' : 'eye-outline'} size={20} color={theme.textSecondary} />
      </ActionPressable>
    </View>
  );
}

/**
 * The padding of 48 keeps typed text clear of the eye, which is 44 wide. It comes after the
 * caller's style, so it wins over a `paddingEnd` there.
 */
const styles = StyleSheet.create({
  secret: { paddingEnd: 48 },
  eye: {
    position: 'absolute',
    top: 0,
    bottom: 0,
    end: 0,
    width: 44,
    alignItems: 'center',
    justifyContent: 'center',
  },
});
