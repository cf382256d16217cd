// rondvela PROGRAM [ARGUMENT...]: runs the program, waits for its end and prints "Data... " with the number
// of words on its own command line.
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cerrno>
#include <cstdio>
#include <cstring>
#include <filesystem>

namespace {

// A bare name is one of the current folder: neither the search path nor a shell has a say.
std::string findProgram(const std::filesystem::path& name) {
    const std::string path = name.has_parent_path() ? name : "." / name;
    if (name.has_extension()) return path;
    for (const char* ending : {".com", ".exe", ".bat", ".cmd"})
        if (std::error_code none; std::filesystem::is_regular_file(path + ending, none)) return path + ending;
    return path;
}

// 0, or why it could not be started.
int run(char** words) {
    pid_t child = 0;
    const int error = posix_spawn(&child, findProgram(words[0]).c_str(), nullptr, nullptr, words, environ);
    while (error == 0 && waitpid(child, nullptr, 0) < 0 && errno == EINTR) {
    }
    return error;
}

}  // namespace

int main(int count, char** words) {
    if (count < 2) {
        std::fputs("usage: rondvela program [argument ...]\n", stderr);
        return 2;
    }
    const int error = run(words + 1);
    if (error != 0) std::fprintf(stderr, "rondvela: %s: %s\n", words[1], std::strerror(error));
    std::printf("Data... %d\n", count);
    return error == 0 ? 0 : 1;
}
