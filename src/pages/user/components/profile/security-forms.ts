import { rules } from '@/kavero/utils/validation'

/** What the two password forms differ in. */
export const securityForms = {
  tradingPassword: {
    name: '交易密码',
    key: 'user.changePayPass',
    event: 'change_pay_pass',
    rule: rules.tradingPassword,
    placeholder: '6位数字',
    inputmode: 'numeric',
    maxlength: 6,
    // Six digits for payments: no phone should suggest or keep them as the password of the account.
    autocomplete: 'off',
  },
  loginPassword: {
    name: '登录密码',
    key: 'user.changePwd',
    event: 'change_password',
    rule: rules.password,
    placeholder: '含有字母和数字,长度在6-20之间',
    inputmode: undefined,
    maxlength: 20,
    autocomplete: 'new-password',
  },
} as const

export type PasswordKind = keyof typeof securityForms
export type SecurityForm = PasswordKind | 'bindMobile'
