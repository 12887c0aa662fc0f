#include "engine/layout/LayoutBuilder.h"

#include <algorithm>
#include <utility>

#include "Zevrin.CoreModule/Format.h"
#include "engine/layout/LayoutLibrary.h"
#include "engine/scene/ComponentType.h"
#include "engine/scene/Layers.h"

namespace engine {
namespace {

/// Returns the `name` attribute, or else the first field that the element is bound to, or else the name of its piece or
/// kind.
std::string NodeName(const Markup& markup) {
    if (const Attribute* name = markup.Find("name")) return name->value;
    for (const std::string_view field : SplitWords(markup.Value("bind"))) {
        if (field.find_first_of(".[") == std::string_view::npos) return std::string(field.substr(0, field.find('?')));
    }
    return markup.piece.empty() ? markup.kind : markup.piece;
}

bool SetOnNode(Node& node, const Attribute& attribute) {
    if (attribute.name == "active") {
        node.SetActive(Parse<bool>(attribute.value));
    } else if (attribute.name == "position") {
        node.SetLocalPosition(Parse<Vec3>(attribute.value));
    } else if (attribute.name == "rotation") {
        node.SetLocalRotation(Parse<Quat>(attribute.value));
    } else if (attribute.name == "scale") {
        // With two numbers, the scale along z is 1.
        const bool flat = SplitWords(attribute.value).size() == 2;
        node.SetLocalScale(flat ? Vec3(Parse<Vec2>(attribute.value), 1) : Parse<Vec3>(attribute.value));
    } else {
        return false;
    }
    return true;
}

template <class F>
void WithElementInErrors(const Markup& markup, F&& action) {
    WithAttributeInErrors(Attribute{markup.kind, {}, markup.origin}, action);
}

}  // namespace

Node* LayoutBuilder::Build(const Markup& markup, Node* parent) {
    if (parent && parent->IsDestroyed()) markup.origin.Fail("the parent has been destroyed");
    try {
        BuildElement(markup, parent, nullptr);
        Finish();
    } catch (...) {
        if (root) root->Destroy();
        throw;
    }
    return root;
}

Node* LayoutBuilder::BuildElement(const Markup& markup, Node* parent, Element* outer) {
    const ElementKind* kind = ElementKind::Find(markup.kind);
    if (!kind) markup.origin.Fail(Format("there is no element or piece <{0}>", markup.kind));

    Element& element = BeginElement(markup, parent, outer);
    WithElementInErrors(markup, [&] {
        ReadComponentNames(element);
        kind->build(element);
        AddNamedComponents(element);
    });
    for (size_t i = 0; i < markup.attributes.size(); ++i) {
        const Attribute& attribute = markup.attributes[i];
        if (!element.taken[i]) WithAttributeInErrors(attribute, [&] { ApplyAttribute(element, attribute); });
    }
    for (const Markup& child : markup.children) {
        if (child.kind == "Entry") {
            child.Require("of");
            WhenNodesExist(*child.Find("of"), [this, &element, &child] { AddEntry(element, child); });
        } else {
            BuildElement(child, element.node, &element);
        }
    }
    return element.node;
}

Element& LayoutBuilder::BeginElement(const Markup& markup, Node* parent, Element* outer) {
    const bool isTemplate = outer && markup.Value("template") == "true";
    Node* node =
        isTemplate || !outer ? Node::CreateDormant(NodeName(markup), parent) : Node::Create(NodeName(markup), parent);
    if (!outer) root = node;
    if (isTemplate) node->MakeTemplate();

    Element& element = *elements.emplace_back(new Element(markup, node, outer));
    element.Take("name");
    element.TakeWith("template", [](std::string_view text) { Parse<bool>(text); });
    if (outer) node->SetLayer(parent->Layer());
    element.TakeWith("layer", [node](std::string_view name) {
        if (layers::FromName(name) < 0) throw ValueError(Format("there is no layer '{0}'", name));
        node->SetLayer(layers::FromName(name));
    });
    return element;
}

void LayoutBuilder::ReadComponentNames(Element& element) {
    std::vector<const ComponentType*>& types = element.namedTypes;
    element.TakeWith("component", [&](std::string_view names) {
        for (const std::string_view name : SplitWords(names)) {
            const ComponentType* type = ComponentType::Find(name);
            if (!type) throw ValueError(Format("no component is declared as {0}", name));
            if (!type->GetFactory()) throw ValueError(Format("{0} is abstract", name));
            // A subclass replaces the base class that a piece has named.
            const auto base = std::ranges::find_if(types, [&](auto* earlier) { return type->IsA(earlier->Id()); });
            if (base != types.end()) {
                *base = type;
            } else {
                types.push_back(type);
            }
        }
    });
}

void LayoutBuilder::AddNamedComponents(Element& element) {
    for (const ComponentType* type : element.namedTypes) {
        Component* existing = nullptr;
        for (Component* component : element.node->Components()) {
            if (!existing && type->IsInstance(*component)) existing = component;
        }
        element.named.push_back(existing ? existing : element.node->Add(type->GetFactory()));
    }
}

void LayoutBuilder::ApplyAttribute(Element& element, const Attribute& attribute) {
    if (attribute.name == "bind") {
        return WhenNodesExist(attribute, [&element, &attribute] {
            for (const std::string_view path : SplitWords(attribute.value)) Bind(element, path);
        });
    }
    if (attribute.name == "into") throw ValueError(Format("there is no <Content name=\"{0}\">", attribute.value));

    Target target = FindTarget(element.own, attribute.name);
    if (!target && SetOnNode(*element.node, attribute)) return;
    if (!target) target = FindTarget(element.named, attribute.name);
    if (!target) {
        const Markup& markup = element.markup;
        attribute.origin.Fail(
            Format("<{0}> has no attribute '{1}'", markup.piece.empty() ? markup.kind : markup.piece, attribute.name));
    }
    SetField(element, target, attribute);
}

void LayoutBuilder::WhenNodesExist(const Attribute& attribute, std::function<void()> action) {
    whenNodesExist.emplace_back(&attribute, std::move(action));
}

void LayoutBuilder::Finish() {
    // An action of WhenBuilt may build more elements, which are then finished in the same way.
    for (size_t finished = 0; finished < elements.size();) {
        for (const auto& [attribute, action] : std::exchange(whenNodesExist, {}))
            WithAttributeInErrors(*attribute, action);
        const size_t first = std::exchange(finished, elements.size());
        for (size_t i = finished; i-- > first;) {
            const Element& element = *elements[i];
            for (const auto& action : element.whenBuilt) WithElementInErrors(element.markup, action);
        }
    }
    for (const auto& element : elements) CheckRequired(*element);
}

}  // namespace engine
