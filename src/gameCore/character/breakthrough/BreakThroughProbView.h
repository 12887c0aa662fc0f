#pragma once

#include <vector>

#include "gameCore/ui/GameView.h"

namespace engine {
class Image;
class Label;
class SkeletonGraphic;
}  // namespace engine

namespace tyrsk {

class RoleUILoader;

/// The course of a breakthrough. The role walks to each checkpoint, sends a request to the server, and waits there
/// until BreakThroughUtil continues the course or closes the window.
class BreakThroughProbView : public GameView {
public:
    void PlaySuccess();
    /// Makes the role walk to the checkpoint with this index.
    void SetCurrentIndex(int32_t index);

    bool OnBeforeOpen(const Any& param) override;
    void OnOpend() override;
    void OnClosed() override;

private:
    DECLARED(BreakThroughProbView);

    void OnUpdate() override;
    void ResetPassState();
    void StartPlay();
    void PlayPassAni();
    void SetPlayerPos(float x);
    float CheckpointX(size_t index) const;

    // A skeleton and a name for each checkpoint of the longest course
    std::vector<Ref<SkeletonGraphic>> passSkeletons;
    std::vector<Ref<Label>> passNames;
    Ref<RoleUILoader> player;
    Ref<Image> imgProgFill;
    /// The chances for spirit, mana and physique.
    std::vector<Ref<Label>> textRates;
    Ref<Node> successTip;

    float startX = 0, EndX = 0, targetPosX = 0;
    int32_t currentPassIndex = 0;
    bool playing = false;
};

}  // namespace tyrsk
