#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/anim/AnimationClip.h"
#include "engine/render/Bounds.h"
#include "engine/render/DrawList.h"
#include "engine/render/Sprite.h"

namespace engine {

/// What some of a skeleton's slots show in place of their set-up look.
struct Skin {
    struct Entry {
        size_t slot;
        std::optional<SpritePtr> sprite;  ///< holding null empties the slot
        std::optional<Color> color;
    };

    /// Takes on the entries of another skin of the same skeleton; where both dress a slot, the other wins.
    void AddSkin(const Skin& other) { entries.insert(entries.end(), other.entries.begin(), other.entries.end()); }

    std::string name;
    std::vector<Entry> entries{};
};

/// A bone on its parent, or a slot on its bone: in points and degrees, y up, anticlockwise. It has no defaults, so
/// that laying a whole pose on the stack costs nothing.
struct Placement {
    float x, y, angle, scaleX, scaleY;
};

/// A figure as a .skel file describes it (docs/art.md), shared by all that show it.
struct SkeletonData {
    static constexpr size_t kMaxBones = 64;
    static constexpr size_t kMaxSlots = 64;

    struct Bone {
        std::string name;
        int parent;  ///< an earlier bone, or -1
        Placement setup;
    };
    struct Slot {
        std::string name;
        size_t bone;
        Placement placement;
        SpritePtr sprite;
        Color color;
        float alpha;  ///< what the clips' alpha tracks replace
        BlendMode blend;
    };
    /// Gives null for a name that it does not know.
    using SpriteFinder = std::function<SpritePtr(std::string_view name)>;

    /// Throws InvalidDataError with the file and line.
    static std::shared_ptr<const SkeletonData> Parse(std::string_view text, std::string_view file,
                                                     const SpriteFinder& findSprite);

    // Null, or -1, for an unknown name.
    const Skin* FindSkin(std::string_view name) const;
    const AnimationClip* FindAnimation(std::string_view name) const;
    int FindBone(std::string_view name) const;
    int FindSlot(std::string_view name) const;

    std::vector<Bone> bones;
    std::vector<Slot> slots;  ///< from the back to the front
    std::vector<Skin> skins;
    std::vector<AnimationClip> clips;
    /// Holds the figure in every clip and skin, in points.
    Bounds bounds;
};

using SkeletonDataPtr = std::shared_ptr<const SkeletonData>;

}  // namespace engine
