/**
 * The name by which a window is found: "MailPanelUI" for the file "social/mail/MailPanelUI" as well as for the panel
 * registry's "social/MailPanelUI". Windows that only the phone layout has are in a folder "mobile", which is part of
 * their name: "mobile/MainUI".
 */
export const prefabName = (path: string): string =>
  /((^|\/)mobile\/)?[^/]+$/.exec(path)?.[0].replace(/^\//, '') ?? path
