/** Answers with the message to show under the field, or nothing when the text will do. */
export type Check = (text: string) => string

function pattern(form: RegExp, missing: string, wrong: string): Check {
  return text => {
    if (!text) return missing
    return form.test(text) ? '' : wrong
  }
}

/** Anything but blanks. */
export const required = (missing: string): Check => pattern(/\S/, missing, missing)

/**
 * What the forms ask of their fields: `<form-field :check="rules.mobile">`.
 * Old names and passwords only have to be there: older accounts keep to no form that is asked for today.
 */
export const rules = {
  /** A number of the mainland, whose calling code is "+86". */
  mobile: pattern(/^1[3-9]\d{9}$/, '请输入手机号', '请输入正确的手机号'),
  /** A number under any other calling code. */
  otherMobile: pattern(/^\d{4,14}$/, '请输入手机号', '请输入正确的手机号'),
  /** A new password. */
  password: pattern(/^(?=.*[a-z])(?=.*\d)[!-~]{6,20}$/i, '请输入密码', '密码须含有字母和数字，长度为6-20位'),
  /** The password of an account that exists. */
  password2: pattern(/./, '请输入密码', ''),
  /** The name of an account that exists. */
  account: required('请输入账号'),
  /** The name of a new account. */
  userName: pattern(/^(?=.*[a-z])(?=.*\d)[a-z\d]{6,12}$/i, '请输入账号', '账号由6-12位字母+数字组成'),
  code: pattern(/^\d{4,8}$/, '请输入验证码', '请输入正确的验证码'),
  tradingPassword: pattern(/^\d{6}$/, '请输入交易密码', '交易密码为6位数字'),
}

/** The same password typed once more. */
export function repeats(original: () => string, missing: string): Check {
  return text => {
    if (!text) return missing
    return text === original() ? '' : '两次输入的密码不一致'
  }
}

/** For forms that tell one thing at a time: the message of the first check that fails, or nothing. */
export const firstProblem = (...checks: [fails: boolean, message: string][]): string => checks.find(([fails]) => fails)?.[1] ?? ''
