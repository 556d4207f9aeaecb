/**
 * Wraps a request that may be asked again before it has answered, so that only the newest call counts.
 * The promise of an overtaken call never settles: whatever stands after its `await` doesn't run.
 */
export function latest<Arguments extends unknown[], Answer>(request: (...args: Arguments) => Promise<Answer>) {
  let newest = 0
  return (...args: Arguments): Promise<Answer> => {
    const turn = ++newest
    return new Promise((resolve, reject) => {
      request(...args).then(
        (answer) => { if (turn === newest) resolve(answer) },
        (failure: unknown) => { if (turn === newest) reject(failure) },
      )
    })
  }
}
