/*
 * Turns the text of a .skel file into shared, constant data. SkeletonReader handles one line at a
 * time and appends to the data, so a line can refer only to bones, slots and clips from the lines
 * above it. Names become indices while reading, and an unknown or repeated name stops the parsing.
 * When all lines are read, MeasureBounds poses the figure in every clip to find the space it
 * needs.
 */
#include "engine/anim/SkeletonData.h"

#include "engine/anim/LineReader.h"
#include "engine/anim/SkeletonPose.h"
#include "engine/assets/AssetKind.h"
#include "engine/render/BlendModeNames.h"

namespace engine {
namespace {

const AssetKind<SkeletonData> kSkeletons({"skel"}, [](const ArchiveEntry& entry, Archive& archive) {
    return SkeletonData::Parse(entry.Text(), entry.source,
                               [&](std::string_view name) { return archive.Load<Sprite>(name); });
});

class SkeletonReader {
public:
    SkeletonReader(SkeletonData& data, const SkeletonData::SpriteFinder& findSprite)
        : data(data), findSprite(findSprite) {}

    void Read(LineReader& line) {
        if (line.Take("bone")) return ReadBone(line);
        if (line.Take("slot")) return ReadSlot(line);
        if (line.Take("skin")) return ReadSkin(line);
        if (line.Take("clip")) return ReadClip(line);
        // A line without one of these keywords is a track of the clip that was read last.
        ReadTrack(line);
    }

private:
    static Placement ReadPlacement(LineReader& line) {
        Placement placement{0, 0, 0, 1, 1};
        line.TakeOption("x", placement.x);
        line.TakeOption("y", placement.y);
        line.TakeOption("angle", placement.angle);
        line.TakeOption("scale", placement.scaleX);
        // Copied before the single axes are read, so that these can override it: scale 2 with
        // scaleY 3 gives 2 across and 3 up.
        placement.scaleY = placement.scaleX;
        line.TakeOption("scaleX", placement.scaleX);
        line.TakeOption("scaleY", placement.scaleY);
        return placement;
    }

    SpritePtr SpriteNamed(std::string_view name) const {
        // The word for a slot that is empty on purpose; a name that cannot be found is an error
        // instead.
        if (name == "none") return nullptr;
        SpritePtr sprite = findSprite(name);
        if (!sprite) throw ValueError("unknown sprite '" + std::string(name) + "'");
        return sprite;
    }

    void ReadBone(LineReader& line) {
        // Checked before adding, so the 64th bone is accepted and the 65th throws.
        if (data.bones.size() == SkeletonData::kMaxBones) throw ValueError("too many bones");
        // The options are taken out first. Only the names are left then, and reaching the end
        // after the first one means that the bone has no parent.
        const Placement setup = ReadPlacement(line);
        std::string name = RequireNew(data.bones, line.Next("name"));
        // The new bone is not in the list yet, so its parent has a lower index.
        // SkeletonPose::PlaceBones relies on this to place all bones in one pass.
        const int parent = line.AtEnd() ? -1 : int(RequireKnown(data.bones, line.Next("parent"), "bone"));
        data.bones.push_back({std::move(name), parent, setup});
    }

    void ReadSlot(LineReader& line) {
        if (data.slots.size() == SkeletonData::kMaxSlots) throw ValueError("too many slots");
        SkeletonData::Slot slot{.placement = ReadPlacement(line), .alpha = 1, .blend = BlendMode::Normal};
        line.TakeOption("color", slot.color);
        line.TakeOption("alpha", slot.alpha);
        line.TakeOption("blend", slot.blend);
        const std::optional<std::string_view> sprite = line.TakeOption("sprite");
        slot.name = RequireNew(data.slots, line.Next("name"));
        slot.bone = RequireKnown(data.bones, line.Next("bone"), "bone");
        // Without the option, the slot shows the sprite that has its own name, so the name must be
        // read first.
        slot.sprite = SpriteNamed(sprite.value_or(slot.name));
        data.slots.push_back(std::move(slot));
    }

