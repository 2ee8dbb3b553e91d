import { addNetworkStateListener } from 'expo-network';

export const network = {
  /** Calls the listener when the device loses or regains its network. */
  onChange(listener: (isConnected: boolean) => void): () => void {
    const subscription = addNetworkStateListener(({ isConnected = true }) => listener(isConnected));
    return () => subscription.remove();
  },
};
