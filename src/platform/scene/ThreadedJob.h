#pragma once

#include <atomic>
#include <memory>
#include <string>
#include <thread>
#include <utility>

namespace platform {

class Routine;

/// A piece of work that runs once on a thread of its own while the frames go on: writing a save, baking
/// light, checking a roof. Made by `MakeJob`, on the main thread, which also polls it and frees it.
///
///     auto job = MakeJob<SaveJob>(std::move(copy), path);
///     job->Start();
///     co_await job->WaitFor();
///     if (!job->GetError().empty()) …
///
/// The body may touch nothing but what the job owns or what never changes: no models, no scene objects, no
/// JSON node that the main thread holds as well.
class ThreadedJob : public std::enable_shared_from_this<ThreadedJob> {
 public:
    ThreadedJob() = default;
    ThreadedJob(const ThreadedJob&) = delete;
    ThreadedJob& operator=(const ThreadedJob&) = delete;
    virtual ~ThreadedJob() = default;

    /// A thread that cannot be started ends the job at once, with an error.
    virtual void Start();
    /// True once the body has ended, well or not; then OnFinished has run, on this thread. Not to be asked
    /// again.
    virtual bool Update();
    /// Asks once a frame and ends when the job has. It keeps the job alive.
    Routine WaitFor();
    /// Asks the body to end early and waits until it does. The job counts as done, with the error "abort".
    void Stop();

    /// Blocks until no job runs any more, for scripted runs.
    static void WaitForAll();

    bool IsDone() const { return _isDone; }
    /// What ended the body; empty when nothing went wrong. Only to be read once the job is done.
    const std::string& GetError() const { return _error; }

 protected:
    /// The body, on the worker. An error that leaves it becomes the error of the job.
    virtual void ThreadFunction() {}
    /// On the main thread, also after an error.
    virtual void OnFinished() {}
    /// A long body looks here now and then and returns when it is true.
    bool IsStopping() const { return _isStopping; }

 private:
    template <class Job, class... Args>
    friend std::shared_ptr<Job> MakeJob(Args&&... args);

    static Routine Wait(std::shared_ptr<ThreadedJob> job);
    /// The last holder lets go: the thread ends before anything that it uses does.
    static void Free(ThreadedJob* job);
    void Run();
    void Join();

    std::thread _thread;
    std::string _error;  // written before _isDone, read after it
    std::atomic<bool> _isDone = false;
    std::atomic<bool> _isStopping = false;
};

template <class Job, class... Args>
std::shared_ptr<Job> MakeJob(Args&&... args) {
    return std::shared_ptr<Job>(new Job(std::forward<Args>(args)...), &ThreadedJob::Free);
}

}  // namespace platform
