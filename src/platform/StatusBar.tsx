import { StatusBar as DeviceStatusBar } from 'expo-status-bar';

type Props = {
  /** The colour of the clock and icons: light ones for a dark screen, dark ones for a light screen. */
  style?: 'light' | 'dark';
  hidden?: boolean;
};

/** Applies while it is mounted. Then the setting of the screen below returns. */
export function StatusBar({ style, hidden }: Props) {
  return <DeviceStatusBar style={style} hidden={hidden} />;
}
