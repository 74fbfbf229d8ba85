const decoder = new TextDecoder()

/** Reads little-endian values in sequence. Reading past the end throws a RangeError. */
export class MyByteArray {
  #view: DataView = new DataView(new ArrayBuffer(0))
  #position = 0

  constructor(bytes?: ArrayBuffer | Uint8Array) {
    if (bytes instanceof Uint8Array)
      this.setDataView(new DataView(bytes.buffer, bytes.byteOffset, bytes.byteLength))
    else if (bytes) this.setDataView(new DataView(bytes))
  }

  setDataView(view: DataView): void {
    this.#view = view
    this.#position = 0
  }

  /** Moves on by `size` bytes, and returns where they begin. */
  #take(size: number): number {
    const start = this.#position
    this.#position += size
    return start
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

  /** Reads a text, which ends with a zero byte. */
  readString(): string {
    const start = this.#position
    while (this.readUint8());
    const { buffer, byteOffset } = this.#view
    return decoder.decode(new Uint8Array(buffer, byteOffset + start, this.#position - 1 - start))
  }
}
