#pragma once

#include <functional>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <typeinfo>
#include <vector>

#include "engine/scene/Event.h"

// What the declarations of Declare.h amount to at run time: the means by which layouts, clones and scripts reach
// components, fields and handlers by name. The tables are filled before main and never change.

namespace engine {

struct FieldInfo;

/// How to work with the values of one C++ type, given their addresses.
struct ValueType {
    enum class Kind { Plain, Reference, Array, Struct, Event };

    Kind kind = Kind::Plain;
    /// The type itself; for a Reference the type referred to; for an Event the type of its first value, or void.
    const std::type_info* id = nullptr;

    // Plain
    void (*parse)(std::string_view text, void* value) = nullptr;
    void (*copy)(const void* from, void* to) = nullptr;

    // Reference: a Ref to a node, or to a component.
    Tracked* (*target)(const void* value) = nullptr;
    void (*refer)(void* value, Tracked* target) = nullptr;
    /// Null when the reference is to a node.
    bool (*accepts)(const Component& component) = nullptr;

    // Array
    const ValueType* element = nullptr;
    size_t (*size)(const void* value) = nullptr;
    void (*resize)(void* value, size_t size) = nullptr;
    void* (*at)(void* value, size_t index) = nullptr;

    // Struct
    const std::vector<FieldInfo>& (*members)() = nullptr;

    // Event
    EventBase* (*event)(void* value) = nullptr;
};

struct FieldInfo {
    using Visitor = std::function<void(void* value)>;

    std::string_view name;
    const ValueType* type = nullptr;
    /// A reference that a layout must not leave empty.
    bool required = false;
    /// For a data member. `object` is the Component (as that base), or the struct.
    void* (*address)(void* object) = nullptr;
    /// For a property: visits a copy from the getter, and hands it to the setter if `write` is set.
    void (*access)(void* object, bool write, const Visitor& visit) = nullptr;

    void Read(const void* object, const Visitor& visit) const;
    void Edit(void* object, const Visitor& visit) const;
};

struct HandlerInfo {
    std::string_view name;
    /// Plain values and references.
    std::span<const ValueType* const> parameters;
    /// Takes one argument for each parameter.
    void (*invoke)(Component& target, const Argument* arguments) = nullptr;
    /// Throws ValueError for arguments that `invoke` could not read.
    void (*check)(const Argument* arguments) = nullptr;
};

class ComponentType {
public:
    using Factory = std::unique_ptr<Component> (*)();

    /// Registers the type; see COMPONENT.
    ComponentType(std::string_view name, const std::type_info& id, const std::type_info& base, Factory make,
                  bool (*isInstance)(const Component&), void (*declare)(ComponentType&));

    static const ComponentType* Find(std::string_view name);
    /// The component's own declaration, or else that of its nearest declared base.
    static const ComponentType& Of(const Component& component);
    static std::vector<const ComponentType*> All();

    std::string_view Name() const { return name_; }
    const std::type_info& Id() const { return id_; }
    /// Whether this type is the declared type `id` or derived from it.
    bool IsA(const std::type_info& id) const { return id_ == id || (Base() && Base()->IsA(id)); }
    /// Null for Component itself. Throws when the base that was named has no declaration.
    const ComponentType* Base() const;
    /// For Node::Add; null for an abstract type.
    Factory GetFactory() const { return make_; }
    bool IsInstance(const Component& component) const { return isInstance_(component); }

    /// These also find what a base declares.
    const FieldInfo* FindField(std::string_view name) const;
    const HandlerInfo* FindHandler(std::string_view name) const;
    /// Those of the bases first.
    void ForEachField(const std::function<void(const FieldInfo&)>& visit) const;

    std::vector<FieldInfo> ownFields;
    std::vector<HandlerInfo> ownHandlers;

private:
    std::string_view name_;
    const std::type_info& id_;
    const std::type_info& baseId_;
    mutable const ComponentType* base_ = nullptr;
    Factory make_;
    bool (*isInstance_)(const Component&);
};

/// What a reference of this type takes `node` to mean: the node itself, or the first fitting component on it or
/// beneath it. Null when there is none.
Tracked* ReferentOn(Node& node, const ValueType& reference);

/// Calls the declared handler `name` on each component of `node` that has it with as many parameters as there are
/// arguments. Returns whether there was one.
bool CallHandlers(Node* node, std::string_view name, const std::vector<Argument>& arguments = {});

}  // namespace engine
