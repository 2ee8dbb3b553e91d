/*
 * Each row pairs a payload with the fields that `mapNotification` must return for it;
 * `toMatchObject` ignores the fields that a row leaves out.
 */
import { mapNotification } from './home';

test.each([
  [
    { type: 7, readAt: '' },
    { type: '7', readAt: null },
  ],
  [
    { type: null, title: '' },
    { type: 'GENERAL', title: '' },
  ],
  [{ data: {} }, { data: null }],
  [{ data: ['x'] }, { data: null }],
  [{ data: { orderId: '1' } }, { data: { orderId: '1' } }],
  ['nonsense', { id: '', title: 'Notification', body: '', createdAt: expect.stringMatching(/^\d{4}-.*Z$/) }],
])('the notification %j reads %j', (payload, notification) => {
  expect(mapNotification(payload)).toMatchObject(notification);
});
