/*
 * Checks that a search field without its own `onSubmit` closes the keyboard, even with another
 * field after it.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import { Keyboard } from 'react-native';
import { FieldOrder } from '../input/fieldOrder';
import { I18nProvider } from '../language/I18nProvider';
import { SearchField } from './SearchField';
import { TextField } from './TextField';

jest.mock('expo-router', () => ({ useSegments: () => ['(merchant)'] }));

test('the search key closes the keyboard instead of leading into the next field', async () => {
  // Has to come before the render, because `SearchField` reads `Keyboard.dismiss` as its default
  // while rendering.
  const dismiss = jest.spyOn(Keyboard, 'dismiss');
  await render(
    <FieldOrder>
      <SearchField text="Homs" placeholder="Search" onChange={jest.fn()} />
      <TextField label="Note" value="" onChangeText={jest.fn()} />
    </FieldOrder>,
    { wrapper: I18nProvider },
  );
  // The placeholder serves as the label too.
  await fireEvent(screen.getByLabelText('Search'), 'submitEditing');
  expect(dismiss).toHaveBeenCalled();
});
