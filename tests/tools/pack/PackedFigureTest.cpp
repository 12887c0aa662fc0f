#include <gtest/gtest.h>

#include "engine/anim/Animator.h"
#include "engine/anim/SkeletonAnimation.h"
#include "engine/assets/Assets.h"
#include "engine/layout/LayoutTemplate.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Engine.h"
#include "engine/scene/Node.h"
#include "support/core/LogCapture.h"
#include "support/pack/TestContent.h"

namespace pack {
namespace {

using namespace engine;

TEST(PackedFigureTest, AModelUsesTheSkeletonSpritesAndControllerOfOtherArchives) {
    support::TestContent content;
    content.Write("art/figures/person.archive/pieces.sprites", R"(<sprites>
        <svg name="robe" width="8" height="20" pivot="0.5 0"><rect width="8" height="20"/></svg>
        <svg name="straw" width="6" height="4"><rect width="6" height="4"/></svg></sprites>)");
    content.Write(
        "art/figures/person.skel",
        "bone root\nslot robe root\nslot hat root sprite=none\nskin monk hat=straw\nclip run 1 loop\nroot y 0 9");
    content.Write("art/figures/unit.anim", "param stx\nlayer move\nstate run when stx>0");
    content.Write("art/units/1001.xml", R"(<Animator controller="@figures/unit">
        <Skeleton skin="monk" data="@figures/person" sortingLayer="player"/>
        <Sprite sprite="@figures/person:straw" blend="additive"/></Animator>)");
    content.Write("art/units/1002.xml", R"(<Skeleton skin="monk mnok" data="@figures/person" animation="rnu"/>)");
    content.Install();
    Assets::SetArchiveSource([&](const std::string& name) { return Archive::Open(content.ArchivePath(name)); });

    Node* model = Assets::Find<LayoutTemplate>("units/1001")->Instantiate()->Clone();
    model->Require<Animator>()->SetFloat("stx", 3);
    Engine::Instance().Step(0.5f);

    auto* body = model->FindInChildren<SkeletonAnimation>();
    EXPECT_EQ(body->SortingLayerName(), "player");
    EXPECT_FLOAT_EQ(body->GetSkeleton().Pose().Bone(0).origin.y, 4.5f);
    EXPECT_EQ(body->GetSkeleton().SlotSprite(0)->Bounds(), (Rect{-4, 0, 8, 20}));
    EXPECT_EQ(&body->GetSkeleton().SlotSprite(1)->GetTexture(),
              &model->FindInChildren<SpriteRenderer>()->sprite->GetTexture());

    zevrin::LogCapture log;
    const SkeletonAnimation* misspelt =
        Assets::Find<LayoutTemplate>("units/1002")->Instantiate()->Get<SkeletonAnimation>();
    EXPECT_TRUE(log.TakeError("content/art/units/1002.xml:1: there is no skin 'mnok'"));
    EXPECT_TRUE(log.TakeError("content/art/units/1002.xml:1: there is no animation 'rnu'"));
    EXPECT_TRUE(misspelt->GetSkeleton().SlotSprite(1)) << "it wears its other skin";
}

}  // namespace
}  // namespace pack
