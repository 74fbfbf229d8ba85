import type { CDPSession } from 'playwright'

/**
 * Counts the elements on the page, and those off it that something still holds. The browser's own count is of no use:
 * it has the insides of SVG pictures too, which come and go with its cache.
 */
export async function countElements(session: CDPSession): Promise<number> {
  const objectGroup = 'elements'
  const { result: type } = await session.send('Runtime.evaluate', {
    expression: 'Node.prototype',
    objectGroup,
  })
  const { objects } = await session.send('Runtime.queryObjects', {
    prototypeObjectId: type.objectId ?? '',
    objectGroup,
  })
  const { result } = await session.send('Runtime.callFunctionOn', {
    objectId: objects.objectId ?? '',
    functionDeclaration: `function () {
      const nodes = this.filter(node => !Object.hasOwn(node, 'constructor')) // without the prototypes of its kinds
      const trees = new Set(nodes.map(node => node.getRootNode()))
      return [...trees].reduce((sum, tree) => sum + 1 + (tree.querySelectorAll?.('*').length ?? 0), 0)
    }`,
    returnByValue: true,
  })
  await session.send('Runtime.releaseObjectGroup', { objectGroup })
  return result.value
}
