// Compiles the precompiled header that every other target takes over.
