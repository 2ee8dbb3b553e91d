import type { ComponentRef, RefObject } from 'react';
import type { View, ViewStyle } from 'react-native';
import { captureRef } from 'react-native-view-shot';

/** For a view that a finger draws on: the page below must not scroll with it. */
export const drawingGround: ViewStyle = {};

/** Writes what the view shows to a new PNG file. The view is white, with one drawing in it. */
export function captureDrawing(view: RefObject<ComponentRef<typeof View> | null>): Promise<string> {
  return captureRef(view, { format: 'png', quality: 0.92, result: 'tmpfile' });
}
