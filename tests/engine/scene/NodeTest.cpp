/*
 * Checks the node tree: the order of siblings, walks and searches, the transforms that pass from
 * parents to children, and events tied to the life of a node. Small trees with one-letter names
 * let a test state an order as a string. The world matrices are also compared with a plain
 * recomputation over thousands of random changes. Positions are compared through IsAt, which
 * allows for rounding.
 */
#include <gmock/gmock.h>

#include <random>

#include <glm/gtc/matrix_transform.hpp>
#include <glm/gtc/quaternion.hpp>

#include "Probe.h"
#include "Zevrin.CoreModule/Errors.h"

namespace engine {
namespace {

std::string Names(const Node* parent) {
    std::string names;
    for (const Node* child : parent->Children()) names += child->Name();
    return names;
}

// Makes one child per character, named by it, in the order of the string.
Node* WithChildren(const std::string& letters) {
    Node* parent = Node::Create("parent");
    for (const char letter : letters) Node::Create({letter}, parent);
    return parent;
}

// Accepts a distance below 0.01. A NaN in any part fails, since comparisons with NaN are false.
MATCHER_P3(IsAt, x, y, z, "") {
    *result_listener << arg.x << ' ' << arg.y << ' ' << arg.z;
    return glm::length(arg - Vec3(x, y, z)) < 1e-2f;
}

// The steps give bcda, then dbca, as the index -5 is clamped to 0. Setting the parent that b
// already has changes nothing.
TEST(Node, SiblingOrderAndParents) {
    Node* parent = WithChildren("abcd");
    parent->Find("a")->SetAsLastSibling();
    parent->Find("d")->SetSiblingIndex(-5);
    parent->Find("b")->SetParent(parent);
    EXPECT_EQ(Names(parent), "dbca");
    EXPECT_EQ(parent->Find("c")->SiblingIndex(), 2);
    EXPECT_THROW(parent->Child(4), IndexOutOfRangeError);
    // A parent below its own child would close a loop.
    EXPECT_THROW(parent->SetParent(parent->Child(0)), ArgumentError);
}

TEST(Node, AWalkSurvivesChangesToTheChildren) {
    // Each case pairs the children expected in the walk with a change made at every visit. No
    // child may come twice, and new clones must not be visited, or the walk would never end.
    const std::pair<std::string, std::function<void(Node*, Node*)>> cases[] = {
        {"abcd", [](Node*, Node* child) { child->Destroy(); }},
        {"abcd", [](Node*, Node* child) { child->SetAsFirstSibling(); }},
        {"abcd", [](Node*, Node* child) { child->SetAsLastSibling(); }},
        {"abcd", [](Node* parent, Node* child) { child->Clone(parent); }},
        {"abd",
         [](Node* parent, Node* child) {
             // c is destroyed before the walk reaches it and is left out.
             if (child->Name() == "b") parent->Find("c")->Destroy();
         }},
        {"abcd",
         [](Node* parent, Node* child) {
             // a has already been visited; removing it shifts the remaining children, yet d must
             // not be skipped.
             if (child->Name() == "c") parent->Find("a")->Destroy();
         }},
        {"a", [](Node* parent, Node*) { parent->DestroyChildren(); }},
    };
    for (const auto& [expected, change] : cases) {
        Node* parent = WithChildren("abcd");
        std::string visited;
        for (Node* child : parent->Children()) {
            visited += child->Name();
            change(parent, child);
        }
        EXPECT_EQ(visited, expected);
    }
}

TEST(Node, SearchesByNameAndByAnyBaseType) {
    // Not a Component, so the searches must find it through the other base of Key.
    struct Pressable {
        virtual ~Pressable() = default;
    };
    struct Key : Component, Pressable {};
    Node* root = WithChildren("ab");
    Key* hidden = Node::Create("x", root->Find("a"))->Add<Key>();
    Key* shown = Node::Create("x", root->Find("b"))->Add<Key>();
    root->Find("a")->SetActive(false);

    EXPECT_EQ(root->Find("b/x"), shown->GetNode());
    // Find looks only at direct children unless it gets a path; x lies one level deeper.
    EXPECT_EQ(root->Find("x"), nullptr);
    // By default FindDescendant includes inactive nodes, and a comes before b. FindInChildren
    // below skips them by default.
    EXPECT_EQ(root->FindDescendant("x"), hidden->GetNode());
    EXPECT_EQ(root->FindDescendant("x", Inactive::Skip), shown->GetNode());
    EXPECT_EQ(root->FindInChildren<Pressable>(), shown);
    EXPECT_THAT(root->AllInChildren<Pressable>(Inactive::Include), testing::ElementsAre(hidden, shown));

    Node* leaf = Node::Create("leaf", hidden->GetNode());
    EXPECT_EQ(leaf->FindInParents<Key>(), hidden);
    EXPECT_EQ(leaf->FindInParents<Key>(Inactive::Skip), nullptr);
    // Require looks only at the node itself, not at its parents.
    EXPECT_THROW(leaf->Require<Key>(), NullReferenceError);
}

float LargestPart(const Mat4& matrix) {
    float largest = 0;
    for (int i = 0; i < 16; ++i) largest = std::max(largest, std::abs(matrix[i / 4][i % 4]));
    return largest;
}

// Applies 20000 random changes to up to 16 tracked nodes and after each one reads a random node,
// so caches grow stale for varying spans before they are used. The fixed seed makes a failing turn
// repeatable.
TEST(Node, CachedWorldMatricesAreCorrectAfterAnyOrderOfChanges) {
    struct Known {
        Ref<Node> node;
        uint32_t version = 0;
        Mat4 turn{1};
    };
    std::mt19937 random(1);
    std::vector<Known> nodes(16);
    const auto any = [&]() -> Known& {
        Known& known = nodes[random() % nodes.size()];
        // A slot empties when its node or an ancestor is destroyed. The new entry also resets the
        // recorded version and matrix.
        if (!known.node) known = {Node::Create("node")};
        return known;
    };
    const auto anyVector = [&] { return Vec3(random() % 9, random() % 9, random() % 9); };
    for (int turn = 0; turn < 20000; ++turn) {
        Node* node = any().node.Get();
        // The ranges set the odds: of 60 values one destroys, one clones, ten change the parent
        // and 32 set the local position.
        const int action = random() % 60;
        if (action == 0) {
            node->Destroy();
        } else if (action == 1) {
            nodes[random() % nodes.size()] = {node->Clone(node->Parent())};
        } else if (action < 12) {
            Node* parent = any().node.Get();
            // Skips a new parent that lies below the node, which would form a loop.
            if (!parent->IsWithin(node)) node->SetParent(parent, action % 2 ? Keep::World : Keep::Local);
        } else if (action < 14) {
            node->SetParent(nullptr);
        } else if (action < 16) {
            node->SetActive(!node->IsActive());
        } else if (action < 20) {
            node->SetLocalRotation(Euler(anyVector() * 40.0f));
        } else if (action < 24) {
            // The scale is 0.5, 1 or 1.5 and thus never zero, so world positions can be turned
            // back into local ones.
            node->SetLocalScale(0.5f + float(random() % 3) * 0.5f);
        } else if (action < 28) {
            node->SetPosition(anyVector());
        } else {
            node->SetLocalPosition(anyVector());
        }

        Known& read = any();
        Mat4 expected(1);
        // Climbs to the root and puts each ancestor's matrix on the left, so a point is scaled,
        // rotated and moved by the node itself first.
        for (const Node* up = read.node.Get(); up; up = up->Parent()) {
            const Mat4 place = glm::translate(Mat4(1), up->LocalPosition());
            expected = glm::scale(place * glm::mat4_cast(up->LocalRotation()), up->LocalScale()) * expected;
        }
        // Rounding errors grow with the numbers, so the limit does too.
        const float tolerance = 1e-4f * (1 + LargestPart(expected));
        ASSERT_LT(LargestPart(read.node->WorldMatrix() - expected), tolerance) << "turn " << turn;
        // Without the translation column only rotation and scale remain. While the version stays
        // the same, this part must equal the one recorded; a change of version records it anew.
        expected[3] = {};
        if (const uint32_t version = read.node->TurnVersion(); version != std::exchange(read.version, version)) {
            read.turn = expected;
        }
        ASSERT_LT(LargestPart(read.turn - expected), tolerance) << "turn " << turn;
    }
}

TEST(Node, TheWorldTransformFollowsEveryAncestor) {
    Node* unit = Node::Create("unit");
    Node* hand = Node::Create("hand", Node::Create("body", unit));
    hand->SetLocalPosition({1, 2, 0});
    EXPECT_THAT(hand->Position(), IsAt(1, 2, 0));

    // The rotation by 90° lays the figure on the ground: its up direction becomes +z. The second rotation also mirrors
    // it along x.
    unit->SetLocalPosition({5, 0, 5});
    const uint32_t version = hand->TurnVersion();
    unit->SetLocalPosition({10, 0, 10});
    EXPECT_EQ(hand->TurnVersion(), version);
    unit->SetLocalRotation(Euler(90, 0, 0));
    // The rotation takes (1, 2, 0) to (1, 0, 2), and adding (10, 0, 10) gives the result.
    EXPECT_THAT(hand->Position(), IsAt(11, 0, 12));
    EXPECT_NE(hand->TurnVersion(), version);
    unit->SetLocalRotation(Euler(-90, 180, 0));
    unit->SetLocalScale(2);
    // Scaled to (2, 4, 0), turned about x to (2, 0, -4), then about y to (-2, 0, 4), and moved by
    // (10, 0, 10).
    EXPECT_THAT(hand->Position(), IsAt(8, 0, 14));
    EXPECT_THAT(hand->ToLocal(hand->ToWorld({3, 4, 5})), IsAt(3, 4, 5));

    const Vec3 tip = hand->ToWorld({1, 1, 1});
    hand->SetParent(nullptr, Keep::World);
    EXPECT_THAT(hand->ToWorld({1, 1, 1}), IsAt(tip.x, tip.y, tip.z));
    hand->SetParent(unit);
    hand->SetPosition({5, 6, 7});
    EXPECT_THAT(hand->Position(), IsAt(5, 6, 7));

    unit->SetLocalScale(0);
    // A zero scale has no inverse. Multiplying by zero yields zero for finite numbers but NaN for
    // infinity or NaN, so this only asks for a finite result.
    EXPECT_THAT(hand->ToLocal({1, 1, 1}) * 0.0f, IsAt(0, 0, 0));
}

TEST(Math, EulerAnglesSurviveTheConversionToARotation) {
    // With x at 90 or 270 the y and z turns share one axis and cannot be told apart; those cases
    // have z = 0.
    for (const Vec3 angles :
         {Vec3(10, 20, 30), Vec3(90, 0, 0), Vec3(270, 180, 0), Vec3(0, 270, 0), Vec3(350, 0, 181)}) {
        EXPECT_THAT(EulerAngles(Euler(angles)), IsAt(angles.x, angles.y, angles.z));
    }
    EXPECT_THAT(EulerAngles(LookRotation({1, 0, 0})), IsAt(0, 90, 0));
    // Looking straight down is the special case where the view direction is parallel to the y
    // axis.
    EXPECT_THAT(LookRotation({0, -1, 0}) * Vec3(0, 0, 1), IsAt(0, -1, 0));
}

TEST(Event, HandlersMayChangeTheEventAndEndTheirOwners) {
    Event<int> event;
    Node* first = Node::Create("first");
    Node* second = Node::Create("second");
    Node* third = Node::Create("third");
    std::string calls;
    // The first handler ends its own owner and still runs to its end. The handlers of second and
    // third are dropped within the same call, while the added one waits for the next.
    event.Add(first, [&](int value) {
        calls += "first" + std::to_string(value);
        first->Destroy();
        second->Destroy();
        event.Remove(third);
        event.Add(nullptr, [&] { calls += " added"; });
    });
    event.Add(second, [&] { calls += " second"; });
    event.Add(third, [&] { calls += " third"; });
    event(1);
    EXPECT_EQ(calls, "first1");
    event(2);
    EXPECT_EQ(calls, "first1 added");

    const Callback<> callback(third, [] { FAIL(); });
    third->Destroy();
    // A callback whose owner is destroyed does nothing.
    callback();
}

}  // namespace
}  // namespace engine
