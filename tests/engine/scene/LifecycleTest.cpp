/*
 * Checks when nodes and components get their callbacks and what destruction does at different
 * moments of a frame. Most tests build a small tree of Probe components, run frames with Step and
 * compare the string from Probe::Take with an exact order. Take empties the journal, so a
 * comparison covers only what happened since the previous one, and some tests call it just to drop
 * the setup. Code placed in Probe::during changes the tree from inside a callback.
 */
#include <gmock/gmock.h>

#include <algorithm>

#include "Probe.h"
#include "Zevrin.CoreModule/Errors.h"
#include "Zevrin.CoreModule/ListenerList.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Time.h"
#include "support/core/LogCapture.h"

namespace engine {
namespace {

// The search resumes one character after the start of a match, so overlapping matches count too:
// "aa" occurs twice in "aaa".
int Count(const std::string& text, const std::string& part) {
    int count = 0;
    for (size_t at = text.find(part); at != std::string::npos; at = text.find(part, at + 1)) ++count;
    return count;
}

TEST(Lifecycle, CallbacksComeInOrder) {
    Probe* a = Probe::On("a");
    Probe* b = Probe::On("b", a->GetNode());
    EXPECT_EQ(Probe::Take(), "a.create a.enable b.create b.enable ");
    Step();
    EXPECT_EQ(Probe::Take(), "a.start b.start a.update b.update a.late b.late ");

    // Hiding a also disables b below it, but b's node keeps its own active flag.
    a->SetActive(false);
    Step();
    EXPECT_EQ(Probe::Take(), "a.disable b.disable ");
    EXPECT_TRUE(b->GetNode()->IsActive());
    EXPECT_FALSE(b->GetNode()->IsActiveInHierarchy());

    // b is switched off while its parent is hidden, which causes no callback. When a returns, b
    // therefore stays silent, and a is not started a second time.
    b->SetEnabled(false);
    a->SetActive(true);
    Step();
    EXPECT_EQ(Probe::Take(), "a.enable a.update a.late ");

    a->GetNode()->Destroy();
    // b is already disabled, so it gets only its destroy, after that of its parent.
    EXPECT_EQ(Probe::Take(), "a.disable a.destroy b.destroy ");
}

TEST(Lifecycle, AComponentThatWasNeverActiveIsCreatedButNotStarted) {
    Node* hidden = Node::Create("hidden");
    hidden->SetActive(false);
    Probe* probe = Probe::On("a", hidden);
    Step();
    EXPECT_EQ(Probe::Take(), "a.create ");

    // At the root no hidden parent is left above the node, so the enable and start it missed now
    // follow.
    probe->GetNode()->SetParent(nullptr);
    Step();
    EXPECT_EQ(Probe::Take(), "a.enable a.start a.update a.late ");
}

TEST(Lifecycle, AComponentAddedDuringAFrameStartsBeforeTheNextUpdates) {
    Probe* a = Probe::On("a");
    // The condition limits the addition to the first frame; otherwise the second would add another
    // b.
    a->during["update"] = [] {
        if (Time::FrameCount() == 1) Probe::On("b");
    };
    Step();
    // b is created and enabled on the spot but gets neither start, update nor late in this frame.
    // Its start opens the next one.
    EXPECT_EQ(Probe::Take(), "a.create a.enable a.start a.update b.create b.enable a.late ");
    Step();
    EXPECT_EQ(Probe::Take(), "b.start a.update b.update a.late b.late ");
}

TEST(Lifecycle, ADormantTreeIsCreatedFromTheLeavesAndEnabledFromTheTop) {
    Node* root = Node::CreateDormant("a");
    root->Add<Probe>();
    Probe::On("b", root);
    // This node is dormant itself, so waking the root must leave it silent: its name never shows
    // up in the journal.
    Node::CreateDormant("template", root)->Add<Probe>();
    Step();
    EXPECT_EQ(Probe::Take(), "");
    root->Wake();
    EXPECT_EQ(Probe::Take(), "b.create a.create a.enable b.enable ");
}

// Runs all 24 pairs of callback and victim. Whichever node goes, each of the four probes must be
// destroyed exactly once, and enables and disables must balance.
TEST(Lifecycle, AnyNodeMayBeDestroyedFromAnyCallback) {
    for (const std::string callback : {"enable", "start", "update", "late", "disable", "destroy"}) {
        for (const std::string victim : {"parent", "self", "sibling", "child"}) {
            SCOPED_TRACE(victim + " from " + callback);
            Node* parent = Probe::On("parent")->GetNode();
            // Hidden during the setup, so that the first enable of self comes only after its
            // callback code has been set.
            parent->SetActive(false);
            Probe* self = Probe::On("self", parent);
            Probe::On("child", self->GetNode());
            Probe::On("sibling", parent);
            const Ref<Node> root = parent;
            const Ref<Node> target = victim == "parent" ? parent : parent->FindDescendant(victim);
            self->during[callback] = [target] {
                if (target) target->Destroy();
            };

            parent->SetActive(true);
            Step();
            // Hiding the root and then destroying self brings on the disable and destroy
            // callbacks, which the frame alone does not cause. After both, the target must be gone
            // in each case.
            if (root) root->SetActive(false);
            if (Node* left = root ? root->Find("self") : nullptr) left->Destroy();
            EXPECT_FALSE(target);
            if (root) root->Destroy();
            Step();

            const std::string journal = Probe::Take();
            EXPECT_EQ(Count(journal, ".destroy"), 4) << journal;
            EXPECT_EQ(Count(journal, ".enable"), Count(journal, ".disable")) << journal;
            EXPECT_EQ(Scene::LiveNodeCount() + Scene::LiveComponentCount(), 0);
        }
    }
}

// References turn empty at once, while the memory stays valid until the frame ends. That is why
// the raw probe pointer can still be used below.
TEST(Lifecycle, ADestroyedNodeIsRemovedAtOnceAndFreedAfterTheFrame) {
    Node* parent = Node::Create("parent");
    Probe* probe = Probe::On("a", parent);
    const Ref<Probe> ref = probe;
    probe->GetNode()->Destroy();
    EXPECT_FALSE(ref);
    EXPECT_EQ(parent->ChildCount(), 0);

    // Calls on the destroyed node have no effect.
    Probe::Take();
    // Whatever is attached to a destroyed node is destroyed as well, so both references end up
    // empty and b is not even created.
    const Ref<Probe> late = Probe::On("b", probe->GetNode());
    const Ref<Node> moved = Node::Create("c");
    moved->SetParent(probe->GetNode());
    probe->GetNode()->SetParent(parent);
    probe->GetNode()->SetAsLastSibling();
    EXPECT_FALSE(late || moved);
    EXPECT_EQ(Probe::Take(), "");
    // Counts parent, a, b and c; the step frees the last three.
    EXPECT_EQ(Scene::LiveNodeCount(), 4);
    Step();
    EXPECT_EQ(Scene::LiveNodeCount(), 1);
}

TEST(Lifecycle, AComponentMayRemoveItselfInItsUpdate) {
    Probe* probe = Probe::On("a");
    Node* node = probe->GetNode();
    // The running function is stored in the probe it destroys, so the probe must outlive the
    // callback.
    probe->during["update"] = [probe] { probe->DestroyComponent(); };
    Probe::Take();
    Step(0.1f, 2);
    EXPECT_EQ(Probe::Take(), "a.start a.update a.disable a.destroy ");
    EXPECT_EQ(node->Get<Probe>(), nullptr);
}

TEST(Lifecycle, AnExceptionIsLoggedAndTheFrameGoesOn) {
    LogCapture log;
    Probe::On("a")->during["update"] = [] { throw ArgumentError("boom"); };
    Probe::On("b");
    Step();
    EXPECT_TRUE(log.TakeError("boom (in Probe::OnUpdate of a)"));
    // The probe writes its note before it throws, so a.update is listed. The exception costs a
    // neither its late callback nor b its update.
    EXPECT_THAT(Probe::Take(), testing::EndsWith("a.update b.update a.late b.late "));
}

TEST(Lifecycle, HooksRunInPhaseOrderUntilTheirOwnerIsDestroyed) {
    Probe* probe = Probe::On("a");
    const auto note = [](const char* text) { return [text] { Probe::Journal::Instance().text += text; }; };
    // Added in another order than the phases run, so the result cannot come from the order of
    // addition. Only the animation hook has an owner, and it alone disappears with the probe.
    Engine::Instance().AddHook(Phase::Draw, nullptr, note("draw "));
    Engine::Instance().AddHook(Phase::Animation, probe, note("animate "));
    Engine::Instance().AddHook(Phase::Input, nullptr, note("input "));
    Probe::Take();
    Step();
    EXPECT_EQ(Probe::Take(), "input a.start a.update animate a.late draw ");
    probe->DestroyComponent();
    Step();
    EXPECT_EQ(Probe::Take(), "a.disable a.destroy input draw ");
}

TEST(SceneLoad, ReplacesTheOldSceneWithinSomeFramesExceptForLastingNodes) {
    const Ref<Node> old = Node::Create("old");
    // Starts as a child of the old node and must still outlive it.
    const Ref<Node> kept = Node::Create("kept", old.Get());
    kept->KeepAcrossScenes();
    const Ref<Scene> before = &Scene::Current();
    int loads = 0;
    Scene::Loaded().Add(nullptr, [&] { ++loads; });

    // The second load replaces this one, which counts as done at once although its function never
    // runs.
    const auto abandoned = Scene::Load("never", [] { FAIL(); });
    const auto load = Scene::Load("map", [] { Node::Create("ground"); });
    EXPECT_TRUE(abandoned->done);
    Step();
    // The switch takes two steps: after the first the old scene is still whole, after the second
    // it is gone.
    EXPECT_TRUE(old && !load->done);
    Step();
    EXPECT_TRUE(load->done && kept && !old && !before);
    EXPECT_EQ(loads, 1);
    EXPECT_EQ(Scene::Current().Name(), "map");
    // The two are kept and ground.
    EXPECT_EQ(Scene::LiveNodeCount(), 2);
}

TEST(Lifecycle, AComponentMayListenOnlyWhileItIsShown) {
    // The using declaration makes the function callable from the test.
    struct Hearer : Component {
        using Component::ListenOnlyWhileShown;
        void Hear() { ++heard; }
        int heard = 0;
    };
    Runtime client;
    Node* window = Node::Create("window");
    Hearer* always = window->Add<Hearer>();
    Hearer* shown = window->Add<Hearer>();
    shown->ListenOnlyWhileShown();
    ListenerList<Hearer> list;
    list.Add(always);
    list.Add(shown);
    // Three notifications, the second while the window is hidden: one listener hears all three,
    // the other two.
    for (const bool active : {true, false, true}) {
        window->SetActive(active);
        list.Notify(&Hearer::Hear);
    }
    EXPECT_EQ(always->heard, 3);
    EXPECT_EQ(shown->heard, 2);
}

// Leaving the block destroys the Runtime and with it the probe, even one kept across scenes. Its
// destroy callback still reads the Journal singleton, so that must live longer than the probe.
TEST(Lifecycle, ComponentsAreDestroyedBeforeTheirClientsSingletons) {
    std::string journal;
    {
        Runtime client;
        Probe* probe = Probe::On("a");
        probe->GetNode()->KeepAcrossScenes();
        // The note for destroy is written before this code runs and is thus part of the text.
        // Outside of quitting the journal would stay empty and the test would fail.
        probe->during["destroy"] = [&] { journal = Engine::Instance().IsQuitting() ? Probe::Take() : ""; };
    }
    EXPECT_EQ(journal, "a.create a.enable a.disable a.destroy ");
}

}  // namespace
}  // namespace engine
