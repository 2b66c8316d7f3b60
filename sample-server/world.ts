import { randomUUID } from 'node:crypto'

interface Appointment {
  /** In milliseconds of the world's clock. */
  due: number
  happen(): void
}

const longestTimeout = 2 ** 31 - 1

/** One visitor's copy of the outside world: its clock, its ids and its sessions. What else there is, the domains keep in it. */
export class World {
  /** The domains have added their seeds: see `Domain.seed`. */
  isLivedIn = false
  private readonly states = new Map<unknown, unknown>()
  private readonly sessions = new Map<string, number>()
  private lastId = 1000
  private clockOffset = 0
  /** The next one first. */
  private appointments: Appointment[] = []
  private alarm?: NodeJS.Timeout

  /** Use `defineState`. */
  state<State>(create: (world: World) => State): State {
    if (!this.states.has(create)) this.states.set(create, create(this))
    return this.states.get(create) as State
  }

  newId(): number {
    return ++this.lastId
  }

  /** Unix seconds. Tests can set this clock ahead. */
  now(): number {
    return Math.floor(this.milliseconds() / 1000)
  }

  /** Lets something happen when so much time has passed, by itself or because the clock was moved. Answers with its cancellation. */
  after(seconds: number, happen: () => void): () => void {
    const appointment = { due: this.milliseconds() + seconds * 1000, happen }
    this.appointments.splice(this.appointments.findLastIndex(({ due }) => due <= appointment.due) + 1, 0, appointment)
    this.setAlarm()
    return () => void (this.appointments = this.appointments.filter(other => other !== appointment))
  }

  /** Moves the clock ahead. What is due on the way happens in its order, each at its own time. */
  advance(seconds: number): void {
    const offset = this.clockOffset + seconds * 1000
    const until = Date.now() + offset
    while (this.appointments[0] && this.appointments[0].due <= until) {
      const { due, happen } = this.appointments.shift()!
      this.clockOffset += Math.max(due - this.milliseconds(), 0)
      try {
        happen()
      } catch (error) {
        console.error('sample server: something that was due failed', error)
      }
    }
    this.clockOffset = offset
    this.setAlarm()
  }

  /** For seeds: does something as if it had been done so long ago. What it has set going catches up. */
  ago<Result>(seconds: number, act: () => Result): Result {
    this.clockOffset -= seconds * 1000
    try {
      return act()
    } finally {
      this.advance(seconds)
    }
  }

  /** Nothing happens here any more. */
  end(): void {
    this.appointments = []
    clearTimeout(this.alarm)
  }

  openSession(user: { id: number }): string {
    const token = randomUUID()
    this.sessions.set(token, user.id)
    return token
  }

  closeSession(token: string): void {
    this.sessions.delete(token)
  }

  userIdOfSession(token: string): number | undefined {
    return this.sessions.get(token)
  }

  private milliseconds(): number {
    return Date.now() + this.clockOffset
  }

  private setAlarm(): void {
    clearTimeout(this.alarm)
    const [next] = this.appointments
    if (next) this.alarm = setTimeout(() => this.advance(0), Math.min(Math.max(next.due - this.milliseconds(), 0), longestTimeout)).unref()
  }
}

/** What a domain keeps in every world. It is made when somebody first asks for it, so that a new world costs nothing. */
export const defineState =
  <State>(create: (world: World) => State) =>
  (world: World): State =>
    world.state(create)

/** Something that happens in one domain and that others may follow, without the first knowing them. */
export function defineEvent<Details>() {
  const listeners: ((world: World, details: Details) => void)[] = []
  return {
    /** Call it once, at the top level of a file: it holds for all worlds. */
    on: (listener: (world: World, details: Details) => void): void => void listeners.push(listener),
    emit(world: World, details: Details): void {
      for (const listener of listeners) listener(world, details)
    },
  }
}
