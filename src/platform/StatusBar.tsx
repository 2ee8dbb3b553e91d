import { StatusBar as DeviceStatusBar } from 'expo-status-bar';

type Props = {
  /** The colour of the clock and the signs: light ones on a dark screen, dark ones on a light screen. */
  style?: 'light' | 'dark';
  hidden?: boolean;
};

/** Holds while the screen that draws it is mounted; then the setting of the screen before it returns. */
export function StatusBar({ style, hidden }: Props) {
  return <DeviceStatusBar style={style} hidden={hidden} />;
}
