/*
 * Turns the SVG inside a view into a PNG: the drawing is written out as text, loaded as a picture,
 * painted on a canvas and returned as a blob address. The file stays in memory until the caller
 * revokes that address or the page ends.
 */
import type { ComponentRef, RefObject } from 'react';
import type { View, ViewStyle } from 'react-native';

export const drawingGround = { touchAction: 'none', userSelect: 'none' } as ViewStyle;

export async function captureDrawing(view: RefObject<ComponentRef<typeof View> | null>): Promise<string> {
  const ground = view.current as unknown as HTMLElement | null;
  const drawing = ground?.querySelector('svg');
  if (!ground || !drawing) throw new Error('There is nothing to capture.');
  const { width, height } = ground.getBoundingClientRect();

  // A copy, so that the fixed size does not change the drawing on the page.
  const copy = drawing.cloneNode(true) as SVGSVGElement;
  copy.setAttribute('width', String(width));
  copy.setAttribute('height', String(height));
  const picture = new Image();
  picture.src = `data:image/svg+xml,${encodeURIComponent(new XMLSerializer().serializeToString(copy))}`;
  await picture.decode();

  const canvas = document.createElement('canvas');
  // Device pixels keep lines sharp: 300 wide at a ratio of 2 gives 600.
  canvas.width = width * devicePixelRatio;
  canvas.height = height * devicePixelRatio;
  const pen = canvas.getContext('2d');
  if (!pen) throw new Error('This browser cannot capture a drawing.');
  pen.fillStyle = '#FFFFFF';
  pen.fillRect(0, 0, canvas.width, canvas.height);
  pen.drawImage(picture, 0, 0, canvas.width, canvas.height);
  const file = await new Promise<Blob | null>((resolve) => canvas.toBlob(resolve, 'image/png'));
  if (!file) throw new Error('The drawing could not be captured.');
  return URL.createObjectURL(file);
}
