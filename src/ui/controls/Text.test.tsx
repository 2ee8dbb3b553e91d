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
  const styleOf = (text: RegExp) => StyleSheet.flatten(screen.getByText(text).props.style);
  // The app's own faces know no Arabic letters, and a weight beside their names would have Android look for other files.
  expect(styleOf(/الياسمين/)).toMatchObject({ fontFamily: 'sans-serif', fontWeight: '700' });
  expect(styleOf(/^Orders$/)).toEqual({ fontFamily: 'Inter_700Bold' });
});
