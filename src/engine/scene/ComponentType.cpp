#include "engine/scene/ComponentType.h"

#include <algorithm>
#include <map>
#include <typeindex>
#include <unordered_map>

#include "Zevrin.CoreModule/Errors.h"
#include "Zevrin.CoreModule/Format.h"
#include "Zevrin.CoreModule/Guarded.h"
#include "Zevrin.CoreModule/TypeName.h"
#include "engine/scene/Declare.h"

namespace engine {
namespace {

struct Registry {
    std::map<std::string_view, const ComponentType*> byName;
    std::unordered_map<std::type_index, const ComponentType*> byId;
};

Registry& GetRegistry() {
    static Registry registry;
    return registry;
}

const ComponentType* FindById(const std::type_info& id) {
    const auto found = GetRegistry().byId.find(id);
    return found == GetRegistry().byId.end() ? nullptr : found->second;
}

int Depth(const ComponentType& type) {
    return type.Base() ? Depth(*type.Base()) + 1 : 0;
}

template <class Info>
const Info* FindNamed(const std::vector<Info>& infos, std::string_view name) {
    const auto found = std::ranges::find(infos, name, &Info::name);
    return found == infos.end() ? nullptr : &*found;
}

}  // namespace

void FieldInfo::Read(const void* object, const Visitor& visit) const {
    if (address) return visit(address(const_cast<void*>(object)));
    access(const_cast<void*>(object), false, visit);
}

void FieldInfo::Edit(void* object, const Visitor& visit) const {
    if (address) return visit(address(object));
    access(object, true, visit);
}

ComponentType::ComponentType(std::string_view name, const std::type_info& id, const std::type_info& base, Factory make,
                             bool (*isInstance)(const Component&), void (*declare)(ComponentType&))
    : name(name), id(id), baseId(base), make(make), isInstance(isInstance) {
    declare(*this);
    Registry& registry = GetRegistry();
    if (!registry.byName.emplace(name, this).second) {
        throw InvalidOperationError("two components are declared as " + std::string(name));
    }
    registry.byId.emplace(id, this);
}

const ComponentType* ComponentType::Find(std::string_view name) {
    const auto found = GetRegistry().byName.find(name);
    return found == GetRegistry().byName.end() ? nullptr : found->second;
}

const ComponentType& ComponentType::Of(const Component& component) {
    if (const ComponentType* own = FindById(typeid(component))) return *own;
    const ComponentType* nearest = FindById(typeid(Component));
    for (const auto& [name, type] : GetRegistry().byName) {
        if (type->IsInstance(component) && Depth(*type) > Depth(*nearest)) nearest = type;
    }
    return *nearest;
}

std::vector<const ComponentType*> ComponentType::All() {
    std::vector<const ComponentType*> types;
    for (const auto& [name, type] : GetRegistry().byName) types.push_back(type);
    return types;
}

const ComponentType* ComponentType::Base() const {
    // Looked up on first use, because a base class may register after the classes derived from it.
    if (base || id == baseId) return base;
    base = FindById(baseId);
    if (!base) {
        throw InvalidOperationError(
            Format("{0} is declared on {1}, which has no COMPONENT declaration", name, ShortTypeName(baseId)));
    }
    return base;
}

const FieldInfo* ComponentType::FindField(std::string_view name) const {
    if (const FieldInfo* own = FindNamed(ownFields, name)) return own;
    return Base() ? Base()->FindField(name) : nullptr;
}

const HandlerInfo* ComponentType::FindHandler(std::string_view name) const {
    if (const HandlerInfo* own = FindNamed(ownHandlers, name)) return own;
    return Base() ? Base()->FindHandler(name) : nullptr;
}

void ComponentType::ForEachField(const std::function<void(const FieldInfo&)>& visit) const {
    if (Base()) Base()->ForEachField(visit);
    for (const FieldInfo& field : ownFields) visit(field);
}

Tracked* ReferentOn(Node& node, const ValueType& reference) {
    if (!reference.accepts) return &node;
    for (Component* component : node.Components()) {
        if (reference.accepts(*component)) return component;
    }
    for (Node* child : node.Children()) {
        if (Tracked* found = ReferentOn(*child, reference)) return found;
    }
    return nullptr;
}

bool CallHandlers(Node* node, std::string_view name, const std::vector<Argument>& arguments) {
    bool called = false;
    for (Component* component : node->Components()) {
        const HandlerInfo* handler = ComponentType::Of(*component).FindHandler(name);
        if (!handler || handler->parameters.size() != arguments.size() || component->IsExpired()) continue;
        called = true;
        Guarded(name, [&] { handler->invoke(*component, arguments.data()); });
    }
    return called;
}

namespace declaring {

void ReadArgument(const Argument& argument, const ValueType& type, void* value) {
    if (type.kind == ValueType::Kind::Reference) {
        type.refer(value, argument.node ? ReferentOn(*argument.node, type) : nullptr);
    } else if (type.kind != ValueType::Kind::Plain) {
        throw ValueError("a handler cannot take a " + ShortTypeName(*type.id));
    } else if (argument.value) {
        type.copy(argument.value, value);
    } else {
        type.parse(argument.text, value);
    }
}

void DeclarerBase::Field(const char* name, const ValueType* type, bool required, void* (*address)(void*)) {
    fields.push_back({.name = name,
                      .type = type,
                      .required = required && type->kind == ValueType::Kind::Reference,
                      .address = address});
}

void DeclarerBase::Property(const char* name, const ValueType* type,
                            void (*access)(void*, bool, const FieldInfo::Visitor&)) {
    fields.push_back({.name = name, .type = type, .access = access});
}

void DeclarerBase::AddHandler(const HandlerInfo& handler) {
    handlers->push_back(handler);
}

}  // namespace declaring
}  // namespace engine
