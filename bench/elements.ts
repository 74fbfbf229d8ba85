import type { CDPSession } from 'playwright'

/**
 * Counts all elements in memory, also those that were removed from the page but are still referenced. The browser's own
 * count is useless for this, since it includes the insides of cached SVG pictures.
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
      const nodes = this.filter(node => !Object.hasOwn(node, 'constructor')) // without prototypes
      const trees = new Set(nodes.map(node => node.getRootNode()))
      return [...trees].reduce((sum, tree) => sum + 1 + (tree.querySelectorAll?.('*').length ?? 0), 0)
    }`,
    returnByValue: true,
  })
  await session.send('Runtime.releaseObjectGroup', { objectGroup })
  return result.value
}
