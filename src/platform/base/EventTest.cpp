/*
 * Checks what a raise does when its handlers change the event, release their owner, throw or
 * destroy the event. Listeners append their name and the raised value to one shared string, so a
 * single comparison shows which handlers ran and in which order. `_then` lets a test act from
 * inside a running handler.
 */
#include "platform/base/Event.h"
#include "platform/base/Owned.h"
#include "tests/support/ExpectedLog.h"

namespace platform {
namespace {

struct Listener : Tracked {
    explicit Listener(std::string name, std::string& calls) : _name(std::move(name)), _calls(calls) {}
    void OnRaised(int value) {
        _calls += _name + std::to_string(value) + " ";
        if (_then) _then();
    }
    std::string _name;
    std::string& _calls;
    std::function<void()> _then;
};

// `calls` comes before the listeners because they keep a reference to it.
struct EventTest : testing::Test {
    std::string calls;
    Event<int> event;
    Owned<Listener> a = MakeOwned<Listener>("a", calls);
    Owned<Listener> b = MakeOwned<Listener>("b", calls);
};

TEST_F(EventTest, ARaiseWorksOnTheHandlersPresentAtItsStart) {
    event.Add<&Listener::OnRaised>(a.get());
    event.Add<&Listener::OnRaised>(b.get());
    // The raise has pinned the list, so the first change copies it and b still runs from the old
    // one. The new list is a, a, which gives "a2 a2 ".
    a->_then = [&] {
        event.Remove<&Listener::OnRaised>(b.get());
        event.Add<&Listener::OnRaised>(a.get());
        a->_then = nullptr;
    };
    event.Raise(1);
    EXPECT_EQ(calls, "a1 b1 ");
    event.Raise(2);
    EXPECT_EQ(calls, "a1 b1 a2 a2 ");
}

TEST_F(EventTest, AHandlerAddedTwiceRunsTwiceAndTheLastOneIsRemovedFirst) {
    event.Add<&Listener::OnRaised>(a.get());
    event.Add<&Listener::OnRaised>(b.get());
    event.Add<&Listener::OnRaised>(a.get());
    event.Raise(1);
    event.Remove<&Listener::OnRaised>(a.get());
    event.Raise(2);
    EXPECT_EQ(calls, "a1 b1 a1 a2 b2 ");
    event.Remove<&Listener::OnRaised>(a.get());
    // No handler of a is left by now, so this call changes nothing.
    event.Remove<&Listener::OnRaised>(a.get());
    event.Raise(3);
    EXPECT_EQ(calls, "a1 b1 a1 a2 b2 b3 ");
}

TEST_F(EventTest, HandlerMayReleaseItsOwner) {
    event.Add<&Listener::OnRaised>(a.get());
    event.Add<&Listener::OnRaised>(b.get());
    const Handle<Listener> handle = a.get();
    a->_then = [&] { a = nullptr; };
    event.Raise(1);
    EXPECT_FALSE(handle);
    event.Raise(2);  // released but not yet freed: still called this frame
    EXPECT_EQ(calls, "a1 b1 a2 b2 ");
    // Sets `freed`, which a raise checks before each call; until then only `gone` was set.
    FreeReleased();
    event.Raise(3);
    EXPECT_EQ(calls, "a1 b1 a2 b2 b3 ");
}

TEST_F(EventTest, AnErrorInOneHandlerIsLoggedAndTheNextOneRuns) {
    test::ExpectError("an event handler of Listener failed: no such cell");
    test::ExpectError("an event handler of EventTest");
    event.Add<&Listener::OnRaised>(a.get());
    event.Add<&Listener::OnRaised>(b.get());
    event.Add(b.get(), [](int) { throw std::runtime_error("nor such a bag"); });
    // `OnRaised` appends to `calls` before it runs `_then`, so "a1 " is there despite the
    // exception.
    a->_then = [] { throw std::runtime_error("no such cell"); };
    event.Raise(1);
    EXPECT_EQ(calls, "a1 b1 ");
}

TEST_F(EventTest, EventMayBeDestroyedDuringARaise) {
    auto shortLived = std::make_unique<Event<int>>();
    shortLived->Add<&Listener::OnRaised>(a.get());
    shortLived->Add<&Listener::OnRaised>(b.get());
    // Destroys the event inside its own raise; the pin keeps the handler list alive, so b is still
    // called.
    a->_then = [&] { shortLived = nullptr; };
    shortLived->Raise(1);
    EXPECT_EQ(calls, "a1 b1 ");
}

}  // namespace
}  // namespace platform
