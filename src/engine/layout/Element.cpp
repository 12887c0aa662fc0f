#include "engine/layout/Element.h"

#include <algorithm>
#include <map>

#include "Zevrin.CoreModule/Errors.h"
#include "Zevrin.CoreModule/Format.h"
#include "engine/layout/LayoutBuilder.h"
#include "engine/layout/Markup.h"
#include "engine/scene/ComponentType.h"

namespace engine {
namespace {

std::map<std::string_view, const ElementKind*>& Kinds() {
    static std::map<std::string_view, const ElementKind*> kinds;
    return kinds;
}

}  // namespace

ElementKind::ElementKind(std::string_view name, void (*build)(Element&)) : build(build) {
    if (!Kinds().emplace(name, this).second)
        throw InvalidOperationError("two elements are called " + std::string(name));
}

const ElementKind* ElementKind::Find(std::string_view name) {
    const auto found = Kinds().find(name);
    return found == Kinds().end() ? nullptr : found->second;
}

Element::Element(const Markup& markup, Node* node, Element* outer)
    : markup(markup), node(node), outer(outer), taken(markup.attributes.size()) {}

void Element::AddNamedSubclass(const std::type_info& base) {
    const auto named = std::ranges::find_if(namedTypes, [&](const ComponentType* type) { return type->IsA(base); });
    if (named != namedTypes.end()) node->Add((*named)->GetFactory());
}

void Element::Expose(Component* component) {
    std::erase(own, component);
    own.insert(own.begin(), component);
}

bool Element::Has(std::string_view attribute) const {
    return markup.Find(attribute) != nullptr;
}

std::optional<std::string_view> Element::Take(std::string_view attribute) {
    const Attribute* found = markup.Find(attribute);
    if (!found) return std::nullopt;
    taken[found - markup.attributes.data()] = true;
    return found->value;
}

bool Element::TakeWith(std::string_view attribute, const std::function<void(std::string_view)>& parse) {
    const std::optional<std::string_view> text = Take(attribute);
    if (text) WithAttributeInErrors(*markup.Find(attribute), [&] { parse(*text); });
    return text.has_value();
}

void Element::WhenBuilt(std::function<void()> action) {
    whenBuilt.push_back(std::move(action));
}

void Element::Fail(const std::string& message) const {
    markup.origin.Fail(message);
}

ELEMENT(Node) {}

ELEMENT(Scene) {
    if (element.Has("component")) element.Fail("<Scene> only lists the scene's roots; put components on those");
}

}  // namespace engine
