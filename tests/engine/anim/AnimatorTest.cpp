#include "engine/anim/Animator.h"

#include <gtest/gtest.h>

#include "engine/anim/SkeletonAnimation.h"
#include "engine/scene/Engine.h"
#include "engine/scene/Node.h"
#include "engine/ui/BoxGroup.h"
#include "support/engine/TestFigure.h"

namespace engine {
namespace {

constexpr int kActLayer = 1;
constexpr int kHurtLayer = 2;

void Wait(float seconds) {
    Engine::Instance().Step(seconds);
}

class AnimatorTest : public testing::Test {
protected:
    AnimatorTest() {
        skeleton.SetData(support::MakeTestFigure());
        animator->SetController(support::MakeTestController());
    }

    void Act(bool on, float pose, float variant = 0) {
        animator->SetLayerWeight(kActLayer, on ? 1 : 0);
        animator->SetBool("bAct", on);
        animator->SetFloat("actPose", pose);
        animator->SetFloat("attackPose", variant);
    }
    void Die() {
        animator->SetLayerWeight(kHurtLayer, 1);
        animator->SetInteger("hurtState", 2);
    }
    float ActTime() const { return animator->GetCurrentState(kActLayer).normalizedTime; }
    std::string Shown() const { return skeleton.Animation() ? skeleton.Animation()->name : ""; }

    Node* model = Node::Create("model");
    Skeleton& skeleton = Node::Create("body", model)->Add<SkeletonAnimation>()->GetSkeleton();
    Animator* animator = model->Add<Animator>();
};

TEST_F(AnimatorTest, RestartsOnlyWhenItsParameterChanges) {
    Act(true, 1);
    Wait(0.4f);
    Act(true, 1);
    Wait(0.8f);
    EXPECT_FLOAT_EQ(ActTime(), 1.5f);

    Act(true, 7);  // starts the same state again, because the value differs
    EXPECT_EQ(ActTime(), 0);
    Wait(0.4f);
    Act(false, 0);
    Act(true, 7);
    EXPECT_EQ(ActTime(), 0);

    animator->speed = 2;
    Wait(0.1f);
    animator->SetFloat("stx", 3);
    EXPECT_FLOAT_EQ(ActTime(), 0.25f);
}

TEST_F(AnimatorTest, AnActionEndsEvenIfItsParameterIsClearedEarly) {
    Act(true, 1);
    Wait(0.4f);
    Act(false, 0);
    Wait(0.41f);
    EXPECT_GE(ActTime(), 1);
    EXPECT_EQ(Shown(), "stand");
}

TEST_F(AnimatorTest, AMissingStateCountsAsFinished) {
    Wait(1);
    EXPECT_GE(ActTime(), 1);
    EXPECT_GE(animator->GetCurrentState(9).normalizedTime, 1);
    Act(true, 4);
    Wait(1);
    EXPECT_FLOAT_EQ(ActTime(), 0.5f);
    EXPECT_EQ(Shown(), "stand");
    Act(true, 0, 1);
    Wait(0.25f);
    EXPECT_FLOAT_EQ(ActTime(), 0.5f);
    EXPECT_EQ(Shown(), "attack");
}

TEST_F(AnimatorTest, TheHighestLayerIsShownAlsoAfterAChangeOfController) {
    animator->SetFloat("stx", 2);
    Wait(0.1f);
    EXPECT_EQ(Shown(), "walk");
    Act(true, 1);
    Die();
    Wait(0.3f);
    animator->SetController(support::MakeTestController());
    Wait(0.3f);
    EXPECT_EQ(Shown(), "dead");
    EXPECT_FLOAT_EQ(animator->GetCurrentState(kHurtLayer).normalizedTime, 1);
}

TEST_F(AnimatorTest, ReactivationResetsAnAnimatorButReenablingContinuesIt) {
    Die();
    animator->speed = 3;
    Wait(0.2f);
    animator->SetEnabled(false);
    Wait(5);
    animator->SetEnabled(true);
    EXPECT_FLOAT_EQ(animator->GetCurrentState(kHurtLayer).normalizedTime, 1);

    model->SetActive(false);
    model->SetActive(true);
    Wait(0.01f);
    EXPECT_EQ(Shown(), "stand");
    EXPECT_EQ(animator->speed, 1);
    EXPECT_EQ(animator->GetInteger("hurtState"), 0);
    EXPECT_EQ(skeleton.Pose().Bone(0).xAxis, Vec2(1, 0));
}

TEST(NodeAnimationTest, FoldsAndUnfoldsAPanel) {
    Node* panel = Node::Create("panel");
    Node* list = Node::Create("list", panel);
    list->SetLocalPosition({10, 5, 0});
    auto* animator = panel->Add<Animator>();
    animator->SetController(AnimatorController::Parse(R"(
        param st
        trigger shake
        layer main
          state shake when shake
          state fold when st=1
          state open default
        clip fold 0.2
          list x linear 0 -200
          list alpha 1 0
          list active 0:1 1:0)",
                                                      "fold.anim"));
    animator->SetInteger("st", 1);
    Wait(0.1f);
    EXPECT_FLOAT_EQ(list->LocalPosition().x, -90);
    EXPECT_FLOAT_EQ(list->Require<BoxGroup>()->alpha, 0.5f);
    EXPECT_TRUE(animator->Play("fold", 0, 1));
    animator->Update(0);
    EXPECT_FALSE(list->IsActive());

    animator->SetTrigger("shake");
    Wait(0.1f);
    EXPECT_EQ(animator->GetCurrentState(0).name, AnimId("shake"));
    EXPECT_FALSE(animator->GetBool("shake"));
    EXPECT_EQ(list->LocalPosition(), Vec3(10, 5, 0));
    EXPECT_EQ(list->Require<BoxGroup>()->alpha, 1);
    EXPECT_TRUE(list->IsActive());
}

}  // namespace
}  // namespace engine
