// The parameters of the events before the game's main scene.
declare module '../core/events' {
  interface Events {
    CHANGE_PID: []
    SDKLOGIN_SUCCESS: []
    SERVER_SELECT: []
    LOGIN_GET_ROLE_SUCC: []
    HOT_UPDATE_END: []
    HOT_REMOTE_VERSION: []
    OPEN_FULL_WEBVIEW: [page: { url: string }]
  }
}

export {}
