import type { LocationOptions } from 'expo-location';
import { deviceLocation } from './location';

const coords = { latitude: 33.5, longitude: 36.3, accuracy: 9, heading: null, speed: null };

/** A phone whose owner lets it use the satellites only: it would ask him for more before it says anything. */
jest.mock('expo-location', () => ({
  Accuracy: { High: 4 },
  getCurrentPositionAsync: async ({ mayShowUserSettingsDialog = true }: LocationOptions) => {
    if (mayShowUserSettingsDialog) throw new Error('Location settings are unsatisfied');
    return { coords, timestamp: 5 };
  },
}));

test('a phone that finds its position by the satellites alone gives it without a question', async () => {
  expect(await deviceLocation.position()).toMatchObject({ lat: 33.5, lng: 36.3, timestamp: 5 });
});
