export interface Company {
  id: number
  name: string
  logisticsGrade: string
  /** Without it, one is drawn. */
  logo?: string
}

export const logoOf = ({ id, logo }: Company): string => logo ?? `/imgs/logo/${id}.png`

/** What every world begins with. */
export const companies: Company[] = [
  { id: 1, name: '田野鲜生旗舰店', logisticsGrade: '4.9' },
  { id: 2, name: '素日衣橱', logisticsGrade: '4.7' },
  { id: 3, name: '星河数码专营店', logisticsGrade: '4.8' },
  { id: 4, name: '暖屿生活馆', logisticsGrade: '4.9' },
]
