/** The sound of the voice room's stand-in: one WebRTC call from each listener to the host. */

/** What the two ends of a call tell each other. */
export interface Signal {
  /** Made up by the listener, for each attempt. */
  call: string
  kind: 'offer' | 'answer' | 'bye'
  sdp?: string
  /** The listener's user id, which the go-between puts on the offer. */
  listener?: string
}

const answerTime = 5000

/** With all its addresses in it, one signal each way sets a call up. */
async function describe(peer: RTCPeerConnection): Promise<string> {
  const gathered = new Promise<void>(resolve => (peer.onicecandidate = ({ candidate }) => candidate || resolve()))
  await peer.setLocalDescription()
  await gathered
  return peer.localDescription!.sdp
}

/** The host's end: answers every call with the microphone. */
export function broadcast(send: (signal: Signal) => void) {
  const peers = new Map<string, RTCPeerConnection>()
  let microphone: MediaStreamTrack | undefined
  let isMuted = false

  function hangUp(call: string): void {
    peers.get(call)?.close()
    peers.delete(call)
  }

  async function answer({ call, sdp, listener }: Signal): Promise<void> {
    const peer = new RTCPeerConnection()
    peers.set(call, peer)
    peer.onconnectionstatechange = () => peer.connectionState === 'failed' && hangUp(call)
    await peer.setRemoteDescription({ type: 'offer', sdp })
    peer.addTrack(microphone!)
    send({ call, kind: 'answer', sdp: await describe(peer), listener })
  }

  function mute(isMute: boolean): void {
    isMuted = isMute
    if (microphone) microphone.enabled = !isMute
  }

  return {
    mute,
    async startMicrophone(): Promise<void> {
      microphone ??= (await navigator.mediaDevices.getUserMedia({ audio: true })).getAudioTracks()[0]
      mute(isMuted)
    },
    take(signal: Signal): void {
      if (signal.kind === 'answer') return
      hangUp(signal.call)
      if (signal.kind === 'offer' && microphone) answer(signal).catch(() => hangUp(signal.call))
    },
    end(): void {
      microphone?.stop()
      for (const call of peers.keys()) hangUp(call)
    },
  }
}

/** A listener's end: calls the host until the sound comes, and again when the line breaks. */
export function tuneIn(send: (signal: Signal) => void) {
  const speaker = document.body.appendChild(new Audio())
  const life = new AbortController()
  let line: { call: string; peer: RTCPeerConnection } | undefined

  const play = (): void => void speaker.play().catch(() => {})

  function hangUp(): void {
    if (!line) return
    line.peer.close()
    send({ call: line.call, kind: 'bye' })
    line = undefined
  }

  async function dial(): Promise<void> {
    hangUp()
    const [call, peer] = [Math.random().toString(36).slice(2), new RTCPeerConnection()]
    line = { call, peer }
    peer.addTransceiver('audio', { direction: 'recvonly' })
    peer.ontrack = ({ track }) => {
      speaker.srcObject = new MediaStream([track])
      play()
    }
    send({ call, kind: 'offer', sdp: await describe(peer) })
  }

  const isDead = ({ remoteDescription, connectionState }: RTCPeerConnection): boolean => !remoteDescription || connectionState === 'failed'
  const redial = (): void => void dial().catch(hangUp)
  const watch = setInterval(() => (!line || isDead(line.peer)) && redial(), answerTime)

  // A page that was opened by a link may be heard only from the first tap on.
  document.addEventListener('click', play, { capture: true, signal: life.signal })
  redial()

  return {
    mute: (isMute: boolean): void => void (speaker.muted = isMute),
    take({ call, kind, sdp }: Signal): void {
      if (kind !== 'answer' || call !== line?.call || line.peer.remoteDescription) return
      // After a faulty answer the watch calls again.
      line.peer.setRemoteDescription({ type: 'answer', sdp }).catch(() => {})
    },
    end(): void {
      clearInterval(watch)
      life.abort()
      hangUp()
      speaker.srcObject = null
      speaker.remove()
    },
  }
}
