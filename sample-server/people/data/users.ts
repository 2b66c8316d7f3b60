import { cast } from './cast.ts'

/** The password of every sample account. */
export const samplePassword = 'tovami888'
const sampleTradingPassword = '246810'

export interface UserSeed {
  id: number
  username: string
  nickname: string
  password: string
  /** Empty: none set yet. */
  tradingPassword: string
  /** Empty: none bound. */
  mobile: string
  areaCode: string
  birthday: string
  inviteCode: string
  /** What may be bought on credit. */
  creditLimit: string
  /** The company whose shop this user runs; 0 for none. */
  companyId: number
  isShop: boolean
  isSupplier: boolean
  /** Missing: a drawn face. Empty: none at all. */
  avatar?: string
}

const customer = {
  password: samplePassword,
  tradingPassword: sampleTradingPassword,
  areaCode: '+86',
  birthday: '1995-06-18',
  creditLimit: '0.00',
  companyId: 0,
  isShop: false,
  isSupplier: false,
}

/** What an account begins with. */
export const newcomer = { ...customer, tradingPassword: '', birthday: '' }

export const users: UserSeed[] = [
  {
    ...customer,
    id: 7,
    username: 'zhangsan1',
    nickname: '张三',
    mobile: '13800138000',
    inviteCode: 'AB12',
    creditLimit: '2000.00',
  },
  // Runs a company and a shop nearby.
  {
    ...customer,
    id: 8,
    username: 'lisi2024',
    nickname: '李四',
    mobile: '13900139000',
    inviteCode: 'CD34',
    companyId: 4,
    isShop: true,
  },
  // Has just registered: no mobile, no trading password.
  { ...customer, id: 9, username: 'wangwu3', nickname: '王五', mobile: '', inviteCode: 'EF56', tradingPassword: '' },
  ...cast.map(person => ({ ...customer, ...person })),
]
