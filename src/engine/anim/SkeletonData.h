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

/// Replaces the sprites or colours of some of a skeleton's slots.
struct Skin {
    struct Entry {
        size_t slot;
        std::optional<SpritePtr> sprite;  ///< a null pointer empties the slot
        std::optional<Color> color;
    };

    /// Adds the entries of another skin of the same skeleton. If both change the same slot, the other skin wins.
    void AddSkin(const Skin& other) { entries.insert(entries.end(), other.entries.begin(), other.entries.end()); }

    std::string name;
    std::vector<Entry> entries{};
};

/// The transform of a bone relative to its parent, or of a slot relative to its bone. In points and degrees, with y up
/// and angles anticlockwise. It has no default values, so that creating a whole pose on the stack takes no time.
struct Placement {
    float x, y, angle, scaleX, scaleY;
};

/// A figure as described by a .skel file (docs/art.md). Shared by all objects that show it.
struct SkeletonData {
    static constexpr size_t kMaxBones = 64;
    static constexpr size_t kMaxSlots = 64;

    struct Bone {
        std::string name;
        int parent;  ///< the index of an earlier bone, or -1
        Placement setup;
    };
    struct Slot {
        std::string name;
        size_t bone;
        Placement placement;
        SpritePtr sprite;
        Color color;
        float alpha;  ///< replaced by the alpha tracks of clips
        BlendMode blend;
    };
    /// Returns null for an unknown name.
    using SpriteFinder = std::function<SpritePtr(std::string_view name)>;

    /// Throws InvalidDataError with the file and line.
    static std::shared_ptr<const SkeletonData> Parse(std::string_view text, std::string_view file,
                                                     const SpriteFinder& findSprite);

    // These return null or -1 for an unknown name.
    const Skin* FindSkin(std::string_view name) const;
    const AnimationClip* FindAnimation(std::string_view name) const;
    int FindBone(std::string_view name) const;
    int FindSlot(std::string_view name) const;

    std::vector<Bone> bones;
    std::vector<Slot> slots;  ///< from back to front
    std::vector<Skin> skins;
    std::vector<AnimationClip> clips;
    /// A box around the figure in all clips and skins, in points.
    Bounds bounds;
};

using SkeletonDataPtr = std::shared_ptr<const SkeletonData>;

}  // namespace engine
