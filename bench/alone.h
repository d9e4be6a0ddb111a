// Measurements that need a process of their own: an app starts once in a process, and its memory should be all
// that counts. The program starts itself again, with the measurement's name as its only argument.
#pragma once

#include <sys/resource.h>
#include <sys/wait.h>
#include <unistd.h>

#include <map>
#include <optional>
#include <string>

class Alone {
public:
    using Work = bool (*)();  // false when it failed
    Alone(const char* name, Work work) : name_(name) { all()[name] = work; }

    // What the process used; nothing when it failed.
    std::optional<rusage> run() const {
        const pid_t child = fork();
        if (child == 0) _exit(execl("/proc/self/exe", "bench", name_, nullptr));
        int status = 1;
        rusage used{};
        if (wait4(child, &status, 0, &used) < 0 || status != 0) return std::nullopt;
        return used;
    }

    // In the new process: does the work of this name and ends. Returns when there is none.
    static void takeOver(const std::string& name) {
        if (all().contains(name)) _exit(all()[name]() ? 0 : 1);
    }

private:
    static std::map<std::string, Work>& all() {
        static std::map<std::string, Work> works;
        return works;
    }
    const char* name_;
};
