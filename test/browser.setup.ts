// Clears the stored settings before each test file, which an earlier one may have changed.
localStorage.clear()
