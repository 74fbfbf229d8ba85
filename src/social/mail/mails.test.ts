import { afterEach, expect, test } from 'vitest'
import { ShortcutBtnType } from '../../config/enums'
import UIManager from '../../ui/panels/UIManager'
import { mails } from './mails'

afterEach(() => {
  UIManager.instance = null
  mails.clear()
})

test('counts unread mails and those with attachments in the reminder', () => {
  let bubble: number | undefined
  UIManager.instance = {
    removeTipsShortcutBtn: () => void (bubble = undefined),
    addTipsByShortcutBtn: (type: ShortcutBtnType, _open: unknown, { count }: { count: number }) =>
      type === ShortcutBtnType.Mail && void (bubble = count),
  } as never
  const mail = (status: number, isHaveAttach: number) => ({
    mailId: '',
    title: '',
    time: 0,
    status,
    isHaveAttach,
  })
  for (const [list, count] of [
    [[mail(0, 0), mail(1, 1), mail(1, 0)], 2],
    [[mail(1, 1)], 1],
    [[mail(1, 0)], undefined],
  ] as const) {
    mails.list = [...list]
    mails.remind()
    expect(bubble).toBe(count)
  }
})