    /// Each entry is slot=sprite, slot=#colour or slot=sprite#colour.
    void ReadSkin(LineReader& line) {
        Skin skin{RequireNew(data.skins, line.Next("name"))};
        while (!line.AtEnd()) {
            const std::string_view word = line.Next("entry");
            const size_t equals = word.find('=');
            if (equals == word.npos) throw ValueError("expected slot=sprite, not '" + std::string(word) + "'");
            const std::string_view look = word.substr(equals + 1);
            // The place of the # tells the three forms apart. In hat=red there is none, so the
            // whole look is a sprite name; in hat=#ff0000 it is at 0, so there is only a colour
            // and the slot keeps its sprite; in hat=red#ff0000 it is at 3, which gives both.
            const size_t hash = look.find('#');
            Skin::Entry& entry = skin.entries.emplace_back();
            entry.slot = RequireKnown(data.slots, word.substr(0, equals), "slot");
            if (hash != 0) entry.sprite = SpriteNamed(look.substr(0, hash));
            if (hash != look.npos) entry.color = Parse<Color>(look.substr(hash));
        }
        data.skins.push_back(std::move(skin));
    }

    void ReadClip(LineReader& line) {
        AnimationClip clip = AnimationClip::Read(line);
        // Must come before the move, which takes the name out of the clip.
        RequireNew(data.clips, clip.name);
        data.clips.push_back(std::move(clip));
    }

    void ReadTrack(LineReader& line) {
        const std::string_view target = line.Next("target");
        // A track needs a clip to belong to. Before the first clip, this also catches misspelt
        // keywords.
        if (data.clips.empty()) throw ValueError("unexpected '" + std::string(target) + "'");
        Track track = Track::Read(line);
        if (track.channel == Track::Channel::Active) throw ValueError("hide a slot with 'alpha step'");
        // The channel decides which list the index refers to, and SkeletonPose makes the same
        // distinction. The limits of 64 keep the index well within 16 bits.
        track.target = uint16_t(track.channel == Track::Channel::Alpha ? RequireKnown(data.slots, target, "slot")
                                                                       : RequireKnown(data.bones, target, "bone"));
        data.clips.back().tracks.push_back(std::move(track));
    }

    SkeletonData& data;
    const SkeletonData::SpriteFinder& findSprite;
};

void IncludePose(SkeletonData& data, const AnimationClip* clip, float position) {
    SkeletonPose pose(data, clip, position);
    pose.PlaceBones();
    const auto include = [&](const SkeletonData::Slot& slot, const SpritePtr& sprite) {
        if (!sprite) return;
        for (const Vec2 corner : pose.Of(slot).Corners(sprite->Bounds())) data.bounds.Include({corner, 0});
    };
    for (const SkeletonData::Slot& slot : data.slots) include(slot, slot.sprite);
    for (const Skin& skin : data.skins) {
        // Skips entries that change only the colour as well as those that empty the slot.
        for (const Skin::Entry& entry : skin.entries) include(data.slots[entry.slot], entry.sprite.value_or(nullptr));
    }
}

void MeasureBounds(SkeletonData& data) {
    constexpr int kSteps = 12;
    constexpr float kMargin = 0.1f;  // poses between the steps may need more space
    // The set-up pose counts too, so a figure without clips still gets its bounds.
    IncludePose(data, nullptr, 0);
    for (const AnimationClip& clip : data.clips) {
        // Takes 13 poses per clip, including both the start and the end.
        for (int step = 0; step <= kSteps; ++step) IncludePose(data, &clip, float(step) / kSteps);
    }
    // Without any sprite there is no size to take a margin from, so the box stays empty.
    if (data.bounds.IsEmpty()) return;
    // Added on both sides: a figure from -100 to 100 gets a margin of 20 and ends up with -120 to
    // 120.
    const Vec3 margin = (data.bounds.max - data.bounds.min) * kMargin;
    data.bounds = {data.bounds.min - margin, data.bounds.max + margin};
}

}  // namespace

SkeletonDataPtr SkeletonData::Parse(std::string_view text, std::string_view file, const SpriteFinder& findSprite) {
    auto data = std::make_shared<SkeletonData>();
    SkeletonReader reader(*data, findSprite);
    LineReader::ForEachLine(text, file, [&](LineReader& line) { reader.Read(line); });
    MeasureBounds(*data);
    return data;
}

const Skin* SkeletonData::FindSkin(std::string_view name) const {
    const int index = IndexByName(skins, name);
    return index < 0 ? nullptr : &skins[size_t(index)];
}

const AnimationClip* SkeletonData::FindAnimation(std::string_view name) const {
    const int index = IndexByName(clips, name);
    // The pointer goes into the vector, so it is valid only as long as the data. A Skeleton may
    // store it because it also holds the data.
    return index < 0 ? nullptr : &clips[size_t(index)];
}

int SkeletonData::FindBone(std::string_view name) const {
    return IndexByName(bones, name);
}

int SkeletonData::FindSlot(std::string_view name) const {
    return IndexByName(slots, name);
}

}  // namespace engine
