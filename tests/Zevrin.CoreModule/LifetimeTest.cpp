/*
 * Tests what happens when objects end while others still use them. References become empty once
 * their target ends, and listener lists survive changes, failures and even their own destruction
 * during a notification. Events reach their handlers despite exceptions, and singletons belong to
 * the current runtime, which destroys them in an order that respects their use of each other.
 */
#include "Zevrin.CoreModule/Lifetime.h"

#include <gtest/gtest.h>

#include <functional>
#include <memory>
#include <string>

#include "Zevrin.CoreModule/Errors.h"
#include "Zevrin.CoreModule/Events.h"
#include "Zevrin.CoreModule/ListenerList.h"
#include "Zevrin.CoreModule/Runtime.h"
#include "support/core/LogCapture.h"

namespace zevrin {
namespace {

struct Listener {
    virtual void OnEvent(std::string& heard) = 0;
};

// Adds its name to the heard text before it runs the optional action, so a probe that removes
// itself or throws is still recorded.
struct Probe : Tracked, Listener {
    explicit Probe(char name) : name(name) {}
    void OnEvent(std::string& heard) override {
        heard += name;
        if (then) then();
    }
    using Tracked::Expire;
    using Tracked::Renew;

    char name;
    std::function<void()> then;
};

std::string Notify(ListenerList<Listener>& list) {
    std::string heard;
    list.Notify(&Listener::OnEvent, heard);
    return heard;
}

TEST(Ref, IsEmptyAfterItsObjectEnds) {
    auto deleted = std::make_unique<Probe>('a');
    Probe expired('b'), renewed('c');
    // The three objects end in different ways: by deletion, by Expire and by Renew. All old
    // references become empty, but only a renewed object can be referenced again, as the last two
    // checks show.
    Ref<Probe> refs[] = {deleted.get(), &expired, &renewed};
    EXPECT_EQ(refs[0]->name, 'a');

    deleted.reset();
    expired.Expire();
    renewed.Renew();
    const LogCapture log;
    for (const auto& ref : refs) {
        EXPECT_FALSE(ref);
        EXPECT_THROW((void)ref->name, NullReferenceError);
    }
    // Each of the three failed accesses logs one warning with a call stack.
    EXPECT_EQ(log.Count(LogLevel::Warn, "\n  at "), 3) << "without the stack, nobody finds the place";
    EXPECT_FALSE(Ref<Probe>(&expired));
    EXPECT_TRUE(Ref<Probe>(&renewed));
}

TEST(ListenerList, AllowsChangesDuringANotification) {
    ListenerList<Listener> list;
    Probe a('a'), b('b'), d('d'), late('e');
    auto c = std::make_unique<Probe>('c');
    // The second entry for a is ignored. Notify runs from the newest listener to the oldest, hence
    // "dcba".
    for (Probe* probe : {&a, &b, c.get(), &d, &a}) list.Add(probe);
    EXPECT_EQ(Notify(list), "dcba");

    // During the round, b is removed and c is destroyed without being removed, so neither is
    // called. The late one joins from the next round on, which gives "da" now and "ae" afterwards.
    d.then = [&] {
        list.Remove(&d);
        list.Remove(&b);
        c.reset();
        list.Add(&late);
    };
    EXPECT_EQ(Notify(list), "da");
    std::string heard;
    list.NotifyInOrder(&Listener::OnEvent, heard);
    EXPECT_EQ(heard, "ae");
    EXPECT_EQ(list.Count(), 2u);
}

TEST(ListenerList, MayBeDestroyedByAListener) {
    auto list = std::make_unique<ListenerList<Listener>>();
    Probe a('a'), b('b');
    list->Add(&a);
    list->Add(&b);
    // The list is gone when b returns, so the loop must stop without touching it again; a is not
    // reached.
    b.then = [&] { list.reset(); };
    EXPECT_EQ(Notify(*list), "b");
}

struct Alarm {
    int& heard;
};

// Two handlers for one event. Both count before they throw, so a total of 2 shows that the first
// failure did not stop the second.
ON(Alarm) {
    ++event.heard;
    throw Error("deaf");
}
ON(Alarm) {
    ++event.heard;
    throw Error("deaf");
}

TEST(ListenerList, AFailingListenerDoesNotStopTheOthers) {
    LogCapture log;
    log.ExpectError("Error: deaf (in Probe)");
    log.ExpectError("Error: deaf (in Alarm)");
    ListenerList<Listener> list;
    Probe a('a'), b('b'), c('c');
    for (Probe* probe : {&a, &b, &c}) list.Add(probe);
    b.then = [] { throw Error("deaf"); };
    EXPECT_EQ(Notify(list), "cba");
    std::string heard;
    // Only c returns false, so the round goes on; b throws, which counts as not taken; a returns
    // true and ends it.
    const auto takes = [&](Listener& listener) { return listener.OnEvent(heard), &listener != &c; };
    EXPECT_TRUE(list.NotifyUntil(takes));
    EXPECT_EQ(heard, "cba");

    int handlers = 0;
    Raise(Alarm{handlers});
    EXPECT_EQ(handlers, 2);
}

struct Counter : Singleton<Counter> {
    int value = 0;
};

struct CounterUser : Singleton<CounterUser> {
    // Using Counter here creates it first, so it must outlive this object; the destructor checks
    // that.
    CounterUser() { Counter::Instance(); }
    ~CounterUser() { EXPECT_NE(Counter::TryInstance(), nullptr); }
};

TEST(Runtime, SeparatesClientsAndDestroysSingletonsBeforeThoseThatTheyUse) {
    Counter::Instance().value = 1;
    Runtime& first = Runtime::Current();
    {
        // A new runtime becomes the current one and has its own singletons, so its counter starts
        // at 0.
        Runtime second;
        CounterUser::Instance();
        EXPECT_EQ(Counter::Instance().value, 0);
        // Switches back to the first runtime until the block ends. The scope is destroyed before
        // the second runtime, being declared later.
        Runtime::Scope scope(first);
        EXPECT_EQ(Counter::Instance().value, 1);
    }
    EXPECT_EQ(&Runtime::Current(), &first);
    // TryInstance creates nothing, and the first runtime never had this singleton.
    EXPECT_EQ(CounterUser::TryInstance(), nullptr);
}

}  // namespace
}  // namespace zevrin
