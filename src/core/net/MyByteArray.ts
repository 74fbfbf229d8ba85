const decoder = new TextDecoder()

/** Reads little-endian values one after the other. Reading past the end throws a RangeError. */
export class MyByteArray {
  #view: DataView = new DataView(new ArrayBuffer(0))
  #at = 0

  constructor(bytes?: ArrayBuffer | Uint8Array) {
    if (bytes instanceof Uint8Array)
      this.setDataView(new DataView(bytes.buffer, bytes.byteOffset, bytes.byteLength))
    else if (bytes) this.setDataView(new DataView(bytes))
  }

  setDataView(view: DataView): void {
    this.#view = view
    this.#at = 0
  }

  /** Moves on by `size` bytes and tells where they begin. */
  #take(size: number): number {
    const at = this.#at
    this.#at += size
    return at
  }

  readInt8(): number {
    return this.#view.getInt8(this.#take(1))
  }
  readUint8(): number {
    return this.#view.getUint8(this.#take(1))
  }
  readInt16(): number {
    return this.#view.getInt16(this.#take(2), true)
  }
  readUint16(): number {
    return this.#view.getUint16(this.#take(2), true)
  }
  readInt32(): number {
    return this.#view.getInt32(this.#take(4), true)
  }

  /** A text ends with a zero byte. */
  readString(): string {
    const start = this.#at
    while (this.readUint8());
    const { buffer, byteOffset } = this.#view
    return decoder.decode(new Uint8Array(buffer, byteOffset + start, this.#at - 1 - start))
  }
}
