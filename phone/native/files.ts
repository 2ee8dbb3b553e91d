/*
 * Keeps the phone's files in memory, as bytes by address, and offers them through the file and
 * folder classes that the app uses. Those objects hold only an address and look up the content at
 * each call, so two objects with one address see the same file. Folders are not stored: one exists
 * as long as some file lies under it.
 */
import { SharedObject } from './emitter.ts';

type Content = string | Uint8Array;

/** The content of each file by its address. */
export class Files extends Map<string, Uint8Array> {
  readonly writtenAt = new Map<string, number>();
  private readonly now: () => number;

  constructor(now: () => number) {
    // Passes no entries on, because `set` needs `writtenAt` and `now`, which are not there until
    // `super` returns.
    super();
    this.now = now;
  }

  /**
   * Every write goes through here, so replacing a file also renews its time.
   */
  override set(uri: string, content: Uint8Array): this {
    this.writtenAt.set(uri, this.now());
    return super.set(uri, content);
  }
}

/** The native part of the file system. */
export function filesOf(files: Files) {
  class Entry extends SharedObject {
    readonly uri: string;

    constructor(uri: string) {
      super();
      this.uri = uri;
    }
    validatePath(): void {}
    create(): void {}
    get contentUri(): string {
      return this.uri.replace('file:', 'content:');
    }
  }

  class FileSystemFile extends Entry {
    get exists(): boolean {
      return files.has(this.uri);
    }
    get size(): number {
      return files.get(this.uri)?.length ?? 0;
    }
    get lastModified(): number | null {
      return files.writtenAt.get(this.uri) ?? null;
    }
    async bytes(): Promise<Uint8Array | undefined> {
      return files.get(this.uri);
    }
    async write(content: Content): Promise<void> {
      // Text is stored as UTF-8, so `size` counts bytes, not letters.
      files.set(this.uri, typeof content === 'string' ? new TextEncoder().encode(content) : content);
    }
    async copy(to: FileSystemFile): Promise<void> {
      const content = files.get(this.uri);
      if (!content) throw new Error(`${this.uri} does not exist.`);
      files.set(to.uri, content);
    }
    delete(): void {
      files.delete(this.uri);
    }
  }

  class FileSystemDirectory extends Entry {
    private get within(): string[] {
      return [...files.keys()].filter((uri) => uri.startsWith(`${this.uri}/`));
    }
    get exists(): boolean {
      return this.within.length > 0;
    }
    listAsRecords(): { uri: string; isDirectory: boolean }[] {
      return this.within.map((uri) => {
        const [name = '', below] = uri.slice(this.uri.length + 1).split('/');
        return { uri: `${this.uri}/${name}`, isDirectory: below !== undefined };
      });
    }
    delete(): void {
      // `within` is a list of its own, so deleting does not disturb the loop.
      for (const uri of this.within) files.delete(uri);
    }
  }
  return {
    cacheDirectory: 'file:///cache',
    documentDirectory: 'file:///documents',
    FileSystemFile,
    FileSystemDirectory,
  };
}
