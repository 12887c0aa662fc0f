/*
 * Turns the lines of an .anim text into a controller that callers get as read-only. The first word
 * of a line picks the reader, and a line that starts with none of the keywords is a track. The
 * readers append in file order: a state joins the last layer, a track joins the last clip, and
 * conditions look up parameters by name. So parameters must stand above the states that test them,
 * layers above their states, and clips above their tracks.
 */
#include "engine/anim/AnimatorController.h"

#include "engine/anim/LineReader.h"
#include "engine/assets/AssetKind.h"

namespace engine {
namespace {

using Condition = AnimatorController::Condition;

const AssetKind<AnimatorController> kControllers({"anim"}, [](const ArchiveEntry& entry, Archive&) {
    return AnimatorController::Parse(entry.Text(), entry.source);
});

void ReadParameter(AnimatorController& controller, LineReader& line, bool isTrigger) {
    // Animator stores the values in an array of this size, and testedParameters has one bit for
    // each.
    if (controller.parameters.size() == AnimatorController::kMaxParameters) throw ValueError("too many parameters");
    // Names are compared as hashes here, so two names with the same hash also count as a
    // duplicate.
    const AnimId name = RequireNew(controller.parameters, line.Next("name"));
    const float initial = isTrigger || line.AtEnd() ? 0 : Parse<float>(line.Next("value"));
    controller.parameters.push_back({name, initial, isTrigger});
}

void ReadLayer(AnimatorController& controller, LineReader& line) {
    if (controller.layers.size() == AnimatorController::kMaxLayers) throw ValueError("too many layers");
    float weight = 1;
    line.TakeOption("weight", weight);
    controller.layers.push_back({RequireNew(controller.layers, line.Next("name")), weight});
}

/// Reads "name", "!name", "name=1", "name<1" or "name>1".
Condition ReadCondition(const AnimatorController& controller, std::string_view word) {
    using enum Condition::Test;
    const auto parameter = [&](std::string_view name) {
        return RequireKnown(controller.parameters, name, "parameter");
    };
    // A bare name means "not 0", and "!name" means "is 0". "speed>0.5" is cut at the sign into the
    // parameter speed, Greater and 0.5.
    if (word.starts_with('!')) return {parameter(word.substr(1)), Equal, 0};
    const size_t sign = word.find_first_of("=<>");
    if (sign == word.npos) return {parameter(word), NotEqual, 0};
    const Condition::Test test = word[sign] == '=' ? Equal : word[sign] == '<' ? Less : Greater;
    return {parameter(word.substr(0, sign)), test, Parse<float>(word.substr(sign + 1))};
}

void ReadState(AnimatorController& controller, LineReader& line) {
    if (controller.layers.empty()) throw ValueError("a state needs a layer above it");
    AnimatorController::Layer& layer = controller.layers.back();
    AnimatorController::State state{.length = 1};
    // Options can stand before or after the name, so take them out before reading it.
    line.TakeOption("length", state.length);
    // The negated test also rejects NaN. Animator divides by this length when no clip is found.
    if (!(state.length > 0)) throw ValueError("a state needs a length above 0");
    const std::optional<std::string_view> clips = line.TakeOption("clip");
    const std::string name = RequireNew(layer.states, line.Next("name"));
    state.name = name;
    for (const std::string_view clip : SplitList(clips.value_or(name))) state.clips.emplace_back(clip);

    // The state is not yet in the list, so the present size will be its index.
    if (line.Take("default")) layer.defaultState = int(layer.states.size());
    if (line.Take("when")) {
        // At least one condition must follow "when", because Next throws at the end of the line.
        do {
            state.conditions.push_back(ReadCondition(controller, line.Next("condition")));
            layer.testedParameters |= 1u << state.conditions.back().parameter;
        } while (!line.AtEnd());
    }
    layer.states.push_back(std::move(state));
}

void ReadClip(AnimatorController& controller, LineReader& line) {
    AnimationClip clip = AnimationClip::Read(line);
    RequireNew(controller.clips, clip.name);
    controller.clips.push_back(std::move(clip));
}

void ReadTrack(AnimatorController& controller, LineReader& line) {
    const std::string path(line.Next("node"));
    if (controller.clips.empty()) throw ValueError("unexpected '" + path + "'");
    // Tracks of different clips that move the same node share one target.
    if (IndexByName(controller.targets, path) < 0) controller.targets.push_back({path});
    Track track = Track::Read(line);
    track.target = uint16_t(IndexByName(controller.targets, path));
    controller.clips.back().tracks.push_back(std::move(track));
}

}  // namespace

bool AnimatorController::Condition::Holds(float actual) const {
    switch (test) {
        case Test::Equal: return actual == value;
        case Test::NotEqual: return actual != value;
        case Test::Less: return actual < value;
        case Test::Greater: return actual > value;
    }
    return false;
}

AnimatorControllerPtr AnimatorController::Parse(std::string_view text, std::string_view file) {
    auto controller = std::make_shared<AnimatorController>();
    LineReader::ForEachLine(text, file, [&](LineReader& line) {
        if (line.Take("param")) return ReadParameter(*controller, line, false);
        if (line.Take("trigger")) return ReadParameter(*controller, line, true);
        if (line.Take("layer")) return ReadLayer(*controller, line);
        if (line.Take("state")) return ReadState(*controller, line);
        if (line.Take("clip")) return ReadClip(*controller, line);
        ReadTrack(*controller, line);
    });
    return controller;
}

}  // namespace engine
