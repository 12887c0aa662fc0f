#pragma once

#include <functional>
#include <map>
#include <string>

#include "engine/script/ScriptValue.h"

namespace engine {

class Component;
class Interpreter;

using ScriptFunction = std::function<ScriptValue(ScriptArgs)>;
/// Finds an object anew for each use, and gives null once it is gone.
using Locator = std::function<void*()>;

ScriptValue MakeFunction(ScriptFunction function);

/// What scripts can do with a C++ class; see SCRIPT_CLASS (Bind.h). The tables are filled before main.
class ScriptClass {
public:
    /// A function, or else a property. Those of an instance get it as their first argument.
    struct Member {
        ScriptValue function{};
        ScriptFunction get{};
        ScriptFunction set{};
    };
    using Members = std::map<std::string, Member, std::less<>>;

    /// Registers the class. `isInstance` is for components only.
    ScriptClass(const char* name, const std::type_info& id, bool (*isInstance)(const Component&),
                void (*declare)(ScriptClass&));

    /// The member of any class that the component is an instance of, or null.
    static const Member* FindMember(const Component& component, std::string_view name);
    /// Makes a global of each class that has statics.
    static void DefineAll(Interpreter& interpreter);

    /// An instance of the class `id`, which is no component. `boxed` is its HostObject::ToAny.
    static ScriptValue Instance(const std::type_info& id, Locator locate, Any boxed = {});

    /// What scripts see of an Any. A type without SCRIPT_BOXED becomes a token that they can only hand back.
    static ScriptValue Unbox(const Any& boxed);
    static void AddBoxed(const std::type_info& id, ScriptValue (*unbox)(const Any&));

    Members members;
    Members statics;

private:
    const char* name_;
    bool (*isInstance_)(const Component&);
};

}  // namespace engine
