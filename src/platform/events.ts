// The parameters of the events before the game's main scene.
declare module '../core/events' {
  interface Events {
    /** The edition is known. */
    CHANGE_PID: []
    /** The channel has signed the account in. */
    SDKLOGIN_SUCCESS: []
    /** A server was chosen: the last one, or the one that the login service names. */
    SERVER_SELECT: []
    /** The game server has sent the list of the account's characters. */
    LOGIN_GET_ROLE_SUCC: []
    /** The client is up to date, or its update has failed: the login continues. */
    HOT_UPDATE_END: []
    /** The installed version is known, or has changed. */
    HOT_REMOTE_VERSION: []
    /** A web page is to be shown over the whole screen. */
    OPEN_FULL_WEBVIEW: [page: { url: string }]
  }
}

export {}
