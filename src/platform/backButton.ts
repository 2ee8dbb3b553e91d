import { BackHandler } from 'react-native';

/** Handles the phone's back button until the returned function is called. */
export function onBackButton(goBack: () => void): () => void {
  const press = BackHandler.addEventListener('hardwareBackPress', () => {
    goBack();
    return true;
  });
  return () => press.remove();
}
