#include "engine/layout/SharedMarkup.h"

#include <algorithm>
#include <tuple>

#include "Zevrin.CoreModule/Format.h"
#include "engine/scene/Palette.h"
#include "engine/scene/Values.h"

namespace engine {
namespace {

using zevrin::Format;

void AllowOnly(const Markup& markup, std::initializer_list<std::string_view> names) {
    for (const Attribute& attribute : markup.attributes) {
        if (std::ranges::find(names, attribute.name) != names.end()) continue;
        attribute.origin.Fail(Format("<{0}> has no attribute '{1}'", markup.kind, attribute.name));
    }
}

template <class T>
T Read(const Markup& markup, std::string_view name) {
    try {
        return Parse<T>(markup.Require(name));
    } catch (const ValueError& error) {
        markup.origin.Fail(error.what());
    }
}

template <class Key>
void AddOnce(std::map<Key, Markup>& table, const Key& key, Markup markup) {
    if (const auto earlier = table.find(key); earlier != table.end()) {
        markup.origin.Fail(
            Format("this {0} is already defined at {1}", markup.kind, earlier->second.origin.ToString()));
    }
    table.emplace(key, std::move(markup));
}

}  // namespace

void SharedMarkup::Add(Markup markup) {
    if (markup.kind == "Theme" || markup.kind == "Pieces" || markup.kind == "Additions") {
        AllowOnly(markup, {});
        for (Markup& child : markup.children) Add(std::move(child));
    } else if (markup.kind == "Color") {
        AllowOnly(markup, {"name", "value"});
        Palette::Instance().Set(markup.Require("name"), Read<Color>(markup, "value"));
    } else if (markup.kind == "Style") {
        AddStyle(std::move(markup));
    } else if (markup.kind == "Piece") {
        AddPiece(std::move(markup));
    } else if (markup.kind == "Addition") {
        AddAddition(std::move(markup));
    } else {
        markup.origin.Fail(Format("expected <Color>, <Style>, <Piece> or <Addition>, not <{0}>", markup.kind));
    }
}

void SharedMarkup::AddStyle(Markup style) {
    const std::pair<std::string, std::string> key(style.Value("for"), style.Value("name"));
    if (key.first.empty() && key.second.empty()) style.origin.Fail("<Style> needs 'name' or 'for'");
    style.Erase("for");
    style.Erase("name");
    AddOnce(styles, key, std::move(style));
}

void SharedMarkup::AddPiece(Markup piece) {
    const std::string name = piece.Require("name");
    if (piece.children.size() != 1) piece.origin.Fail("a piece has exactly one root element");
    piece.Erase("name");
    AddOnce(pieces, name, std::move(piece));
}

void SharedMarkup::AddAddition(Markup addition) {
    AllowOnly(addition, {"slot", "order"});
    const int order = addition.Find("order") ? Read<int>(addition, "order") : 0;
    std::vector<Addition>& list = additions[addition.Require("slot")];
    list.push_back({order, std::move(addition)});
    std::ranges::stable_sort(list, {}, [](const Addition& a) { return std::tie(a.order, *a.markup.origin.file); });
}

const Markup* SharedMarkup::FindStyle(const std::string& kind, const std::string& name) const {
    auto found = styles.find({kind, name});
    if (found == styles.end()) found = styles.find({"", name});
    return found == styles.end() ? nullptr : &found->second;
}

}  // namespace engine
