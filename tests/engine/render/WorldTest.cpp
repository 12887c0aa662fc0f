#include <gtest/gtest.h>

#include "engine/layout/LayoutTemplate.h"
#include "engine/render/Camera.h"
#include "engine/render/Collider.h"
#include "engine/render/ContactSensor.h"
#include "engine/render/Display.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/Physics.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Engine.h"
#include "engine/scene/Node.h"

namespace engine {
namespace {

/// The camera looks down on the point (10, 0, 20). One unit is 100 pixels wide on the screen.
class WorldTest : public testing::Test {
protected:
    WorldTest() {
        camera->GetNode()->SetLocalPosition({10, 13, 20});
        camera->GetNode()->SetLocalRotation(Euler(90, 0, 0));
        camera->orthographicSize = 3.6f;
    }

    static Node* Lying(const char* name, const Vec3& position, int layer = layers::kUnit) {
        Node* node = Node::Create(name);
        node->SetLocalPosition(position);
        node->SetLocalRotation(Euler(90, 0, 0));
        node->SetLayer(layer);
        return node;
    }

    /// Creates a sprite that is one unit wide. Tests recognise it by its red value, `mark`.
    SpriteRenderer* Marked(int mark, const Vec3& position, SortingLayer layer = SortingLayer::Player, int order = 0) {
        auto* renderer = Lying("sprite", position)->Add<SpriteRenderer>();
        renderer->sprite = square;
        renderer->color.r = float(mark) / 255;
        renderer->SetSortingLayer(layer);
        renderer->SetSortingOrder(order);
        return renderer;
    }

    static std::vector<int> DrawnMarks() {
        std::vector<int> marks;
        const auto vertices = Display::Instance().BuildFrame().Vertices();
        for (size_t i = 0; i < vertices.size(); i += 4) marks.push_back(vertices[i].color.r);
        return marks;
    }

    static CapsuleCollider* Body(const char* name, const Vec3& position, int layer = layers::kUnit) {
        auto* body = Lying(name, position, layer)->Add<CapsuleCollider>();
        body->height = 1.1f;
        body->radius = 0.35f;
        body->center = {0, 0.55f, 0};
        return body;
    }

