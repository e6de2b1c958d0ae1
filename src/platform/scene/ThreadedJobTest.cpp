/*
 * Tests that a job's body runs on a worker thread, that its result or exception reaches the
 * polling thread, and that stopping or releasing a job ends its thread. Sum ends by itself, with
 * or without an error, while Endless runs until it is told to stop.
 */
#include "platform/scene/ThreadedJob.h"
#include "platform/scene/World.h"

#include <stdexcept>
#include <thread>

namespace platform {
namespace {

struct Sum : ThreadedJob {
    explicit Sum(bool fails = false) : _fails(fails) {}
    void ThreadFunction() override {
        worker = std::this_thread::get_id();
        // Thrown before the sum is made, so `result` keeps its 0 and the text turns up in
        // GetError.
        if (_fails) throw std::runtime_error("the disk is full");
        result = 2 + 3;
    }
    void OnFinished() override { finishedOn = std::this_thread::get_id(); }
    bool _fails;
    int result = 0;
    std::thread::id worker, finishedOn;
};

struct Endless : ThreadedJob {
    void ThreadFunction() override {
        while (!IsStopping()) std::this_thread::yield();
    }
};

struct Owner : Component {
    Routine Work(std::shared_ptr<Sum> job) {
        // The parameter is a shared pointer held by the coroutine, so the job is still there for
        // the next line.
        co_await job->WaitFor();
        result = job->result;
    }
    int result = 0;
};

TEST(ThreadedJobTest, RunsOnAWorkerAndFinishesOnThePollingThread) {
    for (const bool fails : {false, true}) {
        const auto job = MakeJob<Sum>(fails);
        job->Start();
        while (!job->Update()) std::this_thread::yield();
        EXPECT_NE(job->worker, std::this_thread::get_id());
        EXPECT_EQ(job->finishedOn, std::this_thread::get_id());
        EXPECT_EQ(job->result, fails ? 0 : 5);
        EXPECT_EQ(job->GetError(), fails ? "the disk is full" : "");
    }
}

TEST(ThreadedJobTest, WaitForResumesWhenDone) {
    World world;
    const auto owner = world.Make("owner")->Add<Owner>();
    const auto job = MakeJob<Sum>();
    job->Start();
    const RoutineHandle routine = owner->StartRoutine(owner->Work(job));
    while (!job->IsDone()) std::this_thread::yield();
    if (!routine.IsDone()) world.Frame(0.05);  // else the job was done before the routine began
    EXPECT_EQ(owner->result, 5);
}

TEST(ThreadedJobTest, StopAndReleaseJoinTheThread) {
    const auto job = MakeJob<Endless>();
    // Stop needs a started job, and Start works once.
    EXPECT_THROW(job->Stop(), std::logic_error);
    job->Start();
    EXPECT_THROW(job->Start(), std::logic_error);
    job->Stop();
    EXPECT_TRUE(job->IsDone());
    EXPECT_EQ(job->GetError(), "abort");
    // The temporary pointer dies at the end of this statement, so the deleter has to stop the loop
    // as well as join.
    MakeJob<Endless>()->Start();
}

}  // namespace
}  // namespace platform
