/*
 * Checks that formatRichText replaces picture sizes and fixed widths but leaves plain text alone.
 */
import { expect, test } from 'vitest'
import { formatRichText } from './rich-text'

/**
 * The tag stays open because the style goes in right after the tag name, before the attributes
 * that are kept.
 */
const fitted = '<img style="max-width:100%;height:auto;display:block;margin:0px auto;"'

test.each([
  [`<IMG WIDTH="900" src="a.png" style='width:900px;' height='20'>`, `${fitted} src="a.png">`],
  ['<table style="color:red;width: 900px;top:0">', '<table style="color:red;max-width:100%;top:0">'],
  ['一<br/>二<BR class="x" />三<br>四<hr/>', '一二三<br>四<hr/>'],
  ['<p>width:5px;</p>', '<p>width:5px;</p>'],
])('an article fits the phone: %s', (html, expected) => {
  expect(formatRichText(html)).toBe(expected)
})
