import type { ComponentRef, RefObject } from 'react';
import type { View, ViewStyle } from 'react-native';
import { captureRef } from 'react-native-view-shot';

/**
 * The style of a view that is drawn on with a finger, so that the page does not scroll meanwhile. Only browsers need
 * one.
 */
export const drawingGround: ViewStyle = {};

/** Saves the content of a view as a new PNG file. */
export function captureDrawing(view: RefObject<ComponentRef<typeof View> | null>): Promise<string> {
  // A file without a name of its own would be deleted when the app reloads, for example in another language.
  return captureRef(view, { format: 'png', quality: 0.92, result: 'tmpfile', fileName: 'drawing' });
}
