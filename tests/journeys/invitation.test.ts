/*
 * Follows an invitation from the poster of one person to the place of another in the team tree.
 * The poster is a real downloaded image: its code is read by a second phone, and the route found
 * there is opened by a third that isn't signed in. All three share one world, so the registration
 * shows up in the inviter's tree and list.
 */
import { readFile } from 'node:fs/promises'
import { expect, test } from 'vitest'
import { openApp, type App } from '../app'

/** The app's scanner stands in for the camera of a phone that hasn't got the app. */
async function linkOn(poster: Buffer, world: App['world']): Promise<string> {
  const reader = await openApp('', { signedIn: 'lisi2024', world })
  await reader.tap('扫一扫')
  await reader.chooseFiles('相册', { name: 'poster.png', type: 'image/png', content: poster })
  // The route may only be read after the scan has led somewhere, or the page before it would be
  // returned.
  await reader.arrives('/pages/user/share/down')
  return reader.route()
}

test('a friend who is invited to a chosen place by a poster registers, and stands there in the tree', async () => {
  const zhang = await openApp('/pages/user/share', { signedIn: true })
  await zhang.tap('指定排位')
  await zhang.tap('可挂靠 陈晨的右位')
  await zhang.tap('确认并锁定排位')
  await zhang.tap('生成分享链接')
  await zhang.sees('面对面邀请')
  await zhang.back()
  await zhang.seesNot('面对面邀请')
  await zhang.back()
  await zhang.tap('生成邀请链接')
  await zhang.tap('保存分享海报')
  await zhang.page.getByRole('img', { name: '分享海报' }).waitFor()
  // The download is awaited before the tap that starts it, so it can't be missed.
  const download = zhang.page.waitForEvent('download')
  await zhang.tap('保存图片')
  const poster = await readFile(await (await download).path())

  const friend = await openApp(await linkOn(poster, zhang.world), { world: zhang.world })
  await friend.sees('张三邀请你加入')
  await friend.type('账号由6-12位字母+数字组成', 'xiaohong7')
  await friend.type('6-20位字母+数字组成', 'first111')
  await friend.type('请输入手机号', '13600136001')
  await friend.tap('获取验证码')
  await friend.sees('验证码已发送')
  await friend.type('请输入验证码', await friend.smsCode('13600136001'))
  await friend.tap('注册下载')
  await friend.arrives('/pages/public/downapp')

  await zhang.open('/pages/user/share/node_team')
  await zhang.tap('安然')
  await zhang.tap('陈晨')
  // The path is the chosen place: 安然 on the left, 陈晨 to the right below, and the friend on the
  // right of 陈晨.
  await expect.poll(() => zhang.find('.left .right .right').innerText()).toContain('xiaohong7')
  await zhang.open('/pages/user/share/index')
  await zhang.sees('xiaohong7')
  await zhang.sees('恭喜您获得分享红包2.00元')
})
