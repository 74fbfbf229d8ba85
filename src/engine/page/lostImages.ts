// An image named by a style that is lost on its way leaves a hole, which the browser never mends by itself.

/** Ms until it is asked for again, each time; after that it waits until the line is back. */
const WAITS = [2_000, 8_000]

/** Files that have been asked for, with how often that failed. */
const failures = new Map<string, number>()

export const urlOf = (file: string): string => `url("${encodeURI(file)}")`

/** Sees to it that the file comes, in the end, for those elements whose `--i` or `--f` names it. */
export function expectImage(file: string): void {
  if (failures.has(file)) return
  failures.set(file, 0)
  ask(file)
}

/** The line is back: what hasn't come may come now. */
export function askAgain(): void {
  for (const [file, count] of failures) if (count > WAITS.length) ask(file)
}

function ask(file: string): void {
  const count = failures.get(file) ?? 0
  // under the same address the hole would stay
  const address = count ? `${file}?${count}` : file
  const image = new Image()
  // as masks are asked for, so that both are the same request
  image.crossOrigin = 'anonymous'
  image.onload = () => {
    failures.set(file, 0)
    if (!count) return
    for (const { style } of document.querySelectorAll<HTMLElement>('.pic'))
      for (const name of ['--i', '--f'])
        if (style.getPropertyValue(name) === urlOf(file)) style.setProperty(name, urlOf(address))
  }
  image.onerror = () => {
    failures.set(file, count + 1)
    const wait = WAITS[count]
    if (wait) setTimeout(ask, wait, file)
  }
  image.src = address
}
