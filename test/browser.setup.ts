// What a device keeps, each file of tests finds empty: else the one before may have muted it.
localStorage.clear()
