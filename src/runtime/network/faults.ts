/* Tells the app's own faults from a bad line, so that nobody is sent to check a network that works. */

/** No network, no answer in time, or none that can be read. */
export class NoAnswer extends Error {}

/** The line works, and the server itself has sent something that is no reply, such as an error page. */
export class GarbledAnswer extends NoAnswer {}

/** A script or a style sheet that didn't arrive has no kind of error of its own. These are the browsers' and the build's words. */
const lostFile = /dynamically imported module|module script|MIME type|preload CSS/i

let wasOwnFault = false

/** For the `catch` around whatever uses the network. Answers whether the app itself has failed, and then reports that. */
export function noteFailure(error: unknown): boolean {
  wasOwnFault = !(error instanceof NoAnswer || lostFile.test(String(error)))
  if (wasOwnFault) console.error(error)
  return wasOwnFault
}

/** Whether the failure that was noted last, which is the one that a person is told of, was the app's own. */
export const isOwnFault = (): boolean => wasOwnFault

/** How a text about that failure begins: `${causeOfFailure()}，请稍后重试`. */
export const causeOfFailure = (): string => (wasOwnFault ? '应用出错了' : '网络不给力')
