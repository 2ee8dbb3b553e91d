/*
 * Makes the pair of classes through which an app sends its requests. A request is built around a
 * response object: `start` hands the call to `send`, waits, and then fills that response with the
 * answer, from which its getters and body methods read. Until then the response gives
 * placeholders, such as a status of -1.
 */
import { SharedObject } from './emitter.ts';
import { NativeError } from './modules.ts';

/** A response with its whole body. */
export type Answer = Pick<Response, 'status' | 'statusText' | 'headers'> & { body: Uint8Array<ArrayBuffer> };
export type Send = (request: Request) => Promise<Answer>;
type RequestInit = { method: string; headers: [string, string][] };

/** The native part of `fetch`. All requests go to `send`, whatever their address. */
export function networkOf(send: Send) {
  class NativeResponse extends SharedObject {
    #answer: Answer | undefined;
    url = '';

    take(url: string, answer: Answer): void {
      this.url = url;
      this.#answer = answer;
    }
    get _rawHeaders(): [string, string][] {
      return [...(this.#answer?.headers ?? [])];
    }
    get status(): number {
      return this.#answer?.status ?? -1;
    }
    get statusText(): string {
      return this.#answer?.statusText ?? '';
    }
    get redirected(): boolean {
      return false;
    }
    get bodyUsed(): boolean {
      return false;
    }
    async startStreaming(): Promise<Uint8Array | undefined> {
      return this.#answer?.body;
    }
    async cancelStreaming(): Promise<void> {}
    async arrayBuffer(): Promise<ArrayBuffer | undefined> {
      // Hands out the buffer under the body, so a body has to fill its buffer. A view on part of a
      // larger one would bring the neighbouring bytes along.
      return this.#answer?.body.buffer;
    }
    async text(): Promise<string> {
      return new TextDecoder().decode(this.#answer?.body);
    }
  }

  class NativeRequest extends SharedObject {
    readonly #response: NativeResponse;
    #isCancelled = false;

    constructor(response: NativeResponse) {
      super();
      this.#response = response;
    }
    async start(url: string, { method, headers }: RequestInit, body: Uint8Array<ArrayBuffer> | null): Promise<void> {
      const answer = await send(new Request(url, { method, headers, body: body && new Uint8Array(body) }));
      // `cancel` does not stop `send`. It sets a flag that is read here, so the request has gone
      // out, but the response stays as it was.
      if (this.#isCancelled) throw new NativeError('ERR_FETCH_REQUEST_CANCELED');
      this.#response.take(url, answer);
    }
    cancel(): void {
      this.#isCancelled = true;
    }
  }
  return { NativeRequest, NativeResponse };
}
