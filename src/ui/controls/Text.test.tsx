import { render, screen } from '@testing-library/react-native';
import { StyleSheet } from 'react-native';
import { font } from '../theme/fonts';
import { Text } from './Text';

test('in an English app, an Arabic name in a heading is as bold as the words around it', async () => {
  await render(
    <>
      <Text style={font.bold}>Orders of مطعم الياسمين</Text>
      <Text style={font.bold}>Orders</Text>
    </>,
  );
  const fontOf = (text: RegExp) => {
    const { fontFamily, fontWeight } = StyleSheet.flatten(screen.getByText(text).props.style);
    return { fontFamily, fontWeight };
  };
  // Inter has no Arabic letters. Its `fontFamily` together with a `fontWeight` would make Android look for a missing
  // file.
  expect(fontOf(/الياسمين/)).toEqual({ fontFamily: 'sans-serif', fontWeight: '700' });
  expect(fontOf(/^Orders$/)).toEqual({ fontFamily: 'Inter_700Bold' });
});
