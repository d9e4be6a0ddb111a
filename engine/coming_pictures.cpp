/*
 * Runs the making of picture files on a few worker threads, with one list of jobs behind one
 * mutex. Announcing a picture adds a job and, if there are too few workers, starts one; a worker
 * takes the first job not yet begun until there is none, then ends. A job leaves the list when it
 * is made, so being absent means finished or never announced.
 */
#include "engine/coming_pictures.h"

#include <algorithm>
#include <atomic>
#include <condition_variable>
#include <cstdlib>
#include <future>
#include <list>
#include <mutex>
#include <thread>
#include <vector>

namespace engine {
namespace {

using namespace std::chrono_literals;

class Workshop {
public:
    void add(const std::string& file, PixelSize size, std::function<void()> make) {
        std::scoped_lock lock(mutex_);
        // A file that is already listed keeps its first job.
        if (find(file) != jobs_.end()) return;
        jobs_.push_back({file, size, std::move(make)});
        hire();
    }

    std::optional<PixelSize> sizeOf(const std::string& file) {
        std::scoped_lock lock(mutex_);
        const auto job = find(file);
        return job == jobs_.end() ? std::nullopt : std::optional(job->size);
    }

    void hurry(const std::string& file) {
        std::scoped_lock lock(mutex_);
        // Splicing moves the job without invalidating iterators, which `run` relies on while it
        // works unlocked.
        if (const auto job = find(file); job != jobs_.end()) jobs_.splice(jobs_.begin(), jobs_, job);
    }

    // A thread that would only wait makes it itself.
    void await(const std::string& file) {
        std::unique_lock lock(mutex_);
        // The job is looked up anew each time, because it may have been erased while the lock was
        // released.
        for (auto job = find(file); job != jobs_.end(); job = find(file))
            job->isBegun ? isMade_.wait(lock) : run(job, lock);
    }

    void awaitAll() {
        std::unique_lock lock(mutex_);
        // After closing, jobs that haven't begun stay listed, so an empty list can't be the only
        // condition.
        isMade_.wait(lock, [this] { return jobs_.empty() || isClosed_; });
        const auto leaving = std::exchange(workers_, {});  // each waits for its thread when it goes
        // The futures block until their workers end, and those need the mutex for that.
        lock.unlock();
    }

    static Workshop& get() {
        static Workshop* instance = new Workshop;  // outlives whatever still reads at the end
        return *instance;
    }

private:
    struct Job {
        std::string file;
        PixelSize size;
        std::function<void()> make;
        bool isBegun = false;
    };
    using Jobs = std::list<Job>;
    // Each holds a few pictures as large as the screen while it works.
    static constexpr unsigned MostWorkers = 6;

    Jobs::iterator find(const std::string& file) { return std::ranges::find(jobs_, file, &Job::file); }

    void hire() {
        // One core is left free where possible: 4 cores give 3 workers, 16 give 6, and 1 or an
        // unknown number gives 1.
        static const unsigned wanted = std::clamp(std::thread::hardware_concurrency(), 2u, MostWorkers + 1) - 1;
        [[maybe_unused]] static const int closesAtTheEnd = std::atexit([] { get().close(); });
        if (working_ == wanted || isClosed_) return;
        std::erase_if(workers_, [](const auto& worker) { return worker.wait_for(0s) == std::future_status::ready; });
        workers_.push_back(std::async(std::launch::async, [this] { work(); }));
        // Counted under the caller's lock, so the new worker can't count itself off first.
        ++working_;
    }

    void close() {
        isClosed_ = true;
        awaitAll();
    }

    // Until nothing is left to begin.
    void work() {
        std::unique_lock lock(mutex_);
        const auto next = [this] { return std::ranges::find(jobs_, false, &Job::isBegun); };
        while (!isClosed_ && next() != jobs_.end()) run(next(), lock);
        // The lock is held since the last search, so a job added later finds the lower count and
        // hires again.
        --working_;
    }

    // Needs the lock, gives it up during `make`, and returns with it held. `isBegun` keeps other
    // threads from taking the same job.
    void run(Jobs::iterator job, std::unique_lock<std::mutex>& lock) {
        job->isBegun = true;
        lock.unlock();
        job->make();
        lock.lock();
        jobs_.erase(job);
        isMade_.notify_all();
    }

    std::mutex mutex_;
    std::condition_variable isMade_;
    Jobs jobs_;  // the most urgent first
    std::vector<std::future<void>> workers_;
    unsigned working_ = 0;
    std::atomic<bool> isClosed_ = false;
};

}  // namespace

void announcePicture(const std::string& file, PixelSize size, std::function<void()> make) {
    Workshop::get().add(file, size, std::move(make));
}

std::optional<PixelSize> sizeOfComingPicture(const std::string& file) {
    return Workshop::get().sizeOf(file);
}

void hurryPicture(const std::string& file) {
    Workshop::get().hurry(file);
}

void awaitPicture(const std::string& file) {
    Workshop::get().await(file);
}

void awaitAllPictures() {
    Workshop::get().awaitAll();
}

}  // namespace engine
