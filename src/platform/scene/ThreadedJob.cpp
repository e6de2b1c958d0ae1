/*
 * Runs ThreadFunction on a thread of its own and reports back by polling: Run sets _isDone, and
 * the next Update then calls OnFinished on its caller's thread. runningJobs lets WaitForAll block
 * until no job is running.
 */
#include "platform/scene/ThreadedJob.h"

#include "platform/scene/Routine.h"

#include <stdexcept>
#include <system_error>

namespace platform {
namespace {

std::atomic<int> runningJobs = 0;

}  // namespace

void ThreadedJob::WaitForAll() {
    while (const int running = runningJobs) runningJobs.wait(running);
}

void ThreadedJob::Start() {
    if (weak_from_this().expired()) throw std::logic_error("a job was started that MakeJob did not make");
    if (_thread.joinable() || _isDone) throw std::logic_error("a job was started twice");
    ++runningJobs;
    try {
        _thread = std::thread(&ThreadedJob::Run, this);
    } catch (const std::system_error& error) {
        // A thread that cannot be started counts as a finished job with an error, so Update still
        // calls OnFinished.
        _error = error.what();
        _isDone = true;
        --runningJobs;
    }
}

void ThreadedJob::Run() {
    try {
        ThreadFunction();
    } catch (const std::exception& error) {
        _error = error.what();
    } catch (...) {
        _error = "unknown error";
    }
    _isDone = true;
    --runningJobs;
    runningJobs.notify_all();
}

bool ThreadedJob::Update() {
    if (!_isDone) return false;
    OnFinished();
    return true;
}

Routine ThreadedJob::WaitFor() { return Wait(shared_from_this()); }

// Holds the job by value, which keeps it alive while the routine waits.
Routine ThreadedJob::Wait(std::shared_ptr<ThreadedJob> job) {
    while (!job->Update()) co_await NextFrame{};
}

void ThreadedJob::Stop() {
    if (!_thread.joinable()) throw std::logic_error("a job was stopped that does not run");
    Join();
    _error = "abort";
}

void ThreadedJob::Join() {
    _isStopping = true;
    _thread.join();
}

void ThreadedJob::Free(ThreadedJob* job) {
    // Destroying a joinable std::thread ends the program, so it is joined first.
    if (job->_thread.joinable()) job->Join();
    delete job;
}

}  // namespace platform