    Camera* camera = Node::Create("MainCamera")->Add<Camera>();
    SpritePtr square = Sprite::Create(Bitmap(100, 100, Color32::White()), {}, PageGroup::World);
};

TEST_F(WorldTest, ScreenAndWorldConvertBothWays) {
    EXPECT_LT(glm::distance(camera->WorldToScreenPoint({11, 0, 22}), Vec3(740, 560, 13)), 0.01f);
    camera->GetNode()->SetLocalRotation(Euler(70, 20, 0));
    for (const bool orthographic : {true, false}) {
        camera->orthographic = orthographic;
        const Vec3 point{12, 0, 23};
        const Vec3 screen = camera->WorldToScreenPoint(point);
        EXPECT_LT(glm::distance(camera->ScreenToWorldPoint(screen), point), 0.001f);
        const Ray ray = camera->ScreenPointToRay(Vec2(screen));
        EXPECT_LT(glm::distance(ray.PointAt(glm::distance(ray.origin, point)), point), 0.001f);
    }
}

TEST_F(WorldTest, DrawsByLayerThenOrderThenDepthThenAge) {
    Marked(6, {10, 0, 20}, SortingLayer::Scnui, -9);
    Marked(5, {10, 1, 20}, SortingLayer::Player, 4000);
    Marked(3, {10, 0, 18}, SortingLayer::Player, 4000);
    Marked(4, {10, 0, 22}, SortingLayer::Player, 4000);
    Marked(2, {10, 5, 20}, SortingLayer::Player, -1);
    Marked(1, {10, 0, 20}, SortingLayer::Player, 9000)->SetSortingLayerName("ground");
    EXPECT_EQ(DrawnMarks(), (std::vector{1, 2, 3, 4, 5, 6}));
    EXPECT_EQ(Display::Instance().BuildFrame().DrawCallCount(), 1u);
}

TEST_F(WorldTest, DrawsOnlyActiveSpritesInView) {
    Marked(1, {16.8f, 0, 20});
    Marked(2, {10, 0, 20})->GetNode()->SetLocalRotation(Euler(-90, 180, 0));
    Marked(3, {17, 0, 20});
    Marked(4, {10, 14, 20});
    Marked(5, {NAN, 0, 20});
    Marked(6, {10, 0, 20})->SetActive(false);
    Marked(7, {10, 0, 20})->GetNode()->Destroy();
    Marked(8, {10, 0, 20})->GetNode()->SetLayer(layers::kUI);
    EXPECT_EQ(DrawnMarks(), (std::vector{1, 2}));

    const auto mirrored = Display::Instance().BuildFrame().Vertices().subspan(4);
    EXPECT_LT(glm::distance(mirrored[0].position, Vec2(690, 310)), 0.01f);
    camera->orthographic = false;
    EXPECT_EQ(DrawnMarks(), (std::vector{1, 2, 3}));
}

TEST_F(WorldTest, SkipsAMeshWhoseVerticesAreOutsideTheView) {
    auto* mesh = Node::Create("bars")->Add<MeshRenderer>();
    for (const float x : {10.0f, 90.0f}) {
        mesh->Clear();
        mesh->AddQuad({Vec3(x, 0, 20), Vec3(x, 0, 21), Vec3(x + 1, 0, 21), Vec3(x + 1, 0, 20)});
        EXPECT_EQ(DrawnMarks().size(), x == 10 ? 1u : 0u);
    }
    EXPECT_THROW(mesh->AddTriangle(0, 1, 4), IndexOutOfRangeError);
}

TEST_F(WorldTest, APickFindsUnitsBeforeBuildingsBeforeTheGround) {
    LayoutTemplate("map.xml", R"(<Node>
        <BoxCollider name="ground" layer="Ground" size="100 0.01 100" center="50 0 50"/>
        <BoxCollider name="house" layer="Building" position="12 0 20" size="2 0.01 2"/>
        <BoxCollider name="moreGround" layer="Ground" size="100 0.01 100" center="50 0 50" active="false"/>
    </Node>)")
        .Instantiate();
    Body("wolf", {12, 0, 20});
    const auto pick = [&](Vec2 screen, uint32_t mask = layers::kAll, float range = 100) {
        const auto hit = Physics::Raycast(camera->ScreenPointToRay(screen), range, mask);
        return hit ? hit->collider->GetNode()->Name() : "";
    };
    EXPECT_EQ(pick({840, 460}), "wolf");
    EXPECT_EQ(pick({870, 415}), "wolf");
    EXPECT_EQ(pick({880, 415}), "house");
    EXPECT_EQ(pick({840, 475}), "ground");
    EXPECT_EQ(pick({840, 415}, layers::Mask(layers::kGround)), "ground");
    EXPECT_EQ(pick({840, 415}, layers::kAll, 5), "");
    const auto hit = Physics::Raycast(camera->ScreenPointToRay({540, 260}), 100, layers::kAll);
    EXPECT_LT(glm::distance(hit->point, Vec3(9, 0, 19)), 0.01f);
}

TEST_F(WorldTest, FindsOverlapsByShapeAndLayerUpToTheSizeOfTheBuffer) {
    Body("side", {3.3f, 0, -0.5f});
    Body("head", {0, 0, -4});
    Body("far", {0, 0, 3.1f});
    Body("player", {0, 0, 0}, layers::kPlayer);
    std::array<Collider*, 4> found{};
    EXPECT_EQ(Physics::OverlapSphere({}, 3, layers::Mask(layers::kUnit), found), 2u);
    EXPECT_EQ(Physics::OverlapSphere({}, 30, layers::kAll, std::span(found).first(3)), 3u);
    EXPECT_EQ(found[3], nullptr);
}

TEST_F(WorldTest, EveryContactEndsWithALeaveEvent) {
    auto* sensor = Body("player", {}, layers::kPlayer)->GetNode()->Add<ContactSensor>();
    sensor->layerMask = layers::Mask(layers::kUnit);
    std::string log;
    sensor->onEnter.Add(nullptr, [&](Collider* other) {
        log += "+" + other->GetNode()->Name();
        if (other->GetNode()->Name() == "d") other->GetNode()->Destroy();
    });
    sensor->onLeave.Add(nullptr, [&](Collider* other) { log += "-" + other->GetNode()->Name(); });
    const auto frame = [&] {
        Engine::Instance().Step(0.02f);
        return std::exchange(log, "");
    };
    Node* a = Body("a", {0.6f, 0, 0})->GetNode();
    Node* b = Body("b", {0, 0, 1})->GetNode();
    Node* c = Body("c", {0.8f, 0, 0})->GetNode();
    Body("masked", {}, layers::kSky);
    EXPECT_EQ(frame(), "+a+b");
    EXPECT_EQ(frame(), "");

    a->SetLocalPosition({5, 0, 0});
    c->SetLocalPosition({});
    b->Destroy();
    EXPECT_EQ(frame(), "-b-a+c");
    Body("d", {});
    EXPECT_EQ(frame(), "+d-d");
    sensor->SetEnabled(false);
    EXPECT_EQ(frame(), "-c");
}

}  // namespace
}  // namespace engine
