/*
 * Checks the form rules and the check for a password typed twice. An empty answer means that a
 * text is accepted, another answer is the message for the field. The table takes its keys from
 * `rules`, so a rule without samples fails the type check.
 */
import { expect, test } from 'vitest'
import { repeats, rules } from './validation'

/**
 * The long samples stand on the border: "a1" and 18 more make 20 characters, which `password`
 * accepts, and one more is refused.
 */
const texts: Record<keyof typeof rules, { accepted: string[]; refused: string[] }> = {
  mobile: { accepted: ['13800138000', '19912345678'], refused: ['', '1380013800', '138001380000', '12800138000', ' 13800138000'] },
  otherMobile: { accepted: ['91234567', '0912345678', '2025550123'], refused: ['', '123', 'abcdefgh', '+85291234567'] },
  password: { accepted: ['abc123', 'Tovami888', 'p@ss-w0rd!', `a1${'x'.repeat(18)}`], refused: ['', 'a1234', '1234567', 'abcdefg', `a1${'x'.repeat(19)}`, '密码abc123'] },
  password2: { accepted: ['1', 'abcdefg', ' 老密码 '], refused: [''] },
  account: { accepted: ['a', '张三', '13800138000', 'old_name-2009@home'], refused: ['', '  '] },
  userName: { accepted: ['abc123', 'Zhangsan2024'], refused: ['', 'ab123', 'abcdef', '123456', 'zhangsan20245', '张三abc123', 'abc 123'] },
  code: { accepted: ['1234', '123456'], refused: ['', '123', '12a456'] },
  tradingPassword: { accepted: ['246810', '000000'], refused: ['', '12345', '1234567', '12345a'] },
}

test.each(Object.entries(texts))('the rule %s lets the right texts through and says what is wrong with others', (name, { accepted, refused }) => {
  const check = rules[name as keyof typeof rules]
  // Keeping the texts that got the wrong answer makes a failure name them.
  expect(accepted.filter(text => check(text))).toEqual([])
  expect(refused.filter(text => !check(text))).toEqual([])
})

test('a password repeated with a slip is noticed', () => {
  const check = repeats(() => 'abc123', '请重新输入密码')
  expect(['', 'abc124', 'abc123'].map(check)).toEqual(['请重新输入密码', '两次输入的密码不一致', ''])
})
