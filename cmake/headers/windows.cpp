// Only carries the compiled header.
