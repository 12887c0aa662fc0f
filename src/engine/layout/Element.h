#pragma once

#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/Node.h"
#include "engine/scene/Values.h"

/// Makes `<Name>` an element of layouts. Most only add components, whose declared fields are then its attributes:
///
///     ELEMENT(Image) {
///         element.Add<Box>();
///         element.Add<Image>();
///     }
///
/// An element made of several nodes is better written as a piece (docs/layouts.md).
#define ELEMENT(Name)                                                                      \
    static void Build##Name##Element(::engine::Element&);                                  \
    static const ::engine::ElementKind k##Name##ElementKind{#Name, &Build##Name##Element}; \
    static void Build##Name##Element([[maybe_unused]] ::engine::Element& element)

namespace engine {

class ComponentType;
class LayoutBuilder;
struct Markup;

/// One element while its node is being built. The node is dormant: no component has had its OnCreate.
class Element {
public:
    Element(const Element&) = delete;

    Node* GetNode() const { return node_; }

    /// Adds a component, unless the node has one. Attributes that the element does not take go, in the order written,
    /// to the declared fields of its components; where two have the same field, to the one added last.
    /// A subclass of T that the element's `component` names takes T's place.
    template <class T>
    T* Add() {
        if (!node_->Get<T>()) AddNamedSubclass(typeid(T));
        T* component = node_->GetOrAdd<T>();
        Expose(component);
        return component;
    }

    bool Has(std::string_view attribute) const;
    /// Claims an attribute, written or from a style, for the element's own use.
    std::optional<std::string_view> Take(std::string_view attribute);
    /// Claims and parses one into `value`, which stays as it is when there is none. Returns whether there was.
    template <class T>
    bool Take(std::string_view attribute, T& value) {
        return TakeWith(attribute, [&value](std::string_view text) { ParseValue(text, value); });
    }

    /// Runs `action` when the whole layout has been built and bound, before any OnCreate. Inner elements go first.
    void WhenBuilt(std::function<void()> action);

    /// Throws a LayoutError that names this element's file and line.
    [[noreturn]] void Fail(const std::string& message) const;

private:
    friend class LayoutBuilder;

    Element(const Markup& markup, Node* node, Element* outer);
    void Expose(Component* component);
    void AddNamedSubclass(const std::type_info& base);
    bool TakeWith(std::string_view attribute, const std::function<void(std::string_view)>& parse);

    const Markup& markup_;
    Node* node_;
    Element* outer_;
    std::vector<bool> taken_;
    /// Added by the element's kind, the last first.
    std::vector<Component*> own_;
    /// Named by its `component` attribute.
    std::vector<const ComponentType*> namedTypes_;
    std::vector<Component*> named_;
    std::vector<std::function<void()>> whenBuilt_;
};

/// An entry of the table of elements; see ELEMENT.
struct ElementKind {
    ElementKind(std::string_view name, void (*build)(Element&));
    static const ElementKind* Find(std::string_view name);

    void (*build)(Element&);
};

}  // namespace engine
