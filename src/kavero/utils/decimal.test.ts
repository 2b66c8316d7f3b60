/*
 * Holds the decimal helpers to exact results, then `compare` to numeric order, and at last
 * searches the app's own sources for sums that are compared as text.
 */
import { expect, test } from 'vitest'
import { $accMul, $floatDiv, $formatDecimal, $getnum, $mul, $sub, compare, FilterMoneyFormat, floatNum } from './decimal'

// `toBe` tells the text '3' from the number 3; only `$getnum` gives a number. A missing amount
// stays undefined, an unreadable one becomes 'NaN'.
test.each([
  ['0.1 + 0.2', $accMul(0.1, 0.2), '0.3'],
  ['1 - 0.9', $sub(1, 0.9), '0.1'],
  ['1.1 × 3', $mul(1.1, 3), '3.3'],
  ['0.3 ÷ 0.1', $floatDiv(0.3, 0.1), '3'],
  ['coins beyond the digits of a float', $sub('123456789012.000000000000000002', '0.000000000000000001'), '123456789012.000000000000000001'],
  ['tiny coins, written out', $mul('0.0001', '0.0001'), '0.00000001'],
  ['an empty field is 0', $sub('5.00', ''), '5'],
  ['a balance that has not arrived', $sub(undefined, 5), undefined],
  ['no amount at all', $sub('abc', 5), 'NaN'],
  ['a division by 0', $floatDiv(5, '0.00'), 'NaN'],
  ['cut, not rounded', $formatDecimal(2.999, 2), '2.99'],
  ['filled up', $formatDecimal('5', 2), '5.00'],
  ['1.005 loses nothing', $formatDecimal(1.005, 3), '1.005'],
  ['no negative nothing', $formatDecimal(-0.001, 2), '0.00'],
  ['four decimals', floatNum(3.14159), '3.1415'],
  ['four decimals of a whole number', floatNum('3'), '3.0000'],
  ['four decimals of nothing', floatNum(0), ''],
  ['four decimals of nothing, sent as text', floatNum('0.00'), ''],
  ['number cut at the fourth decimal', $getnum('0.12349'), 0.1234],
  ['money rounds up from the half', FilterMoneyFormat('1.005'), '1.01'],
  ['money with its unit', FilterMoneyFormat(1.5, '元'), '1.50(元)'],
  ['no money', FilterMoneyFormat(''), '0.00'],
])('%s', (_name, result, expected) => {
  expect(result).toBe(expected)
})

// 10 - 1 against 5 × 2 is '9' against '10', which holds as numbers but not letter by letter.
// Missing or unreadable amounts fail even with '>='.
test.each([
  [$sub('10', '1'), '<', $mul('5', '2'), true],
  ['0.100000000000000001', '>', '0.1', true],
  ['1.50', '=', 1.5, true],
  ['1.50', '>=', 1.5, true],
  ['-2', '<=', '-10', false],
  [undefined, '<', 1, false],
  ['abc', '>=', 0, false],
] as const)('%s %s %s is %s', (a, relation, b, holds) => {
  expect(compare(a, relation, b)).toBe(holds)
})

// The compiler lets two texts be compared, letter by letter: "9" is then more than "10".
test('no source compares an exact sum with < or >', () => {
  const sources = import.meta.glob<string>(['/src/**/*.{ts,vue}', '!**/*.test.ts'], { query: '?raw', import: 'default', eager: true })
  // Matches a call whose arguments hold brackets up to two levels deep.
  const sum = String.raw`\$(sub|mul|accMul|floatDiv|formatDecimal)\((?:[^()]|\((?:[^()]|\([^()]*\))*\))*\)`
  const slips = Object.entries(sources).flatMap(([file, text]) => {
    // Collects the names that such a result is given, directly or inside `computed`, when the
    // statement ends its line.
    const names = [...text.matchAll(new RegExp(String.raw`(?:const|let) (\w+) = (?:computed\(\(\) => )?${sum}\)?\n`, 'g'))]
    // The lookarounds keep a name from matching inside a longer word, as a property of something
    // else or as a call.
    const operand = [sum, ...names.map(([, name]) => String.raw`(?<![\w.])${name}(?:\.value)?(?![\w.(])`)].join('|')
    // The sum may stand on either side. The operator needs a space on both sides, so type brackets
    // as in `Promise<void>` don't count.
    return (text.match(new RegExp(`(?:${operand}) [<>]=? | [<>]=? (?:${operand})`, 'g')) ?? []).map(slip => `${file}: ${slip}`)
  })
  // Comparing with an empty list makes a failure print each file with its slip.
  expect(slips).toEqual([])
})
