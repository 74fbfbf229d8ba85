/**
 * Global values of the platform: the edition, the phone shell, the channel login, the login service's answer, the
 * chosen server and the service addresses. Missing texts are empty, so that no address ever contains the word
 * "undefined".
 */
export class Pfconst {
  // the edition
  /** The edition's id. */
  static pid = ''
  /** The edition's id with its suffix, by which a phone finds its updates. */
  static hotupPid = ''
  /** "1" if the page's address asks for a Drovan edition. */
  static openDrovan = ''
  /** The version of the data that the page's address names. */
  static bundleVer = ''

  // the shell and its device
  static deviceId = ''
  static channel = ''
  static parentPid = ''
  static deviceOsVer = ''
  static deviceProduct = ''
  static deviceType = ''
  static versionName = ''
  static versionCode = ''
  static packageName = ''
  static cpuabi = ''
  static notchHeight = ''
  static showQuitUI = ''
  /** "android" or "ios"; empty in a browser. */
  static os = ''

  // the channel login
  static accountId = ''
  static token = ''
  static isRealName = ''
  static age = ''
  static sign = ''
  static ext_info = ''
  static appId = ''
  static time = ''
  static gameId = ''
  static clientPid = ''
  static channel_userid = ''
  static openkey = ''
  static openid = ''
  static platform = ''

  // the login service's answer
  /** The ticket with which the game server accepts the account. */
  static code = ''
  /** The channel's account data, which some kits need once more. */
  static againAuthData: Record<string, unknown> | null = null
  /** Whether the account belongs to a tester, who may enter servers that are closed. */
  static isWhite = false
  /** The indices of the servers on which the account has played last, separated by commas. */
  static histroyServer: string | undefined

  // the chosen game server
  static serverId = ''
  /** The number of the server that players see; -1 before one is chosen. */
  static svrIndex = -1
  static serverName = ''
  /** 0 during maintenance; see `serverState`. */
  static serverStatus = 0
  /** The address of the game server: host and port. */
  static ip = ''

  /** The name of the character that the player wants to create. */
  static roleName: string | undefined
  /** The character that was just created. Its full record arrives when it enters the world. */
  static newRole: { job: number; sex: number } | undefined

  // service addresses; those with placeholders are filled when they are used
  /** The login service, which checks the account of the channel and names a server. */
  static loginUrl = ''
  /** The service that the channel tells of payments. */
  static payUrl = ''
  /** Adds a server to the account's history. */
  static saveSvrUrl = ''
  static svrListUrl = ''
  /** The operator's notices. */
  static noticeUrl2 = ''
  /** The folder with the manifest of the client as installers bring it, and with the name of the newest version. */
  static versionUrl = ''
  /** The root of remote files, such as pictures. */
  static cndUrl = ''
  /** The root of the bundles with the game's data. */
  static bundleUrl = ''
  /** The list with the published client version of each server. */
  static versionUrlServer = ''
  /** The bundle with the models for phones. */
  static bundleModelUrl = ''

  /**
   * Replaces the first occurrence of each placeholder, such as `{pid}`. Values are encoded, so that none can add a
   * query field, change the path, or act as a placeholder itself.
   */
  static parseUrl(template: string | null | undefined): string {
    if (!template) return ''
    const p = Pfconst
    const values: Record<string, string> = {
      pid: template.includes('native_version') ? p.hotupPid : p.pid,
      account: p.accountId,
      psvrId: String(p.svrIndex),
      svrId: p.serverId,
      flag: '0',
      token: p.token,
      // the login service gets the channel as the type of the device, and the token as the time of the login
      via: p.channel,
      devicetype: p.channel,
      deviceid: p.deviceId,
      os: p.os,
      time: p.time,
      ext_info: p.ext_info,
      sign: p.sign,
      logintime: p.token,
      username: p.accountId,
      appId: p.appId,
      gameid: p.gameId,
      clientpid: p.clientPid,
      channel_userid: p.channel_userid,
      openkey: p.openkey,
      openid: p.openid,
      platform: p.platform,
    }
    const filled = new Set<string>()
    return template.replace(/\{(\w+)\}/g, (placeholder, name: string) => {
      if (filled.has(name) || !Object.hasOwn(values, name)) return placeholder
      filled.add(name)
      return encodeURIComponent(values[name] ?? '')
    })
  }
}
