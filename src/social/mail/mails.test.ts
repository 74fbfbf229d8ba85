import { afterEach, expect, test } from 'vitest'
import { ShortcutBtnType } from '../../config/enums'
import UIManager from '../../ui/panels/UIManager'
import { mails } from './mails'

afterEach(() => {
  UIManager.instance = null
  mails.clear()
})

test('counts unread mails and those with attachments in the reminder', () => {
  let numberOnBubble: number | undefined
  UIManager.instance = {
    removeTipsShortcutBtn: () => void (numberOnBubble = undefined),
    addTipsByShortcutBtn: (type: ShortcutBtnType, _open: unknown, { count }: { count: number }) =>
      type === ShortcutBtnType.Mail && void (numberOnBubble = count),
  } as never
  const mail = { mailId: '', title: '', time: 0 }
  const unread = { ...mail, status: 0, isHaveAttach: 0 }
  const withAttachments = { ...mail, status: 1, isHaveAttach: 1 }
  const done = { ...mail, status: 1, isHaveAttach: 0 }

  mails.list = [unread, withAttachments, done]
  mails.remind()
  expect(numberOnBubble).toBe(2)
  mails.list = [withAttachments]
  mails.remind()
  expect(numberOnBubble).toBe(1)
  mails.list = [done]
  mails.remind()
  expect(numberOnBubble).toBeUndefined()
})
