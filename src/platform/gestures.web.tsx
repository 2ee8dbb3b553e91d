export { View as GestureHandlerRootView } from 'react-native';
