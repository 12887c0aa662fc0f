#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "engine/layout/Element.h"
#include "engine/layout/LayoutError.h"
#include "engine/layout/Markup.h"

namespace engine {

struct FieldInfo;
struct ValueType;
struct WiredCall;

/// Runs `action`. Turns any exception except a LayoutError into a LayoutError that names the attribute.
template <class F>
void WithAttributeInErrors(const Attribute& attribute, F&& action) {
    try {
        action();
    } catch (const LayoutError&) {
        throw;
    } catch (const std::exception& error) {
        attribute.origin.Fail(attribute.name + ": " + error.what());
    }
}

/// Builds a dormant node tree from expanded markup. First creates the nodes and components and sets the plain values.
/// Then, when all nodes exist, sets references, bindings and handlers in the order in which they are written.
class LayoutBuilder {
public:
    /// Throws LayoutError, and then leaves no nodes behind.
    Node* Build(const Markup& markup, Node* parent);

private:
    /// A field of a component. `inner` is the rest of a path such as "tabs[2].button", which leads to a value inside
    /// the field.
    struct Target {
        Component* component = nullptr;
        const FieldInfo* field = nullptr;
        std::string_view inner{};

        explicit operator bool() const { return field != nullptr; }
    };

    // Implemented in LayoutBuilder.cpp.
    Node* BuildElement(const Markup& markup, Node* parent, Element* outer);
    Element& BeginElement(const Markup& markup, Node* parent, Element* outer);
    static void ReadComponentNames(Element& element);
    static void AddNamedComponents(Element& element);
    void ApplyAttribute(Element& element, const Attribute& attribute);
    void WhenNodesExist(const Attribute& attribute, std::function<void()> action);
    void Finish();

    // Implemented in LayoutFields.cpp.
    static Target FindTarget(Component* component, std::string_view path);
    static Target FindTarget(const std::vector<Component*>& components, std::string_view path);
    void SetField(const Element& element, const Target& target, const Attribute& attribute);
    void Assign(const Element& element, const ValueType& type, void* value, std::string_view text) const;
    void AddEntry(const Element& element, const Markup& entry) const;
    static void Bind(const Element& element, std::string_view path);
    static bool TryBind(const Element& element, const Target& target);
    static void CheckRequired(const Element& element);
    Node& FindNode(const Element& element, std::string_view path) const;

    // Implemented in LayoutHandlers.cpp.
    void Wire(const Element& element, const ValueType& event, std::string_view text,
              std::vector<WiredCall>& calls) const;
    WiredCall FindHandler(const Element& element, std::string_view qualifier, std::string_view name) const;
    void ReadArguments(const Element& element, const ValueType& event, std::string_view list, WiredCall& call) const;

    Node* root = nullptr;
    /// The elements in the order of the markup, each before its children.
    std::vector<std::unique_ptr<Element>> elements;
    std::vector<std::pair<const Attribute*, std::function<void()>>> whenNodesExist;
};

}  // namespace engine
