#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/anim/SkeletonData.h"
#include "engine/anim/SkeletonPose.h"

namespace engine {

/// The state of one figure: its skin, its colour and its animation. SkeletonAnimation draws it in the world, and
/// SkeletonGraphic in the interface. Without data, nothing is drawn.
class Skeleton {
public:
    /// Multiplies the colours of the whole figure.
    Color color;
    bool grey = false;
    float timeScale = 1;

    const SkeletonDataPtr& Data() const { return data; }
    /// Replaces the data, which may be null, and calls Initialize.
    void SetData(SkeletonDataPtr data);

    /// Restores the starting skin, and starts the starting animation again.
    void Initialize();

    /// Copies the skin and shows it. Slots that the skin does not change look as in the set-up pose.
    void SetSkin(const Skin& skin);
    /// Returns false and changes nothing when the data has no such skin.
    bool SetSkin(std::string_view name);
    const Skin& GetSkin() const { return skin; }
    /// The first two functions undo SetSlotColor. A slot is an index into Data()->slots; any other number throws.
    void SetSlotsToSetupPose();
    void SetSlotToSetupPose(size_t slot);
    void SetSlotColor(size_t slot, const Color& slotColor);
    /// Null for an empty slot.
    const Sprite* SlotSprite(size_t slot) const { return looks.at(slot).sprite; }

    /// Plays a clip from its start. Returns false and changes nothing when there is no such clip.
    bool SetAnimation(std::string_view name, bool loop);
    /// Returns to the set-up pose.
    void ClearAnimation();
    /// The present clip, or null in the set-up pose.
    const AnimationClip* Animation() const { return current.clip; }
    /// Whether the present clip was started by SetAnimation, and not by an Animator.
    bool IsPlaying() const { return playing; }
    /// Whether a clip that SetAnimation started without a loop has reached its end.
    bool IsComplete() const { return current.clip && !loop && plays >= 1; }

    /// Advances the clip that SetAnimation started, and the fade from the previous clip.
    void Advance(float seconds);
    /// For an Animator: shows one of this skeleton's clips in place of the present one. `position` is a time in the
    /// clip, from 0 at its start to 1 at its end.
    void Show(const AnimationClip* clip, float position);

    /// Throws without data.
    SkeletonPose Pose() const;

    /// Calls `draw(sprite, frame, color, blend)` for each visible slot, from back to front.
    template <class Draw>
    void ForEachPiece(Draw draw) const {
        if (!data) return;
        const SkeletonPose pose = Pose();
        const Color32 tint = Color32::From(color);
        const bool tinted = tint != Color32::White();
        for (size_t i = 0; i < looks.size(); ++i) {
            const Look& look = looks[i];
            if (!look.sprite) continue;
            Color32 pieceColor = grey ? look.color.Greyed() : look.color;
            if (tinted) pieceColor = pieceColor * tint;
            if (pose.Alpha(i) != 1) pieceColor.a = uint8_t(float(pieceColor.a) * Clamp01(pose.Alpha(i)));
            if (pieceColor.a == 0) continue;
            const SkeletonData::Slot& slot = data->slots[i];
            draw(grey ? look.sprite->Grey() : *look.sprite, pose.Of(slot), pieceColor, slot.blend);
        }
    }
    void PrefetchLooks() const;

private:
    struct Look {
        const Sprite* sprite;  ///< owned by `data` or `skin`
        Color32 color;
    };
    struct Moment {
        const AnimationClip* clip = nullptr;
        float position = 0;
    };

    void FadeTo(const AnimationClip* clip);

    SkeletonDataPtr data;
    std::vector<Look> looks;
    Moment current;
    Moment fading;
    float fadeLeft = 0;
    double plays = 0;
    bool loop = false;
    bool playing = false;
    Skin skin;

public:
    // These fields are last in memory, because they are not read in every frame.
    /// The skins, separated by spaces, and the animation that Initialize starts with. Unknown names are ignored.
    std::string startingSkin;
    std::string startingAnimation;
};

}  // namespace engine
