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

/// The course of a breakthrough: the role walks to each checkpoint, tells the server, and waits there until
/// BreakThroughUtil sends it on or closes the window.
class BreakThroughProbView : public GameView {
public:
    void PlaySuccess();
    /// Walks on to the checkpoint of that index.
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

    // As many of each as the longest course has checkpoints
    std::vector<Ref<SkeletonGraphic>> passSkeletons;
    std::vector<Ref<Label>> passNames;
    Ref<RoleUILoader> player;
    Ref<Image> imgProgFill;
    /// Spirit, mana and physique.
    std::vector<Ref<Label>> textRates;
    Ref<Node> successTip;

    float startX = 0, EndX = 0, targetPosX = 0;
    int32_t currentPassIndex = 0;
    bool playing = false;
};

}  // namespace tyrsk
