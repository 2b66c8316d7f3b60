const pressable = ['button', 'checkbox', 'radio', 'switch'].map(role => `[role='${role}']:not(button, input, a)`).join()

/** Enter and the space bar press what only calls itself a button, as the control kit's cells, boxes and switches do. */
export function pressWithKeys(): void {
  document.addEventListener('keydown', event => {
    const { key, target } = event
    if (event.defaultPrevented || !['Enter', ' '].includes(key) || !(target instanceof HTMLElement) || !target.matches(pressable)) return
    event.preventDefault()
    if (!event.repeat) target.click()
  })
}
