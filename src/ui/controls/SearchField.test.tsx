import { fireEvent, render, screen } from '@testing-library/react-native';
import { I18nProvider } from '../language/I18nProvider';
import { SearchField } from './SearchField';

jest.mock('expo-router', () => ({ useSegments: () => ['(tenant)'] }));

test.each([
  [true, '2602'],
  [false, '٢٦٠٢'],
])('a search by number (%p) for ٢٦٠٢ looks for %s', async (byNumber, searched) => {
  const onChange = jest.fn();
  await render(<SearchField byNumber={byNumber} text="" placeholder="Search" onChange={onChange} />, {
    wrapper: I18nProvider,
  });
  await fireEvent.changeText(screen.getByLabelText('Search'), '٢٦٠٢');
  expect(onChange).toHaveBeenCalledWith(searched);
});
