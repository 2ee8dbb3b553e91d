/*
 * Checks the address handed to a mocked `Linking.openURL`, so no call is started.
 */
import { Linking } from 'react-native';
import { openPhone } from './openPhone';

// One leading 0 gives way to +963, while 00 and short numbers such as 112 stay as they are.
test.each([
  ['0944 123 456', '+963944123456'],
  ['٠٩٤٤ ١٢٣ ٤٥٦', '+963944123456'],
  [' +963 (944) 123-456', '+963944123456'],
  ['00963944123456', '00963944123456'],
  ['112', '112'],
])('the number "%s" is called as %s, also from abroad', (number, dialled) => {
  const open = jest.spyOn(Linking, 'openURL').mockResolvedValue();
  openPhone('tel', number);
  expect(open).toHaveBeenLastCalledWith(`tel:${dialled}`);
});
