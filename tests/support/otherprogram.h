#pragma once
#include <gtest/gtest.h>
#include <signal.h>
#include <sys/wait.h>
#include <unistd.h>

// A child process that plays another program. It calls `ready()` when the test may go on.
class OtherProgram {
  public:
    template <class Work>
    explicit OtherProgram(Work work) {
        int ready[2];
        EXPECT_EQ(pipe(ready), 0);
        child = fork();
        if (child == 0) {
            work([&] { EXPECT_EQ(write(ready[1], "x", 1), 1); });
            _exit(0);
        }
        char byte;
        EXPECT_EQ(read(ready[0], &byte, 1), 1);
        close(ready[0]);
        close(ready[1]);
    }
    ~OtherProgram() { stop(); }
    void stop() {
        if (child <= 0) return;
        kill(child, SIGKILL);
        waitpid(child, nullptr, 0);
        child = 0;
    }

  private:
    pid_t child = 0;
};
