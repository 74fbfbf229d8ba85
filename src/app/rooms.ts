// Every room says in its own `register*.ts` what it fills, handles and offers. The login screen needs none of it.
const registers = import.meta.glob(['/src/*/register*.ts', '!/src/platform/register.ts'])

/** Loads the code of all rooms. What came before a failure needs not come again. */
export async function loadRooms(): Promise<void> {
  await Promise.all(Object.values(registers).map(load => load()))
}
