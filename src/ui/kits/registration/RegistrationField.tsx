/*
 * Adapts the shared `TextField` to the prop names of React Native's `TextInput`: `editable`, true
 * by default, is turned round into `disabled`, and `style` is passed on as `textStyle`.
 */
import type { TextInputProps } from 'react-native';
import { TextField, type TextFieldProps } from '../../controls/TextField';
import { useRegistrationLook } from './useRegistrationLook';

type RegistrationFieldProps = Omit<TextFieldProps, 'disabled' | 'look' | 'style' | 'textStyle'> &
  Pick<TextInputProps, 'editable' | 'style'>;

export function RegistrationField({ editable = true, style, ...field }: RegistrationFieldProps) {
  return <TextField {...field} disabled={!editable} textStyle={style} look={useRegistrationLook()} />;
}
