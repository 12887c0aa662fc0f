#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "Zevrin.CoreModule/Errors.h"
#include "engine/anim/BoneFollower.h"
#include "engine/anim/SkeletonAnimation.h"
#include "engine/anim/SkeletonGraphic.h"
#include "engine/render/Camera.h"
#include "engine/render/Display.h"
#include "support/engine/EngineTest.h"
#include "support/engine/TestFigure.h"

namespace engine {
namespace {

class SkeletonTest : public support::EngineTest {
protected:
    SkeletonAnimation* Figure(Node* parent = nullptr) {
        auto* figure = Node::Create("figure", parent)->Add<SkeletonAnimation>();
        figure->SetSkeletonData(data);
        return figure;
    }

    static std::vector<Color32> PieceColors(const Skeleton& skeleton) {
        std::vector<Color32> colors;
        skeleton.ForEachPiece(
            [&](const Sprite&, const Frame2D&, Color32 color, BlendMode) { colors.push_back(color); });
        return colors;
    }

    SkeletonDataPtr data = support::MakeTestFigure();
};

TEST_F(SkeletonTest, ErrorsNameTheirLine) {
    const auto noSprites = [](std::string_view) { return nullptr; };
    for (const char* fault : {"bone a", "bone b c", "bone b a z=1", "bone b a x=left", "slot s a", "skin k s=none",
                              "clip d 0", "a spin 1", "a x 0.5:1 0.2:0", "a alpha 1", "a x"}) {
        EXPECT_THAT(
            [&] { SkeletonData::Parse(std::string("bone a # root\nclip c 1\n\n") + fault, "x.skel", noSprites); },
            testing::ThrowsMessage<InvalidDataError>(testing::StartsWith("x.skel:4: ")))
            << fault;
    }
    for (const char* fault : {"param p", "state s when q", "state s when", "state s length=0", "wobble"}) {
        EXPECT_THAT([&] { AnimatorController::Parse(std::string("param p\nlayer l\n") + fault, "x.anim"); },
                    testing::ThrowsMessage<InvalidDataError>(testing::StartsWith("x.anim:3: ")))
            << fault;
    }
}

TEST_F(SkeletonTest, SkinsCanBeCombinedAndTheSetUpPoseResetsSlotColours) {
    constexpr size_t kRobePiece = 3;  // its index without the sword
    Skeleton& skeleton = Figure()->GetSkeleton();
    Skin combined{"combined"};
    for (const char* name : {"brown", "unarmed", "pink"}) combined.AddSkin(*data->FindSkin(name));
    skeleton.SetSkin(combined);
    const std::vector<Color32> dressed = PieceColors(skeleton);
    ASSERT_EQ(dressed.size(), 8u);
    EXPECT_EQ(dressed[kRobePiece], (Color32{0xd9, 0x86, 0x9a, 0xff}));

    skeleton.SetSlotColor(size_t(data->FindSlot("robe")), Color::kYellow);
    skeleton.color = {1, 0, 1, 0.4f};
    EXPECT_EQ(PieceColors(skeleton)[kRobePiece], (Color32{255, 0, 0, 102}));
    skeleton.color = Color::kWhite;
    skeleton.SetSlotsToSetupPose();
    EXPECT_EQ(PieceColors(skeleton), dressed);
    skeleton.Initialize();
    EXPECT_EQ(PieceColors(skeleton).size(), 9u);
}

TEST_F(SkeletonTest, ACloneHasItsOwnAnimationAndBoneFollowers) {
    Node* model = Node::Create("model");
    Figure(model)->GetSkeleton().startingAnimation = "dead";
    Node::Create("hat", model)->Add<BoneFollower>()->bone = "head";
    Node* copy = model->Clone();
    Advance(1);
    EXPECT_TRUE(copy->FindInChildren<SkeletonHolder>()->GetSkeleton().IsComplete());
    EXPECT_LT(glm::distance(copy->Find("hat")->LocalPosition(), Vec3(-0.6f, 0, 0)), 0.001f);
    EXPECT_LT(glm::distance(model->Find("hat")->LocalPosition(), Vec3(0, 0.6f, 0)), 0.001f);
}

TEST_F(SkeletonTest, IsDrawnOnTheMapAndInTheInterface) {
    auto* camera = Node::Create("MainCamera")->Add<Camera>();
    camera->GetNode()->SetLocalPosition({0, 13, 0});
    camera->GetNode()->SetLocalRotation(Euler(90, 0, 0));
    camera->orthographicSize = 2.4f;
    camera->background = Color::FromRgba(0x6f9463ff);
    float z = 1.2f;
    for (const char* clip : {"run", "attack", "dead"}) {
        for (int column = 0; column < 6; ++column) {
            SkeletonAnimation* figure = Figure();
            figure->GetNode()->SetLocalPosition({float(column) * 1.1f - 3.7f, 0, z});
            figure->GetNode()->SetLocalRotation(column == 5 ? Euler(-90, 180, 0) : Euler(90, 0, 0));
            Skeleton& skeleton = figure->GetSkeleton();
            skeleton.SetSkin(column % 2 ? "pink" : "brown");
            skeleton.grey = column == 4;
            skeleton.Show(data->FindAnimation(clip), float(column) / 5);
        }
        z -= 1.5f;
    }
    const size_t worldVertices = Display::Instance().BuildFrame().Vertices().size();
    EXPECT_EQ(Display::Instance().BuildFrame().DrawCallCount(), 1u);

    Node* page = Show(R"(<Box size="1280 720">
        <Figure name="portrait" size="200 240" position="500 160" zoom="2" skin="pink unarmed" animation="cast"/>
        <WorldView size="200 240" position="500 -160"><Node name="stand" layer="UI" position="0 -110" scale="200"/></WorldView>
    </Box>)");
    page->FindInChildren<SkeletonGraphic>()->SetSkeletonData(data);
    Figure(page->FindDescendant("stand"))->GetNode()->SetLayer(layers::kUI);
    Advance(0.4f);
    EXPECT_EQ(Display::Instance().BuildFrame().Vertices().size(), worldVertices + (8 + 9) * 4);
    SavePicture("Skeletons");
}

}  // namespace
}  // namespace engine
