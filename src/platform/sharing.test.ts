import * as Sharing from 'expo-sharing';
import { removeSharedFiles, shareFile } from './sharing';

const mockDisk = new Map<string, unknown>();

jest.mock('expo-sharing', () => ({ isAvailableAsync: async () => true, shareAsync: jest.fn() }));
jest.mock('expo-file-system', () => {
  class Entry {
    uri: string;
    constructor(parent: Entry | string, name: string) {
      this.uri = `${typeof parent === 'string' ? parent : parent.uri}/${name}`;
    }
    get name() {
      return this.uri.split('/').at(-1);
    }
    get exists() {
      return this.list().length > 0;
    }
    create() {}
    write(content: unknown) {
      mockDisk.set(this.uri, content);
    }
    list() {
      const below = [...mockDisk.keys()].filter((uri) => uri.startsWith(`${this.uri}/`));
      return below.map((uri) => new Entry(this, uri.slice(this.uri.length + 1).split('/')[0] ?? ''));
    }
    delete() {
      for (const uri of mockDisk.keys()) if (uri.startsWith(`${this.uri}/`)) mockDisk.delete(uri);
    }
  }
  return { Directory: Entry, File: Entry, Paths: { cache: 'cache' } };
});

const invoice = { name: 'invoice.pdf', type: 'application/pdf', content: 'paid' };

beforeEach(() => jest.useFakeTimers());

test('another app can read a file for a while after the share sheet has closed', async () => {
  await shareFile(invoice, 'Invoice');
  const [[address] = []] = jest.mocked(Sharing.shareAsync).mock.calls;
  jest.advanceTimersByTime(60_000);
  expect(mockDisk.get(String(address))).toBe('paid');
  jest.advanceTimersByTime(10 * 60_000);
  expect(mockDisk.size).toBe(0);
});

test('of two files in a row, the second is offered when the sheet of the first has closed', async () => {
  let close = () => {};
  jest.mocked(Sharing.shareAsync).mockImplementationOnce(() => new Promise<void>((resolve) => (close = resolve)));
  const both = [shareFile(invoice, 'Invoice'), shareFile({ ...invoice, name: 'second.pdf' }, 'Second')];
  await jest.advanceTimersByTimeAsync(100);
  expect(Sharing.shareAsync).toHaveBeenCalledTimes(1);
  close();
  await Promise.all(both);
  expect(Sharing.shareAsync).toHaveBeenLastCalledWith(expect.stringMatching(/second\.pdf$/), expect.anything());
  jest.runAllTimers();
});

test('what was left when the app was closed goes with the next file', async () => {
  await shareFile(invoice, 'Invoice');
  jest.clearAllTimers();
  jest.setSystemTime(Date.now() + 24 * 60 * 60_000);
  await shareFile({ ...invoice, content: 'refunded' }, 'Invoice');
  expect([...mockDisk.values()]).toEqual(['refunded']);
  jest.runAllTimers();
});

test('what was left when the app was closed is gone soon after it is opened again', async () => {
  await shareFile(invoice, 'Invoice');
  jest.clearAllTimers();
  jest.setSystemTime(Date.now() + 5 * 60_000);
  removeSharedFiles();
  expect(mockDisk.size).toBe(1);
  jest.advanceTimersByTime(10 * 60_000);
  expect(mockDisk.size).toBe(0);

  await shareFile(invoice, 'Invoice');
  jest.clearAllTimers();
  jest.setSystemTime(Date.now() - 24 * 60 * 60_000);
  removeSharedFiles();
  expect(mockDisk.size).toBe(0);
});

test('a file that nobody takes is gone at once', async () => {
  jest.mocked(Sharing.shareAsync).mockRejectedValueOnce(new Error('There is no other app.'));
  await expect(shareFile(invoice, 'Invoice')).rejects.toThrow('There is no other app.');
  expect(mockDisk.size).toBe(0);
});
