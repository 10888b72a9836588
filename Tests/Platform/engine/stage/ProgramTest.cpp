/*
 * Checks that a data folder admits one running program at a time. Each program runs in a forked
 * child and answers by its exit code, and its story can start further programs while it still
 * holds the folder.
 */
#include <sys/wait.h>
#include <unistd.h>

#include "Support/Stage.h"
#include "engine/stage/Application.h"
#include "engine/stage/Program.h"

namespace {

using namespace engine;

struct Empty : Application {
    bool applicationDidFinishLaunching() override { return true; }
};

struct ProgramTest : tests::Stage {
    /// Answers the exit code of a program that has this data folder, in a process of its own.
    static int play(
        std::string folder, const std::function<std::string()>& story = [] { return ""; }) {
        const pid_t child = fork();
        if (child == 0) {
            std::string name = "program", option = "--data";
            char* arguments[] = {name.data(), option.data(), folder.data()};
            // _exit ends the child at once; a return would carry on with the tests in a second
            // process.
            _exit(runProgram(
                std::size(arguments), arguments, "", [] { return std::make_unique<Empty>(); }, story));
        }
        int status = 0;
        waitpid(child, &status, 0);
        // A child killed by a signal gives -1, which matches no expected code.
        return WIFEXITED(status) ? WEXITSTATUS(status) : -1;
    }
};

TEST_F(ProgramTest, OnlyOneAtATimePlaysInAFolder) {
    const std::string first = dataFolder() + "/first", second = dataFolder() + "/second";
    // Runs inside the first program: a second one in that folder must end with 1, one in another
    // folder with 0.
    const auto startOthers = [&] { return play(first) == 1 && play(second) == 0 ? "" : "The wrong one has played."; };
    EXPECT_EQ(play(first, startOthers), 0);
    // The folder is free again once its program has ended.
    EXPECT_EQ(play(first), 0);
}

}  // namespace
