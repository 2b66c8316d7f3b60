/** In milliseconds. Generous: only a test that fails waits this long, and a busy machine must not fail one. */
export const patience = 8000
