#pragma once

#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/Node.h"
#include "engine/scene/Values.h"

/// Makes `<Name>` an element of layouts. Most elements only add components, whose declared fields then become the
/// element's attributes:
///
///     ELEMENT(Image) {
///         AddBox(element);
///         element.Add<Image>();
///     }
///
/// To combine several nodes into one element, write a piece in XML instead (docs/layouts.md).
#define ELEMENT(Name)                                                                      \
    static void Build##Name##Element(::engine::Element&);                                  \
    static const ::engine::ElementKind k##Name##ElementKind{#Name, &Build##Name##Element}; \
    static void Build##Name##Element([[maybe_unused]] ::engine::Element& element)

namespace engine {

class ComponentType;
class LayoutBuilder;
struct Markup;

/// One element of a layout while its node is being built. The node is dormant: no component has had its OnCreate.
class Element {
public:
    Element(const Element&) = delete;

    Node* GetNode() const { return node; }

    /// Adds a component, unless the node already has one. If the element's `component` attribute names a subclass of T,
    /// adds that subclass instead.
    ///
    /// Each attribute that is not read by Take sets the declared field of that name in one of the element's components.
    /// If several components have the field, the last one that was added with this function gets the value. Components
    /// that only the `component` attribute adds are searched last.
    template <class T>
    T* Add() {
        if (!node->Get<T>()) AddNamedSubclass(typeid(T));
        T* component = node->GetOrAdd<T>();
        Expose(component);
        return component;
    }

    bool Has(std::string_view attribute) const;
    /// Reads an attribute for the element's own use. The attribute then no longer sets a field.
    std::optional<std::string_view> Take(std::string_view attribute);
    /// Takes and parses an attribute. Leaves `value` unchanged when the attribute is missing. Returns whether it
    /// exists.
    template <class T>
    bool Take(std::string_view attribute, T& value) {
        return TakeWith(attribute, [&value](std::string_view text) { ParseValue(text, value); });
    }

    /// Runs `action` when the whole layout has been built and bound, before any OnCreate. The actions of inner elements
    /// run first.
    void WhenBuilt(std::function<void()> action);

    /// Throws a LayoutError that names this element's file and line.
    [[noreturn]] void Fail(const std::string& message) const;

private:
    friend class LayoutBuilder;

    Element(const Markup& markup, Node* node, Element* outer);
    void Expose(Component* component);
    void AddNamedSubclass(const std::type_info& base);
    bool TakeWith(std::string_view attribute, const std::function<void(std::string_view)>& parse);

    const Markup& markup;
    Node* node;
    Element* outer;
    std::vector<bool> taken;
    /// The components added by the element's kind, the last one first.
    std::vector<Component*> own;
    /// The types named by the element's `component` attribute.
    std::vector<const ComponentType*> namedTypes;
    std::vector<Component*> named;
    std::vector<std::function<void()>> whenBuilt;
};

/// An entry in the table of elements; see ELEMENT.
struct ElementKind {
    ElementKind(std::string_view name, void (*build)(Element&));
    static const ElementKind* Find(std::string_view name);

    void (*build)(Element&);
};

}  // namespace engine
