// A .figure file names a skeleton and some of its skins. The figure wears these skins from the start. A skin from
// SetSkin replaces them only in the slots that it changes.

#include "engine/anim/LineReader.h"
#include "engine/anim/SkeletonData.h"
#include "engine/assets/AssetKind.h"
#include "engine/assets/Assets.h"

namespace engine {
namespace {

void MakeSetupLook(SkeletonData& data, const Skin& skin) {
    for (const Skin::Entry& entry : skin.entries) {
        if (entry.sprite) data.slots[entry.slot].sprite = *entry.sprite;
        if (entry.color) data.slots[entry.slot].color = *entry.color;
    }
}

SkeletonDataPtr ReadFigure(LineReader& line) {
    const std::string reference(line.Next("skeleton"));
    const SkeletonDataPtr skeleton = Assets::Find<SkeletonData>(reference);
    if (!skeleton) throw ValueError("unknown skeleton '" + reference + "'");
    auto figure = std::make_shared<SkeletonData>(*skeleton);
    while (!line.AtEnd()) {
        MakeSetupLook(*figure, skeleton->skins[RequireKnown(skeleton->skins, line.Next("skin"), "skin")]);
    }
    return figure;
}

const AssetKind<SkeletonData> kFigures({"figure"}, [](const ArchiveEntry& entry, Archive&) {
    SkeletonDataPtr figure;
    LineReader::ForEachLine(entry.Text(), entry.source, [&](LineReader& line) { figure = ReadFigure(line); });
    return figure;
});

}  // namespace
}  // namespace engine
