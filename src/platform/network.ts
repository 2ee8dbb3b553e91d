import { addNetworkStateListener } from 'expo-network';

export const network = {
  /** Tells whenever the device loses its network or finds one. */
  onChange(listener: (isConnected: boolean) => void): () => void {
    const subscription = addNetworkStateListener(({ isConnected = true }) => listener(isConnected));
    return () => subscription.remove();
  },
};
