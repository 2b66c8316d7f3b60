export interface SocketHandlers {
  open?(): void
  message?(text: string): void
  close?(code?: number): void
  error?(): void
}

export interface Socket {
  /** False when the connection isn't open: the text was not sent. */
  send(text: string): boolean
  close(): void
}

export function openSocket(url: string, handlers: SocketHandlers): Socket {
  const socket = new WebSocket(url)
  socket.onopen = () => handlers.open?.()
  socket.onmessage = event => handlers.message?.(String(event.data))
  socket.onclose = ({ code }) => handlers.close?.(code)
  socket.onerror = () => handlers.error?.()
  return {
    send(text) {
      if (socket.readyState !== WebSocket.OPEN) return false
      socket.send(text)
      return true
    },
    // Nothing is heard of a connection after it was given up.
    close() {
      socket.onopen = socket.onmessage = socket.onclose = socket.onerror = null
      socket.close()
    },
  }
}
