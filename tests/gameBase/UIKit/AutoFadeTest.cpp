/*
 * Checks that roofs between the camera and the player fade out and come back. The camera node
 * carries AutoFadeCamera and the roofs carry AutoFade; moving or destroying the camera node drives
 * the changes, and the test watches the alpha of the roofs.
 */
#include "gameBase/UIKit/AutoFade.h"

#include "engine/render/Collider.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Layers.h"
#include "support/engine/EngineTest.h"

namespace tyrsk {
namespace {

class AutoFadeTest : public support::EngineTest {
protected:
    // Returns a reference into the renderer, so the test reads the current alpha at any time while
    // the roof exists.
    static const Color& AddRoof(float z) {
        Node* roof = Node::Create("roof");
        roof->SetLocalPosition({0, 0, z});
        roof->Add<BoxCollider>();
        const Color& color = roof->Add<SpriteRenderer>()->color;
        roof->Add<AutoFade>();
        return color;
    }
};

TEST_F(AutoFadeTest, ARoofInFrontOfThePlayerFadesAndReappears) {
    constexpr float kStep = 0.03f;
    Node* eye = Node::Create("eye");
    eye->Add<AutoFadeCamera>()->testFadeLayer = layers::kAll;
    const Color &first = AddRoof(5), &second = AddRoof(10), &tooFar = AddRoof(20);

    Advance(0.5f);
    // Alpha changes by 0.8 a second: 0.5 s takes it from 1 to 0.6, and 0.25 s back brings 0.8.
    // kStep allows for the length of a frame.
    EXPECT_NEAR(first.a, 0.6f, kStep);
    eye->SetLocalPosition({9, 0, 0});
    Advance(0.25f);
    EXPECT_NEAR(first.a, 0.8f, kStep) << "it turns back from where it was";
    Advance(0.5f);
    EXPECT_EQ(first.a, 1);

    eye->SetLocalPosition({0, 0, 0});
    Advance(3);
    // Three seconds would take off 2.4, so fading stops at 0.2. The roof at 20 is out of reach and
    // keeps its full alpha.
    EXPECT_NEAR(first.a, 0.2f, kStep);
    EXPECT_EQ(second.a, first.a);
    EXPECT_EQ(tooFar.a, 1);
    eye->Destroy();
    // No time passes after the camera is destroyed, so the roofs recover at once, without fading
    // back.
    EXPECT_EQ(first.a, 1);
}

}  // namespace
}  // namespace tyrsk
