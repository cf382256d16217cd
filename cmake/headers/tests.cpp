// Only carries the compiled header.
int main() { return 0; }
