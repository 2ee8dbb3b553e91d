// The package brings a whole animation library along, for gestures that no screen needs in a browser.
export { View as GestureHandlerRootView } from 'react-native';
