#pragma once

#include <functional>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <typeinfo>
#include <vector>

#include "engine/scene/Event.h"

// The run-time data of the declarations in Declare.h. Layouts, clones and scripts use it to find components, fields and
// handlers by name. It is filled before main and never changes.

namespace engine {

struct FieldInfo;

/// The functions that parse, copy and access the values of one C++ type, given their addresses.
struct ValueType {
    enum class Kind { Plain, Reference, Array, Struct, Event };

    Kind kind = Kind::Plain;
    /// The type itself. For a Reference, the type that it refers to. For an Event, the type of its first value, or
    /// void.
    const std::type_info* id = nullptr;

    // Plain
    void (*parse)(std::string_view text, void* value) = nullptr;
    void (*copy)(const void* from, void* to) = nullptr;

    // Reference: a Ref to a node, or to a component.
    Tracked* (*target)(const void* value) = nullptr;
    void (*refer)(void* value, Tracked* target) = nullptr;
    /// Whether the reference may point to the component. Null for a reference to a node.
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
    /// Whether this is a reference that every layout must set.
    bool required = false;
    /// For a data member: returns its address. `object` points to the Component base class, or to the struct.
    void* (*address)(void* object) = nullptr;
    /// For a property: calls `visit` with a copy of the getter's value. If `write` is true, passes the copy to the
    /// setter afterwards.
    void (*access)(void* object, bool write, const Visitor& visit) = nullptr;

    void Read(const void* object, const Visitor& visit) const;
    void Edit(void* object, const Visitor& visit) const;
};

struct HandlerInfo {
    std::string_view name;
    /// Only plain values and references.
    std::span<const ValueType* const> parameters;
    /// Calls the handler. Needs one argument for each parameter.
    void (*invoke)(Component& target, const Argument* arguments) = nullptr;
    /// Throws ValueError if `invoke` could not convert the arguments.
    void (*check)(const Argument* arguments) = nullptr;
};

class ComponentType {
public:
    using Factory = std::unique_ptr<Component> (*)();

    /// Registers the type. Use the macro COMPONENT instead.
    ComponentType(std::string_view name, const std::type_info& id, const std::type_info& base, Factory make,
                  bool (*isInstance)(const Component&), void (*declare)(ComponentType&));

    static const ComponentType* Find(std::string_view name);
    /// Returns the component's own declaration, or else that of its nearest declared base class.
    static const ComponentType& Of(const Component& component);
    static std::vector<const ComponentType*> All();

    std::string_view Name() const { return name; }
    const std::type_info& Id() const { return id; }
    bool IsA(const std::type_info& id) const { return this->id == id || (Base() && Base()->IsA(id)); }
    /// Null for Component itself. Throws when the base class has no declaration of its own.
    const ComponentType* Base() const;
    /// The function that creates a component for Node::Add. Null for an abstract type.
    Factory GetFactory() const { return make; }
    bool IsInstance(const Component& component) const { return isInstance(component); }

    /// These also find the fields and handlers of the base classes.
    const FieldInfo* FindField(std::string_view name) const;
    const HandlerInfo* FindHandler(std::string_view name) const;
    /// Visits the fields of the base classes first.
    void ForEachField(const std::function<void(const FieldInfo&)>& visit) const;

    std::vector<FieldInfo> ownFields;
    std::vector<HandlerInfo> ownHandlers;

private:
    std::string_view name;
    const std::type_info& id;
    const std::type_info& baseId;
    mutable const ComponentType* base = nullptr;
    Factory make;
    bool (*isInstance)(const Component&);
};

/// Returns the object that a reference of this type points to when it is set to `node`: the node itself, or the first
/// matching component on it or below it. Null when there is none.
Tracked* ReferentOn(Node& node, const ValueType& reference);

/// Calls the declared handler `name` of every component of `node` that has one with this number of parameters. Returns
/// whether any handler was called.
bool CallHandlers(Node* node, std::string_view name, const std::vector<Argument>& arguments = {});

}  // namespace engine
