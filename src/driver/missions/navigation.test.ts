import { Linking } from 'react-native';
import { googleNavigationLinks, openGoogleNavigation } from './navigation';

test('without a maps app the way opens as a page, and when nothing opens the driver can be told', async () => {
  const damascus = { latitude: 33.5, longitude: 36.25 };
  const links = googleNavigationLinks(damascus);
  expect(links.web).toBe('https://www.google.com/maps/dir/?api=1&destination=33.5%2C36.25&travelmode=driving');
  const open = jest.spyOn(Linking, 'openURL').mockRejectedValueOnce(new Error('No app')).mockResolvedValueOnce();
  expect(await openGoogleNavigation(damascus)).toBe(true);
  expect(open.mock.calls).toEqual([[links.app], [links.web]]);

  open.mockRejectedValue(new Error('Nothing opens'));
  expect(await openGoogleNavigation(damascus)).toBe(false);
});
