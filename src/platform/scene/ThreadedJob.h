#pragma once

#include <atomic>
#include <memory>
#include <string>
#include <thread>
#include <utility>

namespace platform {

class Routine;

/// A job that runs once on its own thread: writing a save, baking light, checking a roof. The main thread
/// creates it with `MakeJob`, polls it and frees it.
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

    /// If the thread cannot be started, the job is done at once, with an error.
    virtual void Start();
    /// Polls. Once the job is done it calls OnFinished and returns true; do not poll again.
    virtual bool Update();
    /// Polls once a frame until the job is done, and keeps it alive.
    Routine WaitFor();
    /// Requests cancellation and joins the thread. The job counts as done, with the error "abort".
    void Stop();

    /// Blocks until no job runs any more, for scripted runs.
    static void WaitForAll();

    bool IsDone() const { return _isDone; }
    /// Empty on success. Read it only once the job is done.
    const std::string& GetError() const { return _error; }

 protected:
    /// Runs on the worker. An exception becomes the job's error.
    virtual void ThreadFunction() {}
    /// On the main thread, also after an error.
    virtual void OnFinished() {}
    /// A long ThreadFunction checks this and returns early.
    bool IsStopping() const { return _isStopping; }

 private:
    template <class Job, class... Args>
    friend std::shared_ptr<Job> MakeJob(Args&&... args);

    static Routine Wait(std::shared_ptr<ThreadedJob> job);
    /// The deleter: joins the thread before the job's members are destroyed.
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
