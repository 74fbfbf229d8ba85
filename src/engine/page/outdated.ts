/** Whether the game was built anew since this page was loaded: what the page still has to fetch is gone then. */
export async function isOutdated(): Promise<boolean> {
  const own = document.querySelector('script[type="module"][src]')?.getAttribute('src')
  const reply = await fetch(location.href, { cache: 'no-store' }).catch(() => null)
  return Boolean(own && reply?.ok && !(await reply.text()).includes(own))
}
