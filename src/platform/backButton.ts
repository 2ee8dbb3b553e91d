import { BackHandler } from 'react-native';

/** Takes the device's own back button over until the returned function is called. */
export function onBackButton(goBack: () => void): () => void {
  const press = BackHandler.addEventListener('hardwareBackPress', () => {
    goBack();
    return true;
  });
  return () => press.remove();
}
